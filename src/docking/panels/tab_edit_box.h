#pragma once

#include "toolkit/controls/text/text_input.h"

namespace sarvik {

class ClosablePanel;

// The pop-up in which a panel's title is edited. Enter, a press elsewhere and the loss of the focus all give
// the panel the text; no key discards it.
class TabEditBox : public TextInput {
  KV_OBJECT(TabEditBox)

 public:
  void setTarget(ClosablePanel& panel);  // opens it over the panel's title bar
  void handleFocusOut();

 private:
  void handleMouseDown(Event& event);

  WeakRef<ClosablePanel> targetPanel_;
};

}  // namespace sarvik
