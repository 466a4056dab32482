/*
 * Draws one item as a tinted ground, a separator line and a single line of text. setData() stores
 * the item, commitProperties() turns it into text with the help of the list, and updateDisplay()
 * cuts that text to the room and paints the state. Press and selection are separate flags that ask
 * for a new drawing when they change.
 */
#include "toolkit/controls/scrolling/touch_list_row.h"

#include "core/class_info.h"
#include "toolkit/controls/scrolling/touch_list.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(TouchListRow, Component, "")
    .implements<IDataRenderer>()
    .property("data", &TouchListRow::data, &TouchListRow::setData)
    .changes("dataChange")
    .property("selected", &TouchListRow::selected, &TouchListRow::setSelected)
    .style("selectionColor", StyleType::Color)
    .style("separatorColor", StyleType::Color, 0xE3E7E7)
    .style("paddingLeft", StyleType::Number, 12)
    .style("paddingRight", StyleType::Number, 12);

TouchListRow::TouchListRow() : textField_(make<TextField>()) {
  addChrome(textField_);
  // Mouse events then come from the row as a whole and not from its text field.
  setMouseChildren(false);
  addEventListener("mouseDown"_n, Listener(this, [this](Event&) { setPressed(true); }));
  // Leaving the row ends the press too, since a finger lifted elsewhere sends no "mouseUp" here.
  for (Name event : {"mouseUp"_n, "rollOut"_n})
    addEventListener(event, Listener(this, [this](Event&) { setPressed(false); }));
}

void TouchListRow::setData(const Value& data) {
  // There is no test for equal data: an item changed in place arrives as the same value, and its
  // text must be read again.
  data_ = data;
  invalidateProperties();
  dispatch("dataChange"_n);
}

void TouchListRow::setSelected(bool selected) {
  assign(selected_, selected, "selected"_n, [this] { invalidateDisplay(); });
}

void TouchListRow::setPressed(bool pressed) {
  if (std::exchange(pressed_, pressed) != pressed) invalidateDisplay();
}

void TouchListRow::styleChanged(Name name) {
  Component::styleChanged(name);
  textField_->setFormat(TextFormat::of(*this));
}

void TouchListRow::commitProperties() {
  Component::commitProperties();
  auto* list = dynamic_cast<const TouchList*>(parent());
  // The label field belongs to the list; under any other parent the data's own text is shown.
  text_ = list ? list->textOf(data_) : data_.toText();
  invalidateDisplay();
}

QRectF TouchListRow::textArea(QSizeF size) const {
  return QRectF(QPointF(), size).adjusted(number("paddingLeft"_n), 0, -number("paddingRight"_n), 0);
}

void TouchListRow::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  const uint32_t chosen = color("selectionColor"_n, color("themeColor"_n));
  constexpr double pressedAlpha = 0.3, selectedAlpha = 0.15;
  drawing().clear();
  // A press outranks the selection, so tapping the selected row still shows.
  drawing().fillRect(QRectF(QPointF(), size), chosen,
                     pressed_    ? pressedAlpha
                     : selected_ ? selectedAlpha
                                 : 0);
  drawing().fillRect({0, size.height() - 1, size.width(), 1}, color("separatorColor"_n));

  const QRectF area = textArea(size);
  // The height comes from the format alone, so the baseline does not depend on the text. In a row
  // of 48 a field 20 high starts at 24 - 10 = 14.
  const double height = measureLine({}, textField_->format()).height + 2 * TextField::margin;
  textField_->setX(area.x());
  textField_->setY(std::round(area.center().y() - height / 2));
  textField_->setWidth(area.width());
  textField_->setHeight(height);
  // The field keeps a margin on both sides, so the text has less than the area's full width.
  textField_->setText(cutToWidth(text_, textField_->format(), area.width() - 2 * TextField::margin));
  textField_->setColor(color(enabled() ? "color"_n : "disabledColor"_n));
}

}  // namespace sarvik
