#pragma once

#include "toolkit/controls/text/text_control.h"

namespace sarvik {

// One line to type into.
class TextInput : public TextControl {
  KV_OBJECT(TextInput)

 public:
  bool displayAsPassword() const { return textField().displayAsPassword(); }
  void setDisplayAsPassword(bool masked);

 protected:
  void measure() override;
};

}  // namespace sarvik
