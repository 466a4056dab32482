#pragma once

#include "live/contracts/api.h"
#include "live/definitions/data_definition.h"

namespace sarvik {

// Marks the connector of an energy manager, whose points have no units of their own; found by dynamic_cast.
class IEnergyManagerApi {
 public:
  virtual ~IEnergyManagerApi() = default;
};

inline bool isOnEnergyManager(const SarvikDataDefinition& definition) {
  return dynamic_cast<IEnergyManagerApi*>(SarvikAPI::getInstance(definition.actualHost()).get());
}

}  // namespace sarvik
