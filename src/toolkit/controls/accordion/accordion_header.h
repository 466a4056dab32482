#pragma once

#include "toolkit/controls/skin.h"
#include "toolkit/controls/tabs/positioned_tab.h"

namespace sarvik {

// Stands over one page of an accordion, which is its `data`, and is selected while that is open.
class AccordionHeader : public PositionedTab {
  KV_OBJECT(AccordionHeader)

 public:
  void restyle(Name name) { styleChanged(name); }  // a style of the accordion has changed

 protected:
  Edges paddings() const override;
  uint32_t labelColor() const override;
};

class AccordionHeaderSkin : public Skin {
  KV_OBJECT(AccordionHeaderSkin)

 protected:
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
