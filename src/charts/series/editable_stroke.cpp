/*
 * Keeps a series' own stroke in step with its style: the first read copies the style's stroke, and
 * from then on a change of the stroke writes it back.
 */
#include "charts/series/editable_stroke.h"

#include "core/listening.h"

namespace sarvik {

IStroke* EditableStroke::stroke() {
  if (stroke_ || !series_) return stroke_;
  if (const auto* shared = series_->getStyle(style_).as<IStroke>())
    setStroke(dynamic_cast<IStroke*>(shared->copy().get()));
  return stroke_;
}

void EditableStroke::setStroke(IStroke* stroke) {
  // Comes before the assignment, as the old stroke must still be known to lose its listeners.
  moveListeners(stroke_, stroke,
                {{"kvEvent_getParentRequest"_n, {this, &EditableStroke::answer}},
                 {"propertyChange"_n, {this, &EditableStroke::show}}});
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
