/*
 * Judges lengths and reports a bad size when it turns bad, not on each check.
 */
#include "px/panes/view_size_check.h"

#include <cmath>

#include "core/error.h"

namespace sarvik {

bool ViewSizeCheck::isSound(double length) {
  return std::isfinite(length) && length >= 0;
}

void ViewSizeCheck::check(const Object& owner, const char* what, QSizeF size) {
  const auto isUseless = [](double length) { return !isSound(length) || length == 0; };
  // If both are bad, the message names the width.
  const bool isWidthBad = isWidthGiven && isUseless(size.width());
  const bool isBad = isWidthBad || (isHeightGiven && isUseless(size.height()));
  // Stores the new state and tests the earlier one: bad, bad, sound, bad reports the first and the
  // last.
  if (std::exchange(isReported_, isBad) || !isBad) return;
  reportError(&owner, QStringLiteral("The %1 %2 cannot be %3")
                          .arg(what, isWidthBad ? "width" : "height",
                               Value(isWidthBad ? size.width() : size.height()).toText()));
}

}  // namespace sarvik
