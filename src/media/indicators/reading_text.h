#pragma once

#include "toolkit/clips/clip_text.h"

namespace sarvik {

// A number and its unit. It holds all digits, and paints no more of the fraction than a dial has room for:
// the unit must not be what is cut off.
class ReadingText : public ClipText {
 public:
  using ClipText::ClipText;

 protected:
  QString paintedText() const override;
};

}  // namespace sarvik
