#pragma once

#include <functional>

#include "live/values/value.h"
#include "toolkit/container.h"

// Keeps the names under which widgets show their values in step with where the values come from. Values that
// a query manages are never touched.
namespace sarvik::RelativizationHelper {

using ValueTest = std::function<bool(const SarvikValue& value)>;

// The values lose the names that they were given, and show those of their new place.
void resetDisplayNames(Container* container, const QString& ord);  // values under that ord
void resetDisplayNames(Container* container, const ValueTest& test);
void resetDisplayNamesOnFindReplace(Container* container, const std::vector<Ref<Object>>& changedDefinitions);
void relativizeOnLoad(Container* container);  // values with a relative ord

// The widgets show the names that the values have now.
void updateDisplayNames(Container* container, const ValueTest& test);
void updateDisplayNamesOnLoad(Container* container);  // of values with a relative ord

}  // namespace sarvik::RelativizationHelper
