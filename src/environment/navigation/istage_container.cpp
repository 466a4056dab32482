#include "environment/navigation/istage_container.h"

#include "core/class_info.h"
#include "runtime/objects/named_class.h"

namespace sarvik {

KV_REGISTER(ISarvikStageContainer, StageContainer, "").abstract();

Ref<ISarvikStageContainer> ISarvikStageContainer::create() {
  static const NamedClass stage("SarvikStageContainer");
  return Ref<ISarvikStageContainer>(dynamic_cast<ISarvikStageContainer*>(stage.create().get()));
}

}  // namespace sarvik
