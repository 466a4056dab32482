#include "toolkit/controls/buttons/link_button_skin.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(LinkButtonSkin, Skin, "");

void LinkButtonSkin::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  const bool isSelected = name().startsWith(QLatin1String("selected"));
  constexpr double plain = 0, over = 0.12, down = 0.28;
  const double alpha = name().contains(QLatin1String("down"), Qt::CaseInsensitive) || isSelected ? down
                       : name() == QLatin1String("overSkin")                                     ? over
                                                                                                 : plain;
  drawing().clear();
  drawing().beginFill(color("themeColor"_n), alpha);
  drawing().roundRect(QRectF(QPointF(), size), number("cornerRadius"_n));
  drawing().endFill();
}

}  // namespace sarvik
