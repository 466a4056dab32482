#pragma once

#include "core/value.h"

namespace sarvik {

// Reads the text that a date turns into, "Sun Mar 4 10:00:00 GMT-0500 2012", and its relatives: 3/4/2012,
// 2012/3/4, Mar/4/2012, March 4 2012, each with or without h:mm:ss and a zone; local without one. Never a
// date with hyphens. Not-a-number for anything else.
Date parseDate(const QString& text);

}  // namespace sarvik
