#include "toolkit/controls/buttons/choice_icon.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(ChoiceIcon, Skin, "").abstract();

void ChoiceIcon::measure() {
  constexpr double side = 18;
  setMeasured(side, side);
}

void ChoiceIcon::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  const QString state = name().toLower();
  const bool isSelected = state.startsWith(QLatin1String("selected")),
             isDisabled = state.contains(QLatin1String("disabled"));
  const bool isTouched = state.contains(QLatin1String("over")) || state.contains(QLatin1String("down"));
  constexpr uint32_t white = 0xFFFFFF, paleGround = 0xEEF0F0, paleLine = 0xD0D6D6;
  constexpr double frameDarker = -25, pressedLighter = 85;

  const uint32_t theme = color("themeColor"_n);
  uint32_t line = isSelected || isTouched ? theme : brightness(color("borderColor"_n), frameDarker);
  uint32_t ground = isSelected ? theme : white;
  if (state.contains(QLatin1String("down")) && !isSelected) ground = brightness(theme, pressedLighter);
  if (isDisabled) {
    line = paleLine;
    ground = isSelected ? paleLine : paleGround;
  }

  const QRectF area = QRectF(QPointF(), size).adjusted(1, 1, -1, -1);
  drawing().clear();
  drawing().beginFill(line);
  drawGround(area);
  drawing().endFill();
  drawing().beginFill(ground);
  drawGround(area.adjusted(1, 1, -1, -1));
  drawing().endFill();
  if (isSelected) drawMark(area.center(), white);
}

}  // namespace sarvik
