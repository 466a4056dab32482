#pragma once

#include <QStringView>

namespace sarvik {

// Natural order, in which "item9" comes before "item10": -1, 0 or 1. White space is passed over and decides
// only between texts that are equal without it.
int natCaseCompare(QStringView a, QStringView b, bool ignoreCase = true);
inline int natCompare(QStringView a, QStringView b) {
  return natCaseCompare(a, b, false);
}

}  // namespace sarvik
