#pragma once

#include "toolkit/controls/containers/view_stack.h"
#include "toolkit/controls/tabs/positioned_tab_bar.h"

namespace sarvik {

// A view stack whose pages are chosen by tabs. The style tabPosition names one of twelve places for them:
// "topLeft", "topCenter", "topRight", "bottomLeft", ..., "leftTop", "leftMiddle", "leftBottom", "rightTop",
// ...
//
// A page out of layout has no tab, and the selection leaves it.
class PositionedTabNavigator : public ViewStack {
  KV_OBJECT(PositionedTabNavigator)

 public:
  PositionedTabNavigator();

  PositionedTabBar& tabBar() const { return *tabBar_; }
  PositionedTab* getTabAt(int index) const { return tabBar_->getTabAt(index); }
  void updatedIncludeInLayout();  // a page may have left or joined the layout

  Node* addChildAt(Node* child, int index) override;
  Ref<Node> removeChild(Node* child) override;
  double baselinePosition() const override;
  void drawFocus(bool shown) override;
  QRectF focusRect() const override;

 protected:
  // What the bar needs; across its side less the frame's line, over which it lies so that the selected tab is
  // open towards its page. 0 while the bar is hidden.
  double tabBarWidth() const;
  double tabBarHeight() const;
  virtual std::vector<Name> tabBarStyles() const;  // that the bar takes over besides the inheriting ones
  virtual void organizeTabs();                     // shows the tabs of the pages in layout

  void createChildren() override;
  void commitProperties() override;
  void styleChanged(Name name) override;
  Layout::Measure measureAround(const Layout::Measure& page) const override;
  QRectF contentRect() const override;
  void layoutChrome(QSizeF size) override;
  void updateDisplay(QSizeF size) override;

 private:
  QRectF besideTabs(const QRectF& area) const;
  void placeTabBar(QSizeF size);
  void keyPressed(KeyboardEvent& event);

  Ref<PositionedTabBar> tabBar_;
  bool tabsAreStale_ = false;
};

}  // namespace sarvik
