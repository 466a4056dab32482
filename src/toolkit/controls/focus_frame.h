#pragma once

#include "toolkit/component.h"

namespace sarvik {

// The ring around the component that has the keys: decoration of its parent, so that it lies over the
// neighbours. It follows the component until it is hidden.
class FocusFrame : public Shape {
 public:
  static void show(Component& component);
  static void hide(Component& component);
  static FocusFrame* find(const Component& parent);  // none while no child has the focus

 private:
  void follow(Component& component);
  void update();
  void removed(Event& event);

  WeakRef<Component> component_;
};

}  // namespace sarvik
