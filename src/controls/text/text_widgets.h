#pragma once

#include "toolkit/component.h"

// What the text input and the text area of dashboards have in common.
namespace sarvik {

// How far the style verticalAlign moves the text down when the control has this much height to spare.
inline double verticalShift(const Component& control, double freeHeight) {
  const QString align = control.text("verticalAlign"_n);
  if (!(freeHeight > 0)) return 0;
  return align == u"bottom" ? freeHeight : align == u"middle" ? std::floor(freeHeight / 2) : 0;
}

}  // namespace sarvik
