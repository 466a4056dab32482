#pragma once

#include <QSizeF>

#include "core/object.h"

namespace sarvik {

// Reports a width or height that is no number, infinite or below 0: once, until the size has been sound
// again. 0 is no mistake: it stands for a size that was left out.
class ViewSizeCheck {
 public:
  static bool isSound(double length);
  void check(const Object& owner, const char* what, QSizeF size);

 private:
  bool isReported_ = false;
};

}  // namespace sarvik
