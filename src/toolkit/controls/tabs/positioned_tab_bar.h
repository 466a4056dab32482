#pragma once

#include "core/observable_list.h"
#include "toolkit/controls/scrolling/scroll_strip.h"
#include "toolkit/controls/tabs/tab_close_button.h"

namespace sarvik {

class KeyboardEvent;
class PointerEvent;
class ViewStack;

// One tab for each page of a view stack, or for each item of a list, and one of them selected. A new page has
// its tab after the next commit pass. The style `position` names the side of the pages at which the bar
// stands.
//
// "itemClick" follows a tap on a tab. "tabClose" comes before a tab's page is removed and can be prevented,
// "tabUpdated" after its label or icon changed; both are sent by the view stack when there is one.
class PositionedTabBar : public ScrollStrip {
  KV_OBJECT(PositionedTabBar)

 public:
  PositionedTabBar();

  Value dataProvider() const;
  void setDataProvider(const Value& pages);  // a view stack, or what toObservableList takes
  Value data() const;                        // the view stack; none for a list
  int selectedIndex() const;
  void setSelectedIndex(int index);
  PositionedTab* getTabAt(int index) const;
  Node* addChildAt(Node* child, int index) override;  // throws for what is no tab
  void updateTabs();                                  // now, not in the next commit pass

  // --- what users may do besides selecting ---
  const QString& closePolicy() const { return closePolicy_; }  // "on pointer over" or "never" a close button
  void setClosePolicy(const QString& policy);
  bool labelEditEnabled() const { return labelEditEnabled_; }  // in place, by a double click
  void setLabelEditEnabled(bool enabled);
  bool tabListEnabled() const { return tabListEnabled_; }  // a button that lists all tabs
  void setTabListEnabled(bool enabled);

  void keyPressed(KeyboardEvent& event);
  void drawFocus(bool shown) override;
  QRectF focusRect() const override;  // the selected tab's
  void styleChanged(Name name) override;

 protected:
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;

 private:
  std::vector<Value> items() const;
  void pagesChanged();
  void stackChanged(PropertyChangeEvent& event);
  void selectionChanged();
  void makeTabs();
  Ref<PositionedTab> makeTab(const Value& item);
  void styleTabs();
  void tabTapped(Event& event);
  void tabDoubleTapped(Event& event);
  void pointerOverTab(PointerEvent& event);
  void tabUpdated(Event& event);
  void closeTab();
  bool tell(Name type, const PositionedTab& tab, bool cancelable = false);

  WeakRef<ViewStack> stack_;
  Ref<ObservableList> list_;
  int selectedIndex_ = 0;  // in the list
  QString closePolicy_;
  Ref<TabCloseButton> closeButton_;  // none while tabs cannot be closed
  bool labelEditEnabled_ = false;
  bool tabListEnabled_ = false;
  bool tabsAreStale_ = false;
  bool stylesAreStale_ = true;
  bool selectionIsNew_ = false;
  bool showsFocus_ = false;
};

}  // namespace sarvik
