/*
 * Draws the part of a straight scale between two fractions as one filled quadrilateral. Its
 * corners are worked out as if the element lay flat and then mapped through alongScale, so one
 * formula serves both orientations.
 */
#include "toolkit/gauges/bars/rectangular_track_renderer.h"

#include "core/class_info.h"
#include "toolkit/gauges/bars/rectangular_scale_renderer.h"
#include "toolkit/lengths.h"

namespace sarvik {

KV_REGISTER(RectangularTrackRenderer, TrackRenderer, "").element("varnix", "RectangularTrackRenderer");

void RectangularTrackRenderer::drawBand(double from, double to, const QGradientStops& colors) {
  const QSizeF room = lyingSize(*this);
  const QTransform toOwn = alongScale(*this);
  const bool leads = placement() == u"leading";
  // The depth counts from the band's own edge: in a room 60 high, 10 percent is y 6 when leading
  // and 54 otherwise.
  const auto corner = [&](double fraction, double percentDepth) {
    const double depth = lengthOrZero(room.height() * percentDepth / 100);
    return toOwn.map(QPointF(room.width() * fraction, leads ? depth : room.height() - depth));
  };
  QLinearGradient gradient(corner(from, 0), corner(to, 0));
  gradient.setStops(colors);
  drawing().beginFill(QBrush(gradient));
  drawing().polyline({corner(from, 0), corner(to, 0), corner(to, percentEndThickness()),
                      corner(from, percentStartThickness())});
  drawing().endFill();
}

}  // namespace sarvik
