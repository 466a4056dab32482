#pragma once

#include <QRectF>

#include "px/px_enumerations.h"

namespace sarvik {

// How the picture of a brush lies in an area. It is never scaled.
struct ImageLayout {
  // What its copies cover together, the first at the top left; it may reach beyond the area.
  QRectF cover(QSizeF image, const QRectF& area) const;

  QString tile = PxTileMode::TILE_FALSE;
  QString halign = PxHAlign::HALIGN_CENTER;
  QString valign = PxVAlign::VALIGN_CENTER;
  bool forceCenterAlign = false;  // align also what is tiled both ways
};

}  // namespace sarvik
