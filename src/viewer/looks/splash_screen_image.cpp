/*
 * Paints the launch picture from the size alone: ground, scale, lit part, ticks and at last the
 * tiles, if the style has any. Line widths and ticks derive from the radius, so the proportions
 * stay the same at any size.
 */
#include "viewer/looks/splash_screen_image.h"

#include "core/class_builder.h"
#include "platform/system.h"
#include "toolkit/design/design.h"
#include "toolkit/images/image_data.h"
#include "toolkit/painting/drawing.h"

namespace sarvik {

KV_REGISTER(CobbrelSplashScreenImage, Component, "");

CobbrelSplashScreenImage::CobbrelSplashScreenImage() {
  setPercentWidth(100);
  setPercentHeight(100);
}

void CobbrelSplashScreenImage::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  drawing().clear();
  drawing().fillRect(QRectF(QPointF(), size), Design::night);

  constexpr double start = 150, sweep = 240, reading = 0.62;
  constexpr int ticks = 60;
  constexpr uint32_t faint = 0x17314A, lit = 0x1B4470;
  // The larger measure wins, so the gauge fills wide and tall windows alike. At 1280 by 800 the
  // radius is 537.6 from the width; at 800 by 1280 it is 768 from the height. The centre is placed
  // so that the top of the arc lies 7% of the height below the edge.
  const double radius = std::max(size.width() * 0.42, size.height() * 0.6);
  const QPointF center(size.width() / 2, radius + size.height() * 0.07);
  // The lit arc is drawn over the faint one and ends after 62% of the sweep, which is 148.8 of 240
  // degrees.
  for (const auto& [color, part] : {std::pair(faint, 1.0), std::pair(lit, reading)}) {
    drawing().lineStyle(radius / 36, color);
    drawing().arc(center, radius, start, sweep * part);
    drawing().noLine();
  }
  drawing().lineStyle(radius / 180, faint);
  for (int tick = 0; tick <= ticks; ++tick) {
    // QLineF counts angles counter-clockwise, the arc above clockwise, hence the minus signs. The
    // ticks are 4 degrees apart, and every fifth is longer.
    const QLineF ray = QLineF::fromPolar(radius, -start - sweep * tick / ticks).translated(center);
    drawing().polyline({ray.pointAt(tick % 5 == 0 ? 0.88 : 0.92), ray.pointAt(0.95)});
  }
  drawing().noLine();
  drawTiles(size);
}

void CobbrelSplashScreenImage::drawTiles(QSizeF size) {
  const auto* tile = getStyle("backgroundImageTile"_n).as<ImageData>();
  if (!tile) return;
  const double scale = System::instance().dotsPerInch() < 200 ? 0.12 : 0.2;
  drawing().beginImageFill(tile->image(), QTransform::fromScale(scale, scale), true, true);
  drawing().rect(0, 0, size.width(), size.height());
  drawing().endFill();
  // The half transparent ground dims the tiles together with the scale beneath them.
  drawing().fillRect(QRectF(QPointF(), size), Design::night, 0.5);
}

}  // namespace sarvik
