/*
 * Defines the class information for the two container interfaces.
 */
#include "kvml/creation_policy.h"

#include "core/class_info.h"

namespace sarvik {

KV_INTERFACE(IKVMLCreationPolicy, "");
KV_INTERFACE(IKVMLShouldSerializeChildren, "");

}  // namespace sarvik
