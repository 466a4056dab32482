#pragma once

#include "toolkit/transitions/page_motions.h"

namespace sarvik {

// Where an upright page stands, seen from above, in widths of a page. All 0: it fills the view.
struct PageStand {
  double x;      // of its middle, to the right
  double depth;  // of its middle, away from the eye
  double angle;  // in radians; a positive one takes its right edge away
};

// In perspective, and darker the more it is turned. From behind it is not seen.
void paintTurnedPage(const PageScene& scene, const QImage& page, const PageStand& stand);

}  // namespace sarvik
