#pragma once

#include "toolkit/controls/containers/box.h"

namespace sarvik {

// The row of buttons at the foot of a panel.
class ControlBar : public HBox {
  KV_OBJECT(ControlBar)
};

}  // namespace sarvik
