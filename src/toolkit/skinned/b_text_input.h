#pragma once

#include "toolkit/controls/text/text_input.h"

namespace sarvik {

// The text input of dialogs and login panels; a red border marks what is wrong with it.
class BTextInput : public TextInput {
  KV_OBJECT(BTextInput)
  KV_MEMBER_THEN(bool, drawBorder, setDrawBorder, borderSwitched, false)

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
  void updateColors() override;

 private:
  void borderSwitched();

  QString savedBorderStyle_;
  double savedFocusThickness_ = 0;
};

}  // namespace sarvik
