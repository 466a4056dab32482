/*
 * Places a panel beside a target by finding, or making, a divided box that runs in the direction
 * of the side. insertPanel does the work for one target; fastInsert picks the outermost target of
 * a canvas and passes it on. The panel loses its old constraints before it gets a size and a place
 * in the box.
 */
#include "docking/strategies/panel_insertion.h"

#include "docking/boxes/dockable_divided_box.h"
#include "docking/geometry/dock_helper.h"

namespace sarvik {

void insertPanel(Component& panel, Component& target, DockPosition side) {
  const Ref<Component> kept = &target;
  const bool vertical = !isLeftOrRight(side);
  DockHelper::clearConstraints(panel);
  if (auto* across = DockableDividedBox::as(&target, !vertical);
      across && across->advancedDock(panel, side) != across)
    return;

  Ref<DockableDividedBox> box = DockableDividedBox::as(target.parent(), vertical);
  if (!box) {
    box = DockableDividedBox::create(vertical);
    box->takeGround(target);
    DockHelper::replace(target, *box);
    DockHelper::clearConstraints(target);
    if (vertical) target.setPercentHeight(100);
    box->addChild(&target);
  }
  // Without a share of its own it makes the box take all shares anew from the sizes.
  box->setPercentOf(panel, unset);
  // A panel without a size gets an average one: a box of 900 with three children gives it 300.
  if (box->sizeOf(panel) == 0) {
    const double size = box->sizeOf(*box) / std::max(1, box->numChildren());
    if (vertical)
      panel.setHeight(size);
    else
      panel.setWidth(size);
  }
  const int index = box->getChildIndex(&target);  // none when it was a box that has been merged
  const int after = index < 0 ? box->numChildren() : index + 1;
  box->addChildAt(&panel, isLeading(side) ? std::max(0, index) : after);
}

void fastInsert(Component& panel, Container* canvas, DockPosition side) {
  Node* root = canvas ? canvas->getChildAt(0) : nullptr;
  if (side > DockPosition::Bottom) return;
  if (auto* along = DockableDividedBox::as(root, !isLeftOrRight(side)); along && along->numChildren() > 0)
    root = along->getChildAt(isLeading(side) ? 0 : along->numChildren() - 1);
  if (auto* across = dynamic_cast<DockableDividedBox*>(root)) {
    // Opens the docking range to all children, so the panel spans the whole box.
    across->dockPosStart = 0;
    across->dockPosEnd = across->numChildren() - 1;
  }
  if (auto* target = dynamic_cast<Component*>(root)) insertPanel(panel, *target, side);
}

}  // namespace sarvik
