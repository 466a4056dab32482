#pragma once

#include "toolkit/controls/containers/box.h"
#include "toolkit/controls/text/text.h"

namespace sarvik {

// A text that may be longer than its place in a window: a finger or the scroll bar moves it.
class ReadingArea : public VBox {
 public:
  ReadingArea();
  Text& text() const { return *text_; }

 private:
  Ref<Text> text_;
};

}  // namespace sarvik
