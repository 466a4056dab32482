#pragma once

#include "docking/geometry/base_hint.h"

namespace sarvik {

// Shows the one frame over what a drag is about to drop onto. It hides when the pointer leaves that, and goes
// when the pointer is released.
class HintManager : public Object {
 public:
  static HintManager& instance();

  // Over the target, or on an area of the stage; without a target the frame hides.
  void setHintposition(Node* target, std::optional<QRectF> area = {});
  void removeHintIfOutside();
  BaseHint* hint() const { return hint_; }  // none between drags

 private:
  BaseHint& bindHint();
  void removeHint();

  Ref<BaseHint> hint_;
};

}  // namespace sarvik
