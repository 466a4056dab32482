/*
 * Draws a bar with a scale of eleven strokes, lying or standing. Both symbols share one painter,
 * and the standing one turns the coordinates first, so a change to the lying bar shows in both.
 */
#include "media/indicators/frame_indicator.h"
#include "media/indicators/indicator_art.h"

namespace sarvik {

// It lies, with its scale beneath it.
static void paintLevelBar(QPainter& painter, double level) {
  using namespace IndicatorArt;
  const QRectF bar(2, 2, 196, 20);
  fillUp(painter, roundedBox(bar, 4), level, blue, Qt::Horizontal);
  for (int step = 0; step <= 10; ++step) {
    const bool isMain = step % 5 == 0;
    // The end strokes move in by 1, to x = 3 and x = 197, so that their width stays within the
    // ends of the bar.
    const double x = bar.left() + std::clamp(bar.width() * step / 10, 1.0, bar.width() - 1);
    painter.setPen(pen(isMain ? mark : rim, 1.5));
    painter.drawLine(QLineF(x, 27, x, isMain ? 34 : 31));
  }
}

static void paintStandingBar(QPainter& painter, double level) {
  // After both steps a point (x, y) lands at (y, 200 - x): the empty end is at the bottom and the
  // scale to the right of the bar.
  painter.translate(0, 200);
  painter.rotate(-90);
  paintLevelBar(painter, level);
}

class horizontalBarWidgetSymbol : public ValueIndicator {
  KV_OBJECT(horizontalBarWidgetSymbol)

 public:
  horizontalBarWidgetSymbol() : ValueIndicator({200, 36}, paintLevelBar) {}
};
KV_REGISTER(horizontalBarWidgetSymbol, ValueIndicator, "").include(declares(plainRange));

class barVeritcalWidget1Symbol : public ValueIndicator {
  KV_OBJECT(barVeritcalWidget1Symbol)

 public:
  barVeritcalWidget1Symbol() : ValueIndicator({36, 200}, paintStandingBar) {}
};
KV_REGISTER(barVeritcalWidget1Symbol, ValueIndicator, "").include(declares(plainRange));

}  // namespace sarvik
