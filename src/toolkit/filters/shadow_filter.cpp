/*
 * Brings what a subclass reports within the limits before it is measured or painted. Quality needs
 * none here, since the blur clamps its passes.
 */
#include "toolkit/filters/shadow_filter.h"

#include "toolkit/filters/filter_limits.h"

namespace sarvik {

Shadow ShadowFilter::shadow() const {
  Shadow made = asSet();
  made.alpha = FilterLimits::alpha(made.alpha);
  made.blurX = FilterLimits::blur(made.blurX);
  made.blurY = FilterLimits::blur(made.blurY);
  made.strength = FilterLimits::strength(made.strength);
  return made;
}

}  // namespace sarvik
