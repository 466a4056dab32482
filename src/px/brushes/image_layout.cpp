/*
 * Works out the rectangle that a picture or its copies cover, one axis at a time.
 */
#include "px/brushes/image_layout.h"

#include <cmath>

namespace sarvik {

static double imageOffset(const QString& align, QLatin1String far, double free) {
  // The free space is negative when the picture is larger, so centring lets it overhang equally on
  // both sides.
  if (align == PxHAlign::HALIGN_CENTER) return free / 2;
  return align == far ? free : 0;
}

QRectF ImageLayout::cover(QSizeF image, const QRectF& area) const {
  if (image.isEmpty()) return {};
  const bool bothWays = tile == PxTileMode::TILE_TRUE;
  const bool across = bothWays || tile == PxTileMode::TILE_X, down = bothWays || tile == PxTileMode::TILE_Y;
  const bool forced = bothWays && forceCenterAlign;
  QRectF covered(area.topLeft(), image);
  // Whole copies are counted: a width of 100 with a picture of 40 takes 3 copies and covers 120.
  // Forced centring then shifts them by -10.
  if (across) covered.setWidth(std::ceil(area.width() / image.width()) * image.width());
  if (down) covered.setHeight(std::ceil(area.height() / image.height()) * image.height());
  if (!across || forced)
    covered.translate(imageOffset(halign, PxHAlign::HALIGN_RIGHT, area.width() - covered.width()), 0);
  if (!down || forced)
    covered.translate(0, imageOffset(valign, PxVAlign::VALIGN_BOTTOM, area.height() - covered.height()));
  return covered;
}

}  // namespace sarvik
