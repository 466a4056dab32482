#pragma once

#include "core/clock.h"

namespace sarvik {

class Node;

// Artwork that changes step by step, 30 times a second: rings, clips. It rests while its node is not to be
// seen.
class Steps {
 public:
  Steps(Node& node, std::function<void()> step) : node_(node), step_(std::move(step)) {}

  void start();
  void stop();
  bool isRunning() const { return isRunning_; }

 private:
  void tick();

  Node& node_;
  std::function<void()> step_;
  PendingCall next_;
  bool isRunning_ = false;
};

}  // namespace sarvik
