/*
 * Shows a link button as an arrow of two strokes in the label's colour, pointing one of four ways.
 */
#include "toolkit/controls/buttons/chevron_button.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(ChevronButton, LinkButton, "");

ChevronButton::ChevronButton(Way way) : way_(way) {
  setTabEnabled(false);
}

void ChevronButton::setWay(Way way) {
  if (std::exchange(way_, way) != way) invalidateDisplay();
}

void ChevronButton::updateDisplay(QSizeF size) {
  LinkButton::updateDisplay(size);
  constexpr double depth = 2.5, half = 5;
  const QPointF middle(std::round(size.width() / 2), std::round(size.height() / 2));
  const bool isBackwards = way_ == Way::Left || way_ == Way::Up;
  const bool isUpright = way_ == Way::Up || way_ == Way::Down;
  const double tip = isBackwards ? -depth : depth;
  // One shape serves all ways: the sign of `tip` turns it round, and upright ones swap the axes.
  // Up in 20 by 20 runs through (5, 12.5), (10, 7.5) and (15, 12.5).
  auto point = [&](double along, double across) {
    return middle + (isUpright ? QPointF(across, along) : QPointF(along, across));
  };
  drawing().clear();
  drawing().lineStyle(2, labelColor());
  drawing().polyline({point(-tip, -half), point(tip, 0), point(-tip, half)});
  drawing().noLine();
}

}  // namespace sarvik
