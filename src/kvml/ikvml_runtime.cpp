/*
 * Registers the runtime and collector base classes and the stage container interface.
 */
#include "kvml/ikvml_runtime.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(IKVMLRuntime, Object, "");
KV_REGISTER(IKVMLGarbageCollector, Object, "");
KV_INTERFACE(IKVMLStageContainer, "");

}  // namespace sarvik
