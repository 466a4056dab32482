#pragma once

#include "kvml/ikvml_runtime.h"

namespace sarvik {

// Whether the object can be reached from the runtime's stage: through ids, children, items and the values of
// members. It reads every member that it meets, so it is slow; included documents are left out.
bool documentReaches(IKVMLRuntime& runtime, const Object& sought);
// All that can be reached so.
std::vector<Ref<Object>> objectsOfDocument(IKVMLRuntime& runtime);

}  // namespace sarvik
