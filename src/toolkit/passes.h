#pragma once

#include <functional>
#include <vector>

#include "core/time_slice.h"
#include "toolkit/component.h"

namespace sarvik {

// The marked components on the display, and the order in which their work is done. A frame runs up to three
// rounds of the three passes; what is marked inside a pass is honoured in a later round, never inside the
// running one. Sizes alone travel within a pass: up from a measured child, down from a layout. An error in
// one component is reported and the others go on.
class Passes {
 public:
  static Passes& instance();

  void run();
  void validate(Component& component);               // it and everything below, until nothing there is marked
  void afterNextLayout(std::function<void()> call);  // once nothing is marked any more
  bool isIdle() const;

  // For a large tree that comes into being over several frames. While it is held, no pass touches it. After
  // its release its first passes are spread over frames, and "creationComplete" follows the last of them.
  void hold(Component& root);
  void release(Component& root);
  bool isHeld(const Node& node) const;
  bool isSpreading() const { return !spread_.empty(); }

 private:
  friend class Component;
  using Mark = Component::Mark;

  // Components by depth. One that leaves the display gives up its place at once.
  struct Queue {
    std::vector<std::vector<Component*>> levels;
    size_t count = 0;
  };

  struct Spread {
    WeakRef<Component> root;
    bool isHeld = true;
    bool hasWorkLeft = false;  // in this frame
  };

  Passes();
  Spread* spreadOf(const Component& component);
  bool putOff(Component& component, Mark mark);
  void enter(Component* component, Mark mark);
  // The mark follows from a size, so the running pass takes it along.
  void travel(Component* component, Mark mark);
  void put(Queue& queue, Component* component, Mark mark);
  void leave(Component* component);
  void runPass(Mark mark);
  void work(Component& component, Mark mark);
  void tell();

  Queue queues_[3];
  Queue running_;
  std::vector<Spread> spread_;
  std::optional<TimeSlice> slice_;  // for them in this frame; none when it is over
  int runningMark_ = -1;
  size_t runningDepth_ = 0;
  std::vector<Ref<Component>> created_;  // their first passes are done
  std::vector<Ref<Component>> updated_;  // somebody waits for their "updateComplete"
  std::vector<std::function<void()>> afterwards_;
};

}  // namespace sarvik
