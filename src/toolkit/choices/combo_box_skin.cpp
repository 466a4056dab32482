/*
 * Draws a button's ground and, over its right end, a small downward arrow that grows with the
 * arrow area's width.
 */
#include "toolkit/choices/combo_box_skin.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(ComboBoxSkin, ButtonSkin, "");

double arrowWidthOf(const Component& control) {
  return control.number("arrowButtonWidth"_n, std::clamp(control.ownSize().height(), 20.0, 36.0));
}

void ComboBoxSkin::updateDisplay(QSizeF size) {
  ButtonSkin::updateDisplay(size);
  // Without the style, a height of 28 makes the arrow area 28 wide: half is 28 / 7 = 4, so the
  // arrow is 8 wide and 4 high.
  const double width = arrowWidthOf(*this), half = std::clamp(width / 7, 3.5, 5.0);
  const QPointF middle(std::round(size.width() - width / 2), std::round(size.height() / 2));
  const bool isDisabled = name().contains(QLatin1String("disabled"), Qt::CaseInsensitive);
  drawing().lineStyle(1.75, isDisabled ? color("disabledColor"_n) : color("iconColor"_n, color("color"_n)));
  drawing().polyline(
      {middle + QPointF(-half, -half / 2), middle + QPointF(0, half / 2), middle + QPointF(half, -half / 2)});
  drawing().noLine();
}

}  // namespace sarvik
