#pragma once

#include <QRgb>

namespace sarvik {

// Whether the colour needs a dark one beside it to be read.
inline bool isLight(uint32_t color) {
  constexpr int middle = 150;
  return qGray(color) > middle;
}

}  // namespace sarvik
