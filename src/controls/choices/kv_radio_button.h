#pragma once

#include "toolkit/controls/buttons/radio_button.h"

namespace sarvik {

// The radio button of dashboards. Its group are the radio buttons of its `groupName` in the wrappers beside
// its own.
class KvRadioButton : public RadioButton {
  KV_OBJECT(KvRadioButton)

 public:
  KvRadioButton();

 protected:
  void clicked(Event& event) override;
};

}  // namespace sarvik
