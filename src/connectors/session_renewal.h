#pragma once

#include "live/contracts/backoff.h"

namespace sarvik {

// The attempts to get a new session from a host that has forgotten the old one, after a restart for instance.
// One runs at a time, for all who wait, and they back off.
class SessionRenewal {
 public:
  using Renewed = std::function<void(bool isRenewed)>;

  // True when the caller is to begin an attempt, which end() ends. `then` is called at once during a pause.
  bool join(Renewed then);
  void end(bool isRenewed);

 private:
  std::vector<Renewed> waiting_;
  Backoff attempts_;
};

}  // namespace sarvik
