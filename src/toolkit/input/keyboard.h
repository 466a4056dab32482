#pragma once

#include "toolkit/input/input_events.h"

namespace sarvik {

class Component;
class Stage;

// Keys go to the component with the focus, else to the topmost modal pop-up, then up to the stage. Enter and
// Tab reach it before they press the default button and move the focus.
class Keyboard {
 public:
  explicit Keyboard(Stage& stage) : stage_(stage) {}

  bool handle(const KeyInput& input);  // whether somebody used it
  // Who has the focus. One that is hidden, off the display, disabled or under a modal pop-up loses it here.
  Component* reachableFocus();

  // By tabIndex, then in the order of the tree; round at the ends. It does not leave a pop-up.
  void moveFocus(bool backwards = false);

  // What Enter clicks when the focused component has no use for it.
  Component* defaultButton() const { return defaultButton_; }
  void setDefaultButton(Component* button) { defaultButton_ = button; }

 private:
  Stage& stage_;
  WeakRef<Component> defaultButton_;
};

}  // namespace sarvik
