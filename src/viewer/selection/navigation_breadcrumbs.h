#pragma once

#include "core/xml.h"
#include "toolkit/controls/scrolling/scroll_strip.h"

namespace sarvik {

// The folders from the top down to the current one, a cell each. A tap on a cell goes back to its folder.
// "currentItemChanged" and "currentItemChange" follow each change, with the next commit.
class NavigationBreadcrumbs : public ScrollStrip {
  KV_OBJECT(NavigationBreadcrumbs)

 public:
  NavigationBreadcrumbs();

  Xml* currentItem() const { return currentItem_; }
  void setItem(Xml& node);  // a dashboard is passed over
  void clear();

 protected:
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;

 private:
  void makeCells();
  void focusEntered(Event& event);

  std::vector<Ref<Xml>> trail_;
  Ref<Xml> currentItem_;
  double overhang_ = 0;  // of the last cell, which is brought into view when this changes
  bool currentItemChanged_ = false;
};

}  // namespace sarvik
