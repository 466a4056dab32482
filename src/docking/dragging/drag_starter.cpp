/*
 * Arms on a press, and calls back with that press once the pointer has moved far enough or has
 * rolled out with the button down. A release, a move without the button or removal from the stage
 * disarms it. Being armed means holding the press event, so a second start needs a new press.
 */
#include "docking/dragging/drag_starter.h"

#include "toolkit/controls/buttons/button.h"
#include "toolkit/input/data_drag.h"

namespace sarvik {

std::vector<std::pair<Name, Listener>> DragStarter::listeners() {
  return {{"mouseDown"_n, Listener(this, &DragStarter::pressed)},
          {"mouseMove"_n, Listener(this, &DragStarter::moved)},
          {"rollOut"_n, Listener(this, &DragStarter::left)},
          {"mouseUp"_n, Listener(this, &DragStarter::disarm)},
          {"removedFromStage"_n, Listener(this, &DragStarter::disarm)}};
}

void DragStarter::startListen(std::function<void(PointerEvent&)> started) {
  started_ = std::move(started);
  for (const auto& [type, listener] : listeners()) watched_->addEventListener(type, listener);
}

void DragStarter::stopListen() {
  disarm();
  for (const auto& [type, listener] : listeners()) watched_->removeEventListener(type, listener);
}

void DragStarter::pressed(PointerEvent& event) {
  // Climbs from the node that was hit, since that may lie deep inside a button or a text
  // component.
  for (auto* node = dynamic_cast<Node*>(event.target()); node && node != watched_.get();
       node = node->parent()) {
    if (auto* button = dynamic_cast<Button*>(node); button && !button->selected()) return;
    if (auto* component = dynamic_cast<Component*>(node); component && component->editedField()) return;
  }
  press_ = &event;
  event.preventDefault();  // the finger scrolls nothing
}

void DragStarter::moved(PointerEvent& event) {
  if (!press_) return;
  if (!event.buttonDown) return disarm();
  // Both points are in the component's own coordinates, so its scale counts. A way of exactly the
  // threshold is not yet a drag.
  const QPointF way = watched_->globalToLocal(event.stagePoint) - watched_->globalToLocal(press_->stagePoint);
  if (std::abs(way.x()) > threshold_ || std::abs(way.y()) > threshold_) start();
}

void DragStarter::left(PointerEvent& event) {
  if (press_ && event.buttonDown) start();
  disarm();
}

void DragStarter::start() {
  // The press is let go before the callback runs, so events that arrive during it find nothing
  // armed.
  const Ref<PointerEvent> press = std::exchange(press_, nullptr);
  if (!DataDrag::isDragging()) started_(*press);
}

}  // namespace sarvik
