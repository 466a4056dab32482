#pragma once

#include "toolkit/controls/buttons/button.h"

namespace sarvik {

// A choice of its own, turned over by each click.
class CheckBox : public Button {
  KV_OBJECT(CheckBox)

 public:
  CheckBox() { setToggle(true); }
};

}  // namespace sarvik
