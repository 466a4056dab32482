#pragma once

#include "toolkit/component.h"
#include "toolkit/effects/steps.h"

namespace sarvik {

// A small open ring that turns, in its style "color".
class LoadingIcon : public Component {
  KV_OBJECT(LoadingIcon)

 public:
  LoadingIcon();

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;

 private:
  Ref<Shape> ring_ = make<Shape>();
  Steps steps_;
};

}  // namespace sarvik
