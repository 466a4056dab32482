#include "toolkit/controls/rule.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(Rule, Component, "")
    .property("direction", &Rule::direction, &Rule::setDirection)
    .style("strokeColor", StyleType::Color, 0xD5DADB)
    .style("strokeWidth", StyleType::Number, 1);

void Rule::setDirection(const QString& direction) {
  assign(direction_, direction, "direction"_n, [this] {
    invalidateSize();
    invalidateDisplay();
  });
}

void Rule::measure() {
  const double line = number("strokeWidth"_n);
  constexpr double length = 100;
  isVertical() ? setMeasured(line, length, line) : setMeasured(length, line, 0, line);
}

void Rule::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  const double line = number("strokeWidth"_n);
  const QRectF place = isVertical() ? QRectF(std::floor((size.width() - line) / 2), 0, line, size.height())
                                    : QRectF(0, std::floor((size.height() - line) / 2), size.width(), line);
  drawing().clear();
  drawing().fillRect(place, color("strokeColor"_n));
}

}  // namespace sarvik
