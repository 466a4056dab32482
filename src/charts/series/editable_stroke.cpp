#include "charts/series/editable_stroke.h"

namespace sarvik {

IStroke* EditableStroke::stroke() {
  if (stroke_ || !series_) return stroke_;
  if (const auto* shared = series_->getStyle(style_).as<IStroke>())
    setStroke(dynamic_cast<IStroke*>(shared->copy().get()));
  return stroke_;
}

void EditableStroke::setStroke(IStroke* stroke) {
  const std::pair<Name, Listener> listeners[] = {
      {"kvEvent_getParentRequest"_n, {this, &EditableStroke::answer}},
      {"propertyChange"_n, {this, &EditableStroke::show}}};
  for (const auto& [type, listener] : listeners) {
    if (stroke_) stroke_->removeEventListener(type, listener);
    if (stroke) stroke->addEventListener(type, listener);
  }
  stroke_ = stroke;
  show();
}

// The same stroke again would not count as a change.
void EditableStroke::show() {
  const Ref<Component> series = series_.get();
  if (!series) return;
  series->clearStyle(style_);
  if (stroke_) series->setStyle(style_, stroke_);
}

}  // namespace sarvik
