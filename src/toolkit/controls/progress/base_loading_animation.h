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
  virtual void updateProgress(double /*fraction*/) {}  // 0 to 1, for those that show it
};

}  // namespace sarvik
