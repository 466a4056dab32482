#pragma once

#include "toolkit/controls/containers/box.h"
#include "toolkit/controls/text/label.h"

namespace sarvik {

class TitlePanel;

// The bar that fades in over a panel's header, with the tool buttons at its end. Over a frameless panel it
// has a ground of its own and shows the title as its caption.
class TitleHBox : public HBox {
  KV_OBJECT(TitleHBox)

 public:
  TitleHBox();
  TitlePanel* panel() const;
  Label& caption() const { return *caption_; }

 protected:
  void updateDisplay(QSizeF size) override;

 private:
  Ref<Label> caption_;
};

}  // namespace sarvik
