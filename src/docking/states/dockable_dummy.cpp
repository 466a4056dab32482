/*
 * Swaps a panel's content for a placeholder that remembers it, and hands the content out.
 */
#include "docking/states/dockable_dummy.h"

#include "core/class_info.h"
#include "docking/panels/closable_panel.h"

namespace sarvik {

KV_REGISTER(DockableDummy, VBox, "net.pranto.mx.dockable")
    .implements<IDockableContainer>()
    .property("orign", &DockableDummy::orign);

Ref<Container> DockableDummy::standIn(ClosablePanel& panel) {
  const Ref<Container> content = panel.mainChild();
  // Without the cast, a second call would hand out the placeholder as content.
  if (!content || dynamic_cast<DockableDummy*>(content.get())) return nullptr;
  panel.addChild(make<DockableDummy>(content));
  return content;
}

}  // namespace sarvik
