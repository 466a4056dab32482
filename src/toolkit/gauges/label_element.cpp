/*
 * Passes its text to one GaugeText and centres that on the element's origin at each layout. The
 * constructor sets a renderer and the setter refuses null, so the other methods use it unchecked.
 */
#include "toolkit/gauges/label_element.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(LabelElement, GaugeElement, "")
    .include(addRoundMembers)
    .property("text", &LabelElement::text, &LabelElement::setText)
    .property("labelRenderer", &LabelElement::labelRenderer, &LabelElement::setLabelRenderer);

LabelElement::LabelElement() {
  setLabelRenderer(make<GaugeText>());
}

void LabelElement::setText(const QString& text) {
  assign(text_, text, "text"_n);
  renderer_->setData(text_);
}

void LabelElement::setLabelRenderer(const Ref<GaugeText>& renderer) {
  if (!renderer || renderer == renderer_) return;
  if (renderer_) removeChrome(renderer_);
  renderer_ = renderer;
  renderer->setDefaultStyle("textAlign"_n, "center");
  // setText reaches only the renderer in use, so a new one is given the present text here.
  addChrome(renderer)->setData(text_);
  invalidateDisplay();
}

void LabelElement::updateDisplay(QSizeF size) {
  GaugeElement::updateDisplay(size);
  const QSizeF text(renderer_->preferredWidth(), renderer_->preferredHeight());
  renderer_->setActualSize(text.width(), text.height());
  // Where a dial ends close below its pivot, several lines must move up.
  const double lowest = std::max(0.0, size.height() - text.height());
  // In an element 120 high with its origin at 110, a text of 40 would start at 90 and run out
  // below; it starts at 80 instead. A text higher than the element starts at 0 or above.
  renderer_->move(origin().x() - text.width() / 2, std::min(origin().y() - text.height() / 2, lowest));
  renderer_->invalidateDisplay();  // the radius may be another
}

}  // namespace sarvik
