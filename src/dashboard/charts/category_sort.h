#pragma once

#include "core/observable_list.h"

namespace sarvik {

// Gives each chart category the `value` of the live value with the same `absoluteNodeOrd` and puts the
// categories in that order, those without a number last. A list that is in order already is left alone.
void sortCategories(ObservableList& categories, const std::vector<Value>& liveValues, bool descending);

}  // namespace sarvik
