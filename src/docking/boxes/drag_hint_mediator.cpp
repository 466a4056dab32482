/*
 * Follows a divider's press, drag and release with a frame laid over the box as chrome, which
 * exists only between press and release.
 */
#include "docking/boxes/drag_hint_mediator.h"

#include "toolkit/controls/containers/divider_event.h"

namespace sarvik {

DockabeDividedBoxDragHintMediator::DockabeDividedBoxDragHintMediator(DividedBox& box) : box_(box) {
  const Listener following(&box, [this](Event& event) {
    if (const auto* dragged = dynamic_cast<DividerEvent*>(&event)) follow(*dragged);
  });
  for (const Name type : {"dividerPress"_n, "dividerDrag"_n, "dividerRelease"_n})
    box.addEventListener(type, following);
}

void DockabeDividedBoxDragHintMediator::follow(const DividerEvent& event) {
  const bool isPress = event.type() == "dividerPress"_n;
  // A press also clears a frame left from an earlier drag.
  if (event.type() != "dividerDrag"_n) box_.removeChrome(std::exchange(hint_, nullptr));
  if (isPress && !box_.liveDragging()) hint_ = box_.addChrome(make<DividerHint>());
  const BoxDivider* divider = box_.getDividerAt(event.dividerIndex());
  if (!hint_ || !divider) return;
  // The frame is placed from the divider's own position plus the distance dragged, with a margin
  // of 1 on each side.
  const double delta = isPress ? 0 : event.delta();
  const QRectF area(divider->x() - 1, divider->y() - 1, divider->width() + 2, divider->height() + 2);
  hint_->cover(area.translated(box_.isVertical() ? QPointF(0, delta) : QPointF(delta, 0)));
}

}  // namespace sarvik
