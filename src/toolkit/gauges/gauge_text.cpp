/*
 * Turns data into text, through the label function if there is one, and fits font and width to the
 * surroundings. With a percentage set, a layout first compares the font size with the one the
 * radius asks for. If they differ, it stops there and the new size is set by a later call. The
 * text field starts hidden and is shown only by a layout that got past this check.
 */
#include "toolkit/gauges/gauge_text.h"

#include "core/class_info.h"
#include "core/listening.h"
#include "toolkit/gauges/gauge.h"
#include "toolkit/gauges/label_element.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(GaugeText, Text, "")
    .implements<IDataRenderer>()
    .property("data", &GaugeText::data, &GaugeText::setData)
    .changes("dataChange")
    .property("labelFunction", &GaugeText::labelFunction, &GaugeText::setLabelFunction)
    .property("gauge", &GaugeText::gauge, &GaugeText::setGauge)
    .event("dataChange");

GaugeText::GaugeText() {
  setSelectable(false);
  textField().setVisible(false);  // until it has its font
}

void GaugeText::setData(const Value& data) {
  // The label function and the listeners may drop the last other reference to this text.
  const Ref<GaugeText> self = this;
  data_ = data;
  if (const Ref<Function> function = labelFunction_; function && !data.isNone())
    setText(fromValue<QString>(function->invoke({gauge_, data.toText()})));
  else
    setText(data.toBoolean() ? data.toText() : QStringLiteral(""));
  dispatch("dataChange"_n);
}

void GaugeText::setLabelFunction(const Ref<Function>& function) {
  labelFunction_ = function;
  // Goes through setData and so sends "dataChange" again. Taking the function away leaves the text
  // as it is until the next data.
  if (function && !data_.isNone()) setData(data());
}

void GaugeText::setGauge(Component* gauge) {
  if (gauge == gauge_) return;
  moveListeners(gauge_, gauge, {{"resize"_n, {this, &GaugeText::gaugeResized}}});
  gauge_ = gauge;
}

double GaugeText::getRadius() const {
  // The element that holds the text comes first, and the gauge counts only when the parent is no
  // element. With neither, the radius is 0.
  if (const auto* element = dynamic_cast<const GaugeElement*>(parent())) return element->getRadius();
  const auto* gauge = dynamic_cast<const Gauge*>(gauge_.get());
  return gauge ? gauge->getRadius() : 0;
}

QSizeF GaugeText::measureText() {
  return sarvik::measureText(text(), textField().format());
}

bool GaugeText::hasFittingFont() {
  if (!std::isfinite(percentLabelFontSize_)) return true;
  constexpr double largest = 1000;
  // A radius of 100 at 12 percent gives 12 - 1 = 11. A radius of 0 gives -1, a size at which
  // updateDisplay hides the text.
  const double size = std::trunc(std::clamp(getRadius() * percentLabelFontSize_ / 100 - 1, -1.0, largest));
  if (size == std::trunc(number("fontSize"_n))) {
    // Calls off a change still waiting: the later call finds NaN and does nothing.
    comingFontSize_ = unset;
    return true;
  }
  // If a size was already waiting, its call is under way and will take the newer size, so several
  // layouts in a row lead to one change.
  if (!std::isnan(std::exchange(comingFontSize_, size))) return false;
  callLater([this] {
    if (!std::isnan(comingFontSize_)) setStyle("fontSize"_n, std::exchange(comingFontSize_, unset));
  });
  return false;
}

void GaugeText::layOutText(QSizeF size, double scale) {
  TextField& field = textField();
  // The base class must lay out at full size, without the scale of the layout before.
  field.setScaleX(1);
  field.setScaleY(1);
  Label::updateDisplay(size);
  if (scale == 1) return;
  field.setScaleX(scale);
  field.setScaleY(scale);
  // Half of the width saved goes to each side: 100 wide at 0.8 starts at 10.
  field.setX(size.width() * (1 - scale) / 2);
  field.setY(size.height() * (1 - scale) / 2);
}

void GaugeText::updateDisplay(QSizeF size) {
  if (!hasFittingFont()) return;
  // A value must not run over its neighbours, and a broken sensor's has some forty digits.
  const auto* holder = dynamic_cast<const LabelElement*>(parent());
  const double room = holder ? 0.85 * holder->width() : size.width();
  // In a label element 200 wide there is room for 170, so a text of 340 is drawn at half size.
  // Under any other parent the room is the text's own width and the scale stays 1.
  layOutText(size, size.width() > room ? room / size.width() : 1);
  textField().setWordWrap(text().contains(u'\n') || text().contains(u'\r'));
  textField().setColor(textColor());
  textField().setVisible(number("fontSize"_n) >= 1);
}

}  // namespace sarvik
