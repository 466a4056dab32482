#pragma once

#include <functional>
#include <vector>

#include "toolkit/component.h"

namespace sarvik {

// The marked components, and the order in which their work is done. A frame runs up to three rounds; what is
// marked inside a pass is honoured in a later round, never inside the running one. An error in one component
// is reported and the others go on.
class Passes {
 public:
  static Passes& instance();

  void run();
  void validate(Component& component);               // it and everything below, until nothing there is marked
  void afterNextLayout(std::function<void()> call);  // once nothing is marked any more
  bool isIdle() const;

 private:
  friend class Component;
  void enter(Component* component, Component::Mark mark);
  void leave(Component* component);

  struct Queue;
  std::vector<std::function<void()>> afterwards_;
};

}  // namespace sarvik
