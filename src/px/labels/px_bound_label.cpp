/*
 * Adds four margins and a pointer effect to the label. A change of the effect makes
 * effectChanged() add or remove the pointer listeners; pointerCrossed() then only records where
 * the pointer is and asks for a display pass. updateDisplay() turns that state into an outline or
 * a filter, after the base class has placed text and picture.
 */
#include "px/labels/px_bound_label.h"

#include "core/class_info.h"
#include "core/known_words.h"
#include "px/attributes/brush_setters.h"
#include "px/attributes/plain_setters.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "runtime/objects/written_as.h"
#include "toolkit/filters/color_matrix_filter.h"

namespace sarvik {

// In dashboards its element stands for KvBoundLabel.
KV_REGISTER(PxBoundLabel, PxLabel, "com.tolvane.px.components")
    .feature(PxElement{"BoundLabel"})
    .feature(knownWords("mouseOver", PxMouseOverEffect::NONE, PxMouseOverEffect::OUTLINE,
                        PxMouseOverEffect::HIGHLIGHT))
    .feature(WrittenAs{"components", "KvBoundLabel"})
    .feature(PxLabel::textBinder())
    .property("padding", &PxBoundLabel::padding, &PxBoundLabel::setPadding)
    .silent()
    .bindingOnly();

static std::vector<Ref<Filter>> highlightFilters() {
  // Halves red, green and blue, then adds 65 to blue; alpha stays. White becomes about 128, 128,
  // 193.
  auto filter = make<ColorMatrixFilter>();
  filter->setMatrix(
      make<List>(std::vector<Value>{0.5, 0, 0, 0, 0, 0, 0.5, 0, 0, 0, 0, 0, 0.5, 0, 65, 0, 0, 0, 1, 0}));
  return {filter};
}

void PxBoundLabel::registerSetters() {
  SetterRegistrator(*this)
      .registerSetter<BorderSetter>({"border"})
      .registerSetter<MarginSetter>({"padding"})
      .registerSetter<SimplePropertySetter>({"mouseOver"});
}

Ref<Rectangle> PxBoundLabel::padding() const {
  // The corners carry four margins, not an area: left 10 and right 4 give a width of -6, which
  // must not be normalized.
  return make<Rectangle>(QRectF(QPointF(leftMargin_, topMargin_), QPointF(rightMargin_, bottomMargin_)));
}

void PxBoundLabel::setPadding(const Ref<Rectangle>& padding) {
  // No padding sets all four margins to 0.
  const QRectF edges = padding ? padding->toRect() : QRectF();
  setLeftMargin(edges.left());
  setTopMargin(edges.top());
  setRightMargin(edges.right());
  setBottomMargin(edges.bottom());
}

QRectF PxBoundLabel::calculateClientRect(const QRectF& rect) const {
  // PxLabel::measure() passes an empty rectangle: margins of 3 and 5 make its width -8, which
  // measure() turns into 8 more.
  return PxLabel::calculateClientRect(rect).adjusted(leftMargin_, topMargin_, -rightMargin_, -bottomMargin_);
}

void PxBoundLabel::effectChanged() {
  const Listener listener(this, &PxBoundLabel::pointerCrossed);
  for (Name event : {"mouseOver"_n, "mouseOut"_n}) {
    if (mouseOver_ == PxMouseOverEffect::NONE)
      removeEventListener(event, listener);
    else
      addEventListener(event, listener);
  }
  invalidateDisplay();
}

void PxBoundLabel::pointerCrossed(Event& event) {
  isPointerOver_ = event.type() == "mouseOver"_n;
  invalidateDisplay();
}

void PxBoundLabel::updateDisplay(QSizeF size) {
  PxLabel::updateDisplay(size);
  const bool outlined = isPointerOver_ && mouseOver_ == PxMouseOverEffect::OUTLINE;
  const bool highlighted = isPointerOver_ && mouseOver_ == PxMouseOverEffect::HIGHLIGHT;
  // Display passes come for many reasons, so the filters are replaced only when the highlight
  // begins or ends.
  if (std::exchange(isHighlighted_, highlighted) != highlighted)
    setFilters(highlighted ? highlightFilters() : std::vector<Ref<Filter>>());
  // The outline of an earlier pass goes first, as the size or the effect may have changed.
  if (hasDrawing()) drawing().clear();
  if (outlined) {
    drawing().lineStyle(1, 0x000000);
    drawing().rect(0, 0, size.width(), size.height());
    drawing().noLine();
  }
  if (!imageComponent()) return;
  // The picture stands still while an effect shows and plays again afterwards.
  if (outlined || highlighted)
    imageComponent()->stop();
  else
    imageComponent()->play();
}

}  // namespace sarvik
