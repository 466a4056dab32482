#include "toolkit/controls/buttons/radio_button_icon.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(RadioButtonIcon, ChoiceIcon, "");

void RadioButtonIcon::drawGround(const QRectF& area) {
  drawing().ellipse(area);
}

void RadioButtonIcon::drawMark(QPointF center, uint32_t color) {
  constexpr double radius = 3.5;
  drawing().beginFill(color);
  drawing().circle(center.x(), center.y(), radius);
  drawing().endFill();
}

}  // namespace sarvik
