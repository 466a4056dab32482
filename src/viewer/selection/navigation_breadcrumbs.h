#pragma once

#include "core/xml.h"
#include "toolkit/controls/containers/box.h"

namespace sarvik {

// The folders from the top down to the current one, a cell each. A tap on a cell goes back to its folder.
// "currentItemChanged" and "currentItemChange" follow each change, with the next commit.
class NavigationBreadcrumbs : public HBox {
  KV_OBJECT(NavigationBreadcrumbs)

 public:
  NavigationBreadcrumbs();

  Xml* currentItem() const { return currentItem_; }
  void setItem(Xml& node);  // a dashboard is passed over
  void clear();

 protected:
  void commitProperties() override;

 private:
  void makeCells();
  void showEnd() { setHorizontalScrollPosition(maxHorizontalScrollPosition()); }

  std::vector<Ref<Xml>> trail_;
  Ref<Xml> currentItem_;
  bool currentItemChanged_ = false;
};

}  // namespace sarvik
