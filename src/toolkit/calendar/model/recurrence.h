#pragma once

#include <vector>

#include "toolkit/calendar/model/period.h"

// Rules are those of iCalendar, "FREQ=WEEKLY;BYDAY=MO,WE", and go by the local clock.
namespace sarvik::Recurrence {

bool isReadable(const QString& rule);  // also the empty one; not one that repeats by hours or less

// Those that reach into `within`, in order; a thousand at most. Without a rule there is only the first.
std::vector<Period> periods(const Period& first, const QString& rule, const Period& within);

}  // namespace sarvik::Recurrence
