/*
 * Draws a line of "strokeWidth" through the middle of its area, along the chosen direction.
 */
#include "toolkit/controls/rule.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(Rule, Component, "")
    .style("strokeColor", StyleType::Color, 0xD5DADB)
    .style("strokeWidth", StyleType::Number, 1);

void Rule::measure() {
  // The length of 100 is only a preference; the minimum covers just the thickness.
  const double line = number("strokeWidth"_n);
  constexpr double length = 100;
  if (isVertical())
    setMeasured(line, length, line);
  else
    setMeasured(length, line, 0, line);
}

void Rule::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  const double line = number("strokeWidth"_n);
  // Rounding down keeps the line on whole pixels: a width of 1 in a height of 10 starts at 4, not
  // 4.5.
  const QRectF place = isVertical() ? QRectF(std::floor((size.width() - line) / 2), 0, line, size.height())
                                    : QRectF(0, std::floor((size.height() - line) / 2), size.width(), line);
  drawing().clear();
  drawing().fillRect(place, color("strokeColor"_n));
}

}  // namespace sarvik
