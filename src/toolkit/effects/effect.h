#pragma once

#include "core/object.h"

namespace sarvik {

class Component;

// What a component shows when something happens to it. Its styles name the effect by the trigger:
// "showEffect" plays after it was shown, "hideEffect" after it was hidden. An effect that needs the hidden
// component on the screen shows it silently for as long as it plays.
class Effect : public Object {
  KV_OBJECT(Effect)

 public:
  virtual void play(Component& target, Name trigger) = 0;
};

}  // namespace sarvik
