/*
 * Paints the track, the thumb or an arrow, told apart by the parent's name, while the skin's own
 * name picks the state color. A pass clears the old drawing and starts over. Thumb and arrows
 * share partColor(); the track and the ground behind an arrow use the track color.
 */
#include "toolkit/controls/scrolling/scroll_bar_skin.h"

#include "core/class_info.h"
#include "toolkit/controls/scrolling/scroll_bar.h"

namespace sarvik {

KV_REGISTER(ScrollBarSkin, Skin, "");

void ScrollBarSkin::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  drawing().clear();
  const QString part = parent()->name();
  if (part == QLatin1String("track")) {
    drawing().fillRect(QRectF(QPointF(), size), color("trackColor"_n));
  } else if (part == QLatin1String("thumb")) {
    constexpr double inset = 3;
    const QRectF pill = QRectF(QPointF(), size).adjusted(inset, inset, -inset, -inset);
    drawing().beginFill(partColor());
    // Half the shorter side rounds the ends fully: 16 by 40 is inset to 10 by 34, which gives a
    // radius of 5.
    drawing().roundRect(pill, std::min(pill.width(), pill.height()) / 2);
    drawing().endFill();
  } else {
    drawArrow(size, part == QLatin1String("upArrow"));
  }
}

uint32_t ScrollBarSkin::partColor() const {
  constexpr double whenOver = -15, whenDisabled = 50;
  const uint32_t plain = color("thumbColor"_n);
  if (name() == QLatin1String("downSkin")) return color("themeColor"_n);
  if (name() == QLatin1String("overSkin")) return brightness(plain, whenOver);
  return name() == QLatin1String("disabledSkin") ? brightness(plain, whenDisabled) : plain;
}

void ScrollBarSkin::drawArrow(QSizeF size, bool isFirst) {
  constexpr double half = 4, height = 5;
  auto* bar = dynamic_cast<const ScrollBar*>(parent()->parent());
  // Without a ScrollBar two levels up the arrow is drawn as for a vertical one.
  const bool isVertical = !bar || bar->direction() != QLatin1String("horizontal");
  const double way = isFirst ? -1 : 1, x = std::round(size.width() / 2), y = std::round(size.height() / 2);
  drawing().fillRect(QRectF(QPointF(), size), color("trackColor"_n));
  drawing().beginFill(partColor());
  // The base mirrors the tip about the middle: the first arrow has its tip at -2.5 and its base at
  // 2.5, so it points up or left.
  const double tip = way * height / 2, base = -tip;
  if (isVertical)
    drawing().polyline({{x - half, y + base}, {x + half, y + base}, {x, y + tip}});
  else
    drawing().polyline({{x + base, y - half}, {x + base, y + half}, {x + tip, y}});
  drawing().endFill();
}

}  // namespace sarvik
