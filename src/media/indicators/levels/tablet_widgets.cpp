/*
 * Shows values as capsules that fill along their longer side. One function makes the painter for a
 * given size and colour, and the symbols differ only in these two arguments. The base class
 * supplies the rest, from the value to the level.
 */
#include "media/indicators/frame_indicator.h"
#include "media/indicators/indicator_art.h"

namespace sarvik {

constexpr QSizeF standingTablet(52, 140);

// A capsule of glass, which fills along its length.
static ValueIndicator::LevelArt tabletArt(QSizeF size, uint32_t color) {
  // Size and colour are captured by value, since the painter outlives this call.
  return [=](QPainter& painter, double level) {
    using namespace IndicatorArt;
    const QRectF glass = QRectF(QPointF(), size).adjusted(2, 2, -2, -2);
    // Half the shorter side makes the ends full half circles: a tablet of 52 by 140 leaves glass
    // of 48 by 136 and a radius of 24.
    const double radius = std::min(glass.width(), glass.height()) / 2;
    painter.setPen(pen(rim, 2));
    painter.setBrush(toColor(face));
    painter.drawRoundedRect(glass, radius, radius);
    // The longer side sets the direction; a square would fill upwards.
    const Qt::Orientation way = size.width() > size.height() ? Qt::Horizontal : Qt::Vertical;
    // The inset of 5 comes off the radius too, so the filling, 38 by 126 with radius 19, is again
    // a capsule and its rim is evenly wide.
    fillUp(painter, roundedBox(glass.adjusted(5, 5, -5, -5), radius - 5), level, color, way);
  };
}

class tabletWidgetSymbol : public ValueIndicator {
  KV_OBJECT(tabletWidgetSymbol)

 public:
  // The size is given twice, to the clip and to the art, because the painter learns nothing of the
  // clip's size. The two must agree.
  tabletWidgetSymbol() : ValueIndicator(standingTablet, tabletArt(standingTablet, IndicatorArt::blue)) {}
};
KV_REGISTER(tabletWidgetSymbol, ValueIndicator, "").include(declares(plainRange));

class tabletWidgetYellowSymbol : public ValueIndicator {
  KV_OBJECT(tabletWidgetYellowSymbol)

 public:
  tabletWidgetYellowSymbol()
      : ValueIndicator(standingTablet, tabletArt(standingTablet, IndicatorArt::yellow)) {}
};
KV_REGISTER(tabletWidgetYellowSymbol, ValueIndicator, "").include(declares(plainRange));

class tabletWidgetGreenSymbol : public ValueIndicator {
  KV_OBJECT(tabletWidgetGreenSymbol)

 public:
  tabletWidgetGreenSymbol()
      : ValueIndicator(standingTablet, tabletArt(standingTablet, IndicatorArt::green)) {}
};
KV_REGISTER(tabletWidgetGreenSymbol, ValueIndicator, "").include(declares(plainRange));

class horizontalTabletWidgetSymbol : public ValueIndicator {
  KV_OBJECT(horizontalTabletWidgetSymbol)

 public:
  // Swapping the sides to 140 by 52 is enough to lay the tablet down: tabletArt then fills it from
  // the left.
  horizontalTabletWidgetSymbol()
      : ValueIndicator(standingTablet.transposed(),
                       tabletArt(standingTablet.transposed(), IndicatorArt::blue)) {}
};
KV_REGISTER(horizontalTabletWidgetSymbol, ValueIndicator, "").include(declares(plainRange));

}  // namespace sarvik
