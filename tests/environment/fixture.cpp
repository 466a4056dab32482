/*
 * Registers the test stage container with its base class.
 */
#include "environment/fixture.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(SarvikStageContainer, ISarvikStageContainer, "");

}  // namespace sarvik
