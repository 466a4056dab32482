/*
 * Draws a translucent ring around a component, as chrome of the component's parent. show takes off
 * an earlier ring, adds a new one and has it follow the component, whose events then redraw it
 * through update. hide, or the removal of the component, takes it off again.
 */
#include "toolkit/controls/focus_frame.h"

#include "toolkit/container.h"

namespace sarvik {

FocusFrame* FocusFrame::find(const Component& parent) {
  for (const auto* list : {&parent.children().above, &parent.children().behind})
    for (const Ref<Node>& child : *list)
      if (auto* frame = dynamic_cast<FocusFrame*>(child.get())) return frame;
  return nullptr;
}

// Takes off the first frame found in the parent, even if it rings a sibling.
void FocusFrame::hide(Component& component) {
  if (FocusFrame* frame = component.parent() ? find(*component.parent()) : nullptr)
    component.parent()->removeChrome(frame);
}

void FocusFrame::show(Component& component) {
  if (!component.parent()) return;
  hide(component);
  component.parent()->addChrome(make<FocusFrame>())->follow(component);
}

// The frame must already be in the component's parent, or update draws nothing.
void FocusFrame::follow(Component& component) {
  component_ = &component;
  setMouseEnabled(false);
  const Listener changed(this, &FocusFrame::update);
  for (Name event : {"move"_n, "resize"_n, "show"_n, "hide"_n}) component.addEventListener(event, changed);
  component.addEventListener("removed"_n, Listener(this, &FocusFrame::removed));
  component.parent()->addEventListener("scroll"_n, changed);
  update();
}

void FocusFrame::removed(Event& event) {
  if (event.target() == component_.get() && parent()) parent()->removeChrome(this);
}

void FocusFrame::update() {
  drawing().clear();
  // A hidden component only empties the drawing; the frame stays and its "show" event draws the
  // ring again.
  if (!component_ || component_->parent() != parent() || !component_->visible()) return;
  const auto* container = dynamic_cast<const Container*>(parent());
  const double line = component_->number("focusThickness"_n), radius = component_->number("cornerRadius"_n);
  QRectF inner = component_->matrix().mapRect(component_->focusRect());
  if (!component_->isChrome()) inner = parent()->childrenToOwn().mapRect(inner);

  QPainterPath ring;
  // Under the path's default odd-even rule the inner rectangle cuts a hole into the outer one.
  ring.addRoundedRect(inner.adjusted(-line, -line, line, line), radius + line, radius + line);
  ring.addRoundedRect(inner, radius, radius);
  if (!component_->isChrome() && container && container->clipContent()) {
    QPainterPath clip;
    clip.addRect(container->contentClip().adjusted(-line, -line, line, line));
    ring = ring.intersected(clip);
  }
  constexpr double alpha = 0.5;
  drawing().beginFill(component_->color("themeColor"_n), alpha);
  drawing().path(ring);
  drawing().endFill();
}

}  // namespace sarvik
