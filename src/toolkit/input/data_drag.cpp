/*
 * Runs a data drag as a single object that listens to the stage from the press until the drop or a
 * cancellation. Each pointer move carries the image along, looks for a component that accepts the
 * data and picks the cursor to match. While a drag event is dispatched, its listeners may call
 * back to set or clear the target. All ways of ending meet in one method, which gives up the
 * current drag before it tells the target and the initiator.
 */
#include "toolkit/input/data_drag.h"

#include "core/class_info.h"
#include "toolkit/input/cursors.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(DragSource, Object, "")
    .method("addData", &DragSource::addData)
    .method("hasFormat", &DragSource::hasFormat)
    .method("dataForFormat", &DragSource::dataForFormat);
KV_REGISTER(DragEvent, PointerEvent, "")
    .property("dragInitiator", &DragEvent::dragInitiator)
    .property("dragSource", &DragEvent::dragSource);

Value DragSource::dataForFormat(Name format) const {
  const Value* data = payloads_.find(format);
  return data ? *data : Value();
}

Ref<Event> DragEvent::clone() const {
  auto copy = make<DragEvent>(type(), initiator_, source_);
  copy->stagePoint = stagePoint;
  copy->buttonDown = buttonDown;
  copy->modifiers = modifiers;
  return copy;
}

namespace {

class RunningDrag : public Object {
 public:
  RunningDrag(Component& initiator, Ref<DragSource> source)
      : initiator_(&initiator), source_(std::move(source)) {
    Stage& stage = Stage::instance();
    stage.addEventListener("mouseMove"_n, Listener(this, &RunningDrag::moved), true);
    stage.addEventListener("mouseUp"_n, Listener(this, &RunningDrag::released), true);
    stage.addEventListener("keyDown"_n, Listener(this, &RunningDrag::keyPressed), true);
    stage.addEventListener("pointerCancel"_n, Listener(this, &RunningDrag::cancel));
    initiator.addEventListener("removedFromStage"_n, Listener(this, &RunningDrag::cancel));
  }
  static Ref<RunningDrag>& current() {
    static auto& drag = *new Ref<RunningDrag>;
    return drag;
  }

  void show(Ref<Node> image, QPointF fromPointer) {
    image_ = std::move(image);
    fromPointer_ = fromPointer;
    image_->setMouseEnabled(false);
    image_->setMouseChildren(false);
    Stage::instance().layer(Stage::Layer::ToolTips).addChrome(image_);
    if (auto* component = dynamic_cast<Component*>(image_.get())) component->validateNow();
    placeImage();
  }
  void accept(Component* target) { target_ = target; }

 private:
  void placeImage() {
    if (!image_) return;
    const QPointF corner = Stage::instance().pointer() + fromPointer_;
    image_->setX(corner.x());
    image_->setY(corner.y());
  }

  void send(Name type, Component& component, Object* related = nullptr) {
    auto event = make<DragEvent>(type, initiator_, source_);
    event->stagePoint = Stage::instance().pointer();
    event->modifiers = modifiers_;
    event->setRelatedObject(related);
    component.dispatchEvent(*event);
  }

  // The innermost component that accepts is the target, for as long as the pointer is over it.
  void moved(PointerEvent& event) {
    // A listener may end the drag, which clears the current reference; this one keeps the object
    // alive until the method returns.
    const Ref<RunningDrag> kept = this;
    modifiers_ = event.modifiers;
    placeImage();
    const Ref<Component> old = std::exchange(target_, nullptr).get();
    // Climbs from the node under the pointer until some component is the target. One that has not
    // accepted is asked again with "dragEnter" at the next move.
    for (Ref<Node> node = dynamic_cast<Node*>(event.target()); node && !target_; node = node->parent()) {
      auto* component = dynamic_cast<Component*>(node.get());
      if (!component) continue;
      // The old target stays one without accepting again. This must precede the event, so that a
      // "dragOver" listener can still take it back with null, in which case the search goes on
      // with the parents.
      if (component == old) target_ = component;
      send(component == old ? "dragOver"_n : "dragEnter"_n, *component);
    }
    // A listener of the events above may have ended the drag; no exit and no cursor may follow
    // then.
    if (current() != this) return;
    // Reached when the pointer left the old target, when it declined, or when a component further
    // in accepted first.
    if (old && old != target_.get()) send("dragExit"_n, *old);
    cursor_.show(!target_             ? Qt::ForbiddenCursor
                 : modifiers_.control ? Qt::DragCopyCursor
                                      : Qt::DragMoveCursor);
  }

  void keyPressed(KeyboardEvent& event) {
    if (event.keyCode() != KeyCode::Escape) return;
    event.preventDefault();
    cancel();
  }
  void released() { end(true); }
  void cancel() { end(false); }

  void end(bool drops) {
    if (current() != this) return;
    // Cleared before any event goes out, so that listeners find no drag running and may start a
    // new one, and so that a second call for this drag does nothing.
    const Ref<RunningDrag> kept = std::exchange(current(), nullptr);
    if (image_ && image_->parent()) image_->parent()->removeChrome(image_);
    // Held strongly, since the target is only weakly referenced and its own listener could let go
    // of it before "dragComplete" names it.
    const Ref<Component> target = target_.get();
    if (target) send(drops ? "dragDrop"_n : "dragExit"_n, *target);
    // The initiator hears of the end in any case; without a drop, or without a target, the related
    // object is null.
    send("dragComplete"_n, *initiator_, drops ? target.get() : nullptr);
  }

  Ref<Component> initiator_;
  Ref<DragSource> source_;
  WeakRef<Component> target_;
  Ref<Node> image_;
  QPointF fromPointer_;
  Modifiers modifiers_;
  HeldCursor cursor_;
};

}  // namespace

bool DataDrag::doDrag(Component& initiator, Ref<DragSource> source, const PointerEvent& press,
                      Ref<Node> image, QPointF offset, double alpha) {
  // An initiator that is not on the stage is refused too.
  if (isDragging() || !initiator.stage()) return false;
  RunningDrag::current() = make<RunningDrag>(initiator, std::move(source));
  if (!image) return true;
  image->setAlpha(alpha);
  // The distance from pointer to image corner stays fixed for the drag. With the offset at (100,
  // 50) on the stage and a press at (110, 60) it is (-10, -10), so a pointer at (200, 200) puts
  // the corner at (190, 190).
  RunningDrag::current()->show(std::move(image), initiator.localToGlobal(offset) - press.stagePoint);
  return true;
}

bool DataDrag::isDragging() {
  return RunningDrag::current();
}

void DataDrag::acceptDragDrop(Component* target) {
  if (isDragging()) RunningDrag::current()->accept(target);
}

}  // namespace sarvik
