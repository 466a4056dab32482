#pragma once

#include "toolkit/component.h"
#include "toolkit/input/input_events.h"

namespace sarvik {

// Tells when a press on a component has become a drag: the pointer has gone farther than the threshold, or
// has left the component. Presses on buttons that are not selected, and into text, never do.
class DragStarter : public Object {
 public:
  explicit DragStarter(Component& watched, double threshold = 5)
      : watched_(&watched), threshold_(threshold) {}

  void startListen(std::function<void(PointerEvent& press)> started);
  void stopListen();

 private:
  void pressed(PointerEvent& event);
  void moved(PointerEvent& event);
  void left(PointerEvent& event);
  void disarm() { press_ = nullptr; }
  void start();
  std::vector<std::pair<Name, Listener>> listeners();

  WeakRef<Component> watched_;
  double threshold_;
  std::function<void(PointerEvent&)> started_;
  Ref<PointerEvent> press_;  // while it is armed
};

}  // namespace sarvik
