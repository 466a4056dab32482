#pragma once

#include "host/test_host.h"
#include "rig/rig.h"

namespace sarvik {

// The same, logged in to the sample building as its operator.
class BuildingRig : public Rig {
 public:
  explicit BuildingRig(QSize size = {1280, 800}, double density = 1) : Rig(size, density) {
    logIn(host.address(), "operator", "harbour");
  }

  host::TestHost host;
};

}  // namespace sarvik
