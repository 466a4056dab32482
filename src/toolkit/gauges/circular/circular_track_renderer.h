#pragma once

#include "toolkit/gauges/track_renderer.h"

namespace sarvik {

// A band "inside" its circle, "outside" or across it; its thickness is a percentage of the radius.
class CircularTrackRenderer : public TrackRenderer {
  KV_OBJECT(CircularTrackRenderer)

 protected:
  void drawBand(double from, double to, const QGradientStops& colors) override;
};

}  // namespace sarvik
