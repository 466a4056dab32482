#pragma once

#include "toolkit/controls/text/text_control.h"

namespace sarvik {

class TextEvent;

// Keeps what a user makes of a control's text a decimal number, or the beginning of one, for as long as it
// lives. An insertion that would spoil it is refused; a key that spoils it otherwise is undone at its
// release. What code writes is not tested.
class NumberMask : public Object {
 public:
  explicit NumberMask(TextControl& control);
  static bool accepts(const QString& text);

 private:
  struct State {
    QString text;
    int begin, end;
  };

  void keyPressed();
  void inserting(TextEvent& event);
  void keyReleased();

  TextControl& control_;
  std::optional<State> beforeKey_;
};

}  // namespace sarvik
