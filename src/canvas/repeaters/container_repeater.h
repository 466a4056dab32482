#pragma once

#include "canvas/repeaters/item_renderer_class_factory.h"
#include "core/observable_list.h"
#include "runtime/timing/orvalt_thread.h"
#include "toolkit/controls/progress/base_loading_animation.h"

namespace sarvik {

class Container;
class GroupMachinery;

// Keeps one renderer a row in a container. Renderers stay in their places and get new rows; missing ones are
// made a few each frame, behind a busy indicator. Its container owns it.
class ContainerRepeater : public Object {
 public:
  ContainerRepeater(Container& container, GroupMachinery& machinery)
      : container_(container), machinery_(machinery) {}

  SarvikItemRendererClassFactory* factory() const { return factory_; }
  void setMarkup(const QString& markup);  // "" ends the repeating

  void refresh();
  bool isRefreshing() const { return thread_ != nullptr; }
  void stop();

  void showLoadingIndicator();  // until half a second after the last call

 private:
  Ref<ObservableList> rows() const;
  void removeForeignChildren(Container& holder);
  void releaseSurplus(Container& holder, int rowCount);
  bool addNextRenderer();
  void giveUp(const Object& culprit, const QString& reason);  // until there is other markup
  void complete();
  void hideLoadingIndicator();

  Container& container_;
  GroupMachinery& machinery_;
  Ref<SarvikItemRendererClassFactory> factory_;
  Ref<OrvaltThread> thread_;
  Ref<BaseLoadingAnimation> indicator_;
  PendingCall hiding_;
  int reused_ = 0;  // renderers from before the running refresh; those after them were made with their rows
  bool hasFailed_ = false;  // with the present markup
};

}  // namespace sarvik
