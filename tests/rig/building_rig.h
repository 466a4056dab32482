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

  // What the point of a card reads; the samples include their cards.
  Value readCard(const QString& id, const QString& member = "formatedValue") const {
    return read(id + ".modelContainer.reading." + member);
  }

  host::TestHost host;
};

}  // namespace sarvik
