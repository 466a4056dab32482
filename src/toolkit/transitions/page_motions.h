#pragma once

#include <QImage>

#include "core/declarations.h"

class QPainter;

namespace sarvik {

enum class PageMotion {
  CoverFlow,
  Cube,
  Fade,
  FadeZoom,
  Flip,
  Grid,
  GridZoom,
  List,
  Pixelate,
  Slide,
  Squash
};
KV_ENUM(PageMotion, "CoverFlowVistamesh3D", "CubeVistamesh3D", "Fade", "FadeZoom", "FlipVistamesh3D", "Grid",
        "GridZoom", "List", "Pixelate", "Slide", "Squash");

// One moment of a change of page. The painter counts in pixels of the snapshots and is cut to their size.
struct PageScene {
  struct Order {
    int from, to, count;
  };

  QPainter& painter;
  QSize size;
  const QImage& leaving;  // premultiplied 32-bit
  const QImage& coming;
  double way;  // 0 to 1, and beyond where the easing overshoots
  Order order;
  int numColumns;
  const QString& direction;
};

void paintMotion(PageMotion motion, const PageScene& scene);

}  // namespace sarvik
