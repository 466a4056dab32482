#pragma once

#include "live/values/value.h"

namespace sarvik {

// Stands where a value will be. It has a definition and never asks anybody.
class FakeSarvikValue : public SarvikValue {
  KV_OBJECT(FakeSarvikValue)

 public:
  void setDataDefinition(const Ref<SarvikDataDefinition>& definition) override {
    storeDefinition(definition);
  }
  void poll() override {}
  QString displayName() const override { return ""; }
};

}  // namespace sarvik
