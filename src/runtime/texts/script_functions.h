#pragma once

#include "core/function.h"

namespace sarvik {

// The functions that scripts call by name wherever they run, as values to import: "string2Date", "formatDate"
// and "toNumber". None for another name.
Ref<Function> scriptFunction(Name name);

}  // namespace sarvik
