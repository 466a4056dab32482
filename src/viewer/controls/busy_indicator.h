#pragma once

#include "toolkit/component.h"

namespace sarvik {

class BaseLoadingAnimation;

// Gives the product's busy animation a place in a layout. It rests until it is told to run.
class BusyIndicator : public Component {
 public:
  BusyIndicator();

  void setRunning(bool running);

 private:
  Ref<BaseLoadingAnimation> animation_;
};

}  // namespace sarvik
