#pragma once

#include "toolkit/controls/text/label.h"

namespace sarvik {

// Text in several lines, broken where its width ends.
class Text : public Label {
  KV_OBJECT(Text)

 public:
  Text();

 protected:
  void contentChanged() override;
  QSizeF measureText() override;
  void updateDisplay(QSizeF size) override;

 private:
  double givenWidth_ = unset;  // by the parent, when the height follows from it
};

}  // namespace sarvik
