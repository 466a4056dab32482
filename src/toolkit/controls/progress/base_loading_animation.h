#pragma once

#include "toolkit/node.h"

namespace sarvik {

// What settings name as busy indicator derives from this, which shows nothing itself. Its position is its
// centre.
class BaseLoadingAnimation : public Shape {
  KV_OBJECT(BaseLoadingAnimation)

 public:
  virtual void start() {}
  virtual void stop() {}
  virtual bool active() const { return false; }
};

}  // namespace sarvik
