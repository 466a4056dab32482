#include "toolkit/controls/buttons/close_icon.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(CloseIcon, Skin, "");

void CloseIcon::measure() {
  constexpr double side = 10;
  setMeasured(side, side);
}

void CloseIcon::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  const double right = size.width() - 1, bottom = size.height() - 1;
  drawing().clear();
  drawing().lineStyle(1.6, color("color"_n));
  drawing().polyline({{1, 1}, {right, bottom}});
  drawing().polyline({{right, 1}, {1, bottom}});
  drawing().noLine();
}

}  // namespace sarvik
