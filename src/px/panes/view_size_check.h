#pragma once

#include <QSizeF>

#include "core/object.h"

namespace sarvik {

// Reports a width or height that was given and is not a number above 0: once, until the size has been sound
// again.
class ViewSizeCheck {
 public:
  static bool isSound(double length);  // can be laid out with, as 0 can
  void check(const Object& owner, const char* what, QSizeF size);

  bool isWidthGiven = false, isHeightGiven = false;  // not left out, and not worked out by the owner

 private:
  bool isReported_ = false;
};

}  // namespace sarvik
