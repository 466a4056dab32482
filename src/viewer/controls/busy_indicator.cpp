/*
 * Places the loading animation at the middle, (20, 20), of a 40 by 40 box and starts or stops it
 * on demand.
 */
#include "viewer/controls/busy_indicator.h"

#include "viewer/looks/loading_animations.h"

namespace sarvik {

BusyIndicator::BusyIndicator() : animation_(addChrome(make<OrvaltLoadingAnimation>())) {
  constexpr double side = 40;
  setWidth(side);
  setHeight(side);
  animation_->setX(side / 2);
  animation_->setY(side / 2);
}

void BusyIndicator::setRunning(bool running) {
  if (running)
    animation_->start();
  else
    animation_->stop();
}

}  // namespace sarvik
