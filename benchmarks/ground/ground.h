#pragma once

#include "toolkit/container.h"
#include "toolkit/stage.h"

namespace sarvik {

void measureComponents();
void measureLooks();
void measurePage();  // of value boxes and dials: made, laid out, painted, and changed
void measureText();

// Where they put what they measure.
inline Container& layer() {
  return static_cast<Container&>(Stage::instance().layer(Stage::Layer::Application));
}

}  // namespace sarvik
