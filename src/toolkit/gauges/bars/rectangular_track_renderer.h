#pragma once

#include "toolkit/gauges/track_renderer.h"

namespace sarvik {

// A straight band against the "leading" edge of the element, else against the far one. Its thickness is a
// percentage of the element's.
class RectangularTrackRenderer : public TrackRenderer {
  KV_OBJECT(RectangularTrackRenderer)

 protected:
  void drawBand(double from, double to, const QGradientStops& colors) override;
};

}  // namespace sarvik
