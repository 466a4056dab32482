#pragma once

#include "core/object.h"

namespace sarvik {

class SarvikValue;

// The live value that a widget's `value` is bound to, itself or through a value map; null for none.
SarvikValue* liveValueOf(const Object& widget);
// Whether that has no reading yet.
bool awaitsLiveValue(const Object& widget);
// What it says of the point can change while the number stays. The same listener again counts once.
void hearLiveValueOf(const Object& widget, const Listener& listener);

}  // namespace sarvik
