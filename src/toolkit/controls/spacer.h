#pragma once

#include "toolkit/component.h"

namespace sarvik {

// Takes room and shows nothing.
class Spacer : public Component {
  KV_OBJECT(Spacer)
};

}  // namespace sarvik
