/*
 * Shows a value as liquid rising in a beaker. The glass is painted first, then the liquid inside
 * it, and last the marks, which change colour where the liquid covers them.
 */
#include "media/indicators/frame_indicator.h"
#include "media/indicators/indicator_art.h"

namespace sarvik {

static void paintBeaker(QPainter& painter, double level) {
  using namespace IndicatorArt;
  QPainterPath glass({4, 4});
  glass.quadTo(14, 8, 14, 22);
  glass.lineTo(14, 140);
  glass.quadTo(14, 156, 30, 156);
  glass.lineTo(94, 156);
  glass.quadTo(110, 156, 110, 140);
  glass.lineTo(110, 12);
  glass.quadTo(110, 6, 116, 4);
  glass.closeSubpath();
  painter.fillPath(glass, toColor(face));
  painter.strokePath(glass, pen(mark, 2.5));

  const QRectF inside(20, 22, 84, 128);
  QPainterPath liquid;
  addRoundRect(liquid, inside, {2, 2, 11, 11});
  fillUp(painter, liquid, level, blue);
  for (int step = 1; step < 10; ++step) {
    // Marks are 12.8 apart, counted from the bottom of the liquid; the fifth, at y = 86, is
    // longer.
    const double y = inside.bottom() - inside.height() * step / 10;
    // Marks below the surface are white. At level 0.5 these are steps 1 to 4, while step 5, right
    // at the surface, stays grey.
    painter.setPen(pen(step < level * 10 ? face : mark, 1.5));
    painter.drawLine(QLineF(step == 5 ? 74 : 86, y, 97, y));
  }
}

class BeakerWidgetSymbol : public ValueIndicator {
  KV_OBJECT(BeakerWidgetSymbol)

 public:
  BeakerWidgetSymbol() : ValueIndicator({120, 160}, paintBeaker) {}
};
KV_REGISTER(BeakerWidgetSymbol, ValueIndicator, "").include(declares(gaugeRange));

}  // namespace sarvik
