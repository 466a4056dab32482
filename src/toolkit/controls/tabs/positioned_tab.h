#pragma once

#include "core/watch.h"
#include "toolkit/controls/buttons/button.h"

namespace sarvik {

// Stands for one page or item in a tab bar, as its `data`, and shows the item's label and icon. The style
// `position` names the side of the pages at which the tab stands.
class PositionedTab : public Button {
  KV_OBJECT(PositionedTab)

 public:
  PositionedTab();

  void setItem(const Value& item);  // each later change of its label or icon sends "tabUpdated"
  void setSelectedTextStyleName(const QString& name);  // a declaration whose text styles the selected tab has
  void setClosable(bool closable);                     // keeps room free for a close button
  QRectF closeButtonArea() const;                      // in own coordinates
  Value getStyle(Name name) const override;

 protected:
  void clicked(Event&) override {}  // the bar selects: a tap on the selected tab leaves it selected
  void turnOver() override;
  uint32_t labelColor() const override;
  Edges paddings() const override;

 private:
  Subscription label_;
  Subscription icon_;
  Ref<StyleDeclaration> selectedTextStyles_;
  bool isClosable_ = false;
};

}  // namespace sarvik
