#pragma once

#include <QPainterPath>

namespace sarvik {

// Reads SVG path data: M L H V C S Q T A Z, absolute and relative. An arc takes one group of numbers only.
// What cannot be read is passed over, and so are numbers that make no whole group.
QPainterPath parsePathData(QStringView data);

}  // namespace sarvik
