#pragma once

#include "core/object.h"

namespace sarvik {

// What a gauge writes beside its needle: its number as the live value behind it is formatted, with unit; the
// text as it is when there is none, and "" when that is no number.
QString formatGaugeLabel(Object& gauge, const QString& text);

}  // namespace sarvik
