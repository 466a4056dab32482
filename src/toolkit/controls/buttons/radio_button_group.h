#pragma once

#include "toolkit/controls/buttons/radio_button.h"

namespace sarvik {

// The radio buttons of one name in one container, of which at most one is selected.
class RadioButtonGroup {
 public:
  RadioButtonGroup(const Component& container, const QString& name);

  RadioButton* selection() const;  // none without one
  void setSelection(RadioButton* button);
  Value selectedValue() const;  // undefined without a selection

 private:
  std::vector<Ref<RadioButton>> buttons_;
};

}  // namespace sarvik
