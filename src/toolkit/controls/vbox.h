#pragma once

#include "toolkit/controls/box.h"

namespace sarvik {

// A column.
class VBox : public Box {
  KV_OBJECT(VBox)
};

}  // namespace sarvik
