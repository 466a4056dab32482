/*
 * Shows a value as an upright arrow that fills with blue from its foot to its tip. The base turns
 * the value into a frame and the frame into the level, so the painter holds only the outline.
 */
#include "media/indicators/frame_indicator.h"
#include "media/indicators/indicator_art.h"

namespace sarvik {

static void paintRisingArrow(QPainter& painter, double level) {
  using namespace IndicatorArt;
  QPainterPath arrow({45, 5});
  arrow.quadTo(48, 1, 51, 5);
  arrow.lineTo(91, 57);
  arrow.quadTo(95, 62, 88, 62);
  arrow.lineTo(68, 62);
  arrow.lineTo(68, 152);
  arrow.quadTo(68, 157, 63, 157);
  arrow.lineTo(33, 157);
  arrow.quadTo(28, 157, 28, 152);
  arrow.lineTo(28, 62);
  arrow.lineTo(8, 62);
  arrow.quadTo(1, 62, 5, 57);
  arrow.closeSubpath();
  // The level measures height, not area: the outline spans y 3 to 157, so half is reached at y =
  // 80, within the shaft.
  fillUp(painter, arrow, level, blue);
}

class ArrowWidgetSymbol : public ValueIndicator {
  KV_OBJECT(ArrowWidgetSymbol)

 public:
  ArrowWidgetSymbol() : ValueIndicator({96, 160}, paintRisingArrow) {}
};
KV_REGISTER(ArrowWidgetSymbol, ValueIndicator, "").include(declares(gaugeRange));

}  // namespace sarvik
