#pragma once

#include "toolkit/controls/box.h"

namespace sarvik {

// A row.
class HBox : public Box {
  KV_OBJECT(HBox)
 public:
  HBox() : Box(QStringLiteral("horizontal")) {}
};

}  // namespace sarvik
