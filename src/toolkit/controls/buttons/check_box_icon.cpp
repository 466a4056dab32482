/*
 * Gives a choice icon its rounded box and its tick, drawn about the centre: at (7, 7) through (3,
 * 7), (6, 10) and (11, 4).
 */
#include "toolkit/controls/buttons/check_box_icon.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(CheckBoxIcon, ChoiceIcon, "");

void CheckBoxIcon::drawGround(const QRectF& area) {
  constexpr double radius = 3;
  drawing().roundRect(area, radius);
}

void CheckBoxIcon::drawMark(QPointF center, uint32_t color) {
  drawing().lineStyle(2, color);
  drawing().polyline({center + QPointF(-4, 0), center + QPointF(-1, 3), center + QPointF(4, -3)});
  drawing().noLine();
}

}  // namespace sarvik
