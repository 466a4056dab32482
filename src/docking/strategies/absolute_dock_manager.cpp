/*
 * Handles a drag over a canvas with free placement: moves show a hint over the whole canvas, and a
 * drop passes the child to the canvas with a position.
 */
#include "docking/strategies/absolute_dock_manager.h"

#include "docking/dragging/dock_manager.h"

namespace sarvik {

std::optional<QPointF> AbsoluteDockManager::pointerInCanvas() const {
  const Container& canvas = *manager_.currentCanvas();
  const QPointF at(canvas.mouseX(), canvas.mouseY());
  if (!QRectF(QPointF(), canvas.ownSize()).contains(at)) return {};
  return at;
}

void AbsoluteDockManager::handleDockMove(PointerEvent&) {
  // A dragged panel without a single child cannot be placed here, so it gets no hint.
  if (!manager_.drag().source.targetChild || !pointerInCanvas()) {
    cursor_.remove();
    return manager_.hideHint();
  }
  cursor_.show(Qt::DragLinkCursor);
  manager_.setHintposition(*manager_.currentCanvas(), DockPosition::Whole);
}

void AbsoluteDockManager::dropToDefault(PointerEvent& event) {
  // The canvas is held and the source copied, so that neither changes here while the child is
  // placed.
  const Ref<Container> canvas = manager_.currentCanvas();
  const DockSource source = manager_.drag().source;
  // A drop from outside lands in the middle: (400, 300) on a canvas of 800 by 600.
  const QPointF at = pointerInCanvas().value_or(QRectF(QPointF(), canvas->ownSize()).center());
  // A component cannot go into a canvas that it contains itself.
  if (source.targetChild && !source.targetChild->contains(canvas))
    dynamic_cast<IAbsoluteCanvas&>(*canvas).placeComponent(
        canvas->parent() ? canvas->parent()->localToGlobal(at) : at, *source.targetChild, &event,
        source.userData);
  manager_.lastSuccessCanvas = canvas;
}

}  // namespace sarvik
