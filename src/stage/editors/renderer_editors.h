#pragma once

#include "stage/editors/irenderer_component_editor.h"

namespace sarvik {

class ClosablePanel;

// The editors of item renderers that are open over the document of a stage. The latest is the active one, and
// a veil lies over all below it.
class RendererEditors : public Object {
 public:
  explicit RendererEditors(Container& stage);
  ~RendererEditors() override;

  // Nothing happens where the navigation manager has no editor to give.
  void open(Container& renderer, Object& owner, const QString& property);
  void keepOnTop();

 private:
  void closed(Event& event);
  void remove(const Ref<ClosablePanel>& editor);
  void rememberSelection();
  void restoreSelection();

  Container& stage_;
  std::vector<Ref<ClosablePanel>> editors_;
  Ref<Container> veil_;
  WeakRef<ClosablePanel> selectedPanel_;  // before the first editor opened
  WeakRef<Object> selectedObject_;
};

}  // namespace sarvik
