#pragma once

#include "toolkit/skinned/b_text_input.h"

namespace sarvik {

// The editor of a name in a row: light on black, so that it cannot be taken for the row.
class BGTextInput : public BTextInput {
  KV_OBJECT(BGTextInput)

 public:
  BGTextInput();

 protected:
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
