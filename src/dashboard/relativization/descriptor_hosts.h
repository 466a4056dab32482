#pragma once

#include "kvml/markup/kvml_component_descriptor.h"

namespace sarvik::RelativizationHelper {

// Makes the hosts relative in content that is not built yet, as they would be if it were: it is saved as it
// is described. `holder` is an object of the same document, on which a pass is running.
void relativizeHostsInside(const KVMLComponentDescriptor& page, Object& holder);

}  // namespace sarvik::RelativizationHelper
