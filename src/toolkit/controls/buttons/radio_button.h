#pragma once

#include "toolkit/controls/buttons/button.h"

namespace sarvik {

// One of several choices: selecting it takes the selection off the others of its group.
class RadioButton : public Button {
  KV_OBJECT(RadioButton)
  KV_MEMBER(QString, groupName, setGroupName, "")
  KV_MEMBER(Value, value, setValue)

 public:
  RadioButton() { setToggle(true); }

 protected:
  void clicked(Event& event) override;
  void turnOver() override;
};

}  // namespace sarvik
