#pragma once

#include "toolkit/controls/text/text_area.h"

namespace sarvik {

class KeyboardEvent;

// The text area of dialogs. Its markup is the small one of help and change logs.
class BTextArea : public TextArea {
  KV_OBJECT(BTextArea)
  KV_MEMBER_THEN(bool, drawBorder, setDrawBorder, invalidateDisplay, false)  // a red one
  KV_MEMBER(bool, useTab, setUseTab, false)                                  // Tab types a tab

 public:
  BTextArea();

 protected:
  void updateDisplay(QSizeF size) override;
  void updateColors() override;

 private:
  void keyPressed(KeyboardEvent& event);
};

}  // namespace sarvik
