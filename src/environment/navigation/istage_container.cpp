#include "environment/navigation/istage_container.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(ISarvikStageContainer, StageContainer, "")
    .abstract()
    .member("pendingProperties")
    .transient()
    .member("protectStage")
    .transient();

}  // namespace sarvik
