/*
 * Takes a floating panel's origin out of its parent when the panel loses its emptied tab
 * navigator.
 */
#include "docking/states/base_float_panel.h"

#include "core/class_info.h"
#include "docking/geometry/dock_helper.h"
#include "docking/tabs/dockable_tab_navigator.h"

namespace sarvik {

KV_REGISTER(BaseFloatPanel, ClosablePanel, "net.pranto.mx.dockable");

Ref<Node> BaseFloatPanel::removeChild(Node* child) {
  // Both are held because contentClosed may drop the last other references to them.
  const Ref<Node> keptChild = child, kept = this;
  if (child && child == tabNavigator() && tabNavigator()->numChildren() == 0) contentClosed();
  return ClosablePanel::removeChild(child);
}

void BaseFloatPanel::contentClosed() {
  if (origin_) DockHelper::removeFromParent(*origin_);
}

}  // namespace sarvik
