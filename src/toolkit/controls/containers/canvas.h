#pragma once

#include "toolkit/container.h"

namespace sarvik {

// Children stand where their x, y or constraint styles put them.
class Canvas : public Container {
  KV_OBJECT(Canvas)
};

}  // namespace sarvik
