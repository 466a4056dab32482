#pragma once

#include "core/frames.h"

namespace sarvik {

// For objects that are no components: any number of requests lead to one commit, in the next frame.
class InvalidatableBase : public Object {
 public:
  void invalidateProperties() {
    if (std::exchange(isCommitPending_, true)) return;
    callLater(this, [this] {
      isCommitPending_ = false;
      commitProperties();
    });
  }

 protected:
  virtual void commitProperties() {}

 private:
  bool isCommitPending_ = false;
};

}  // namespace sarvik
