#pragma once

#include "toolkit/controls/progress/base_loading_animation.h"
#include "toolkit/input/input_events.h"

namespace sarvik {

// Overrules what documents say about context menus. The viewer has none.
class IContextMenuController {
 public:
  virtual ~IContextMenuController() = default;
  virtual bool isContextMenuAllowed(Object* object) const = 0;
};

// Opens the context menu of what is pressed and held, or clicked with the right button. A press that has
// opened a menu is over: it clicks nothing.
class KvContextMenuManager : public Object {
 public:
  static KvContextMenuManager& instance();

  void init(double delay);  // of a hold, in milliseconds; only the first call counts
  IContextMenuController* controller() const { return controller_; }
  void setController(IContextMenuController* controller) { controller_ = controller; }
  void externalDoPopup(Node& target, QPointF stagePoint);  // the menu of the nearest object that has one

 private:
  void pressed(PointerEvent& event);
  void moved(PointerEvent& event);
  void released();
  void menuAsked(PointerEvent& event);
  void showMarker();
  void held();
  void endPress();
  void followPointer(bool follows);

  double delay_ = 0;
  IContextMenuController* controller_ = nullptr;
  WeakRef<Node> target_;
  QPointF point_;
  PendingCall markerCall_, menuCall_;
  Ref<BaseLoadingAnimation> marker_;
};

// Enters the builders and starts the manager.
void installContextMenus();

}  // namespace sarvik
