#pragma once

#include "dashboard/contracts/istacked_container.h"
#include "px/panes/nesting/px_nesting_pane.h"
#include "toolkit/controls/tabs/positioned_tab_navigator.h"

namespace sarvik {

// Its widgets are pages under tabs that bear their captions. It is the owner of each.
class PxTabbedPane : public PxNestingPane, public IStackedContainer {
  KV_OBJECT(PxTabbedPane)
  KV_MEMBER(bool, showSingleTab, setShowSingleTab, true)  // only kept
  KV_MEMBER_THEN(bool, paintFullBorder, setPaintFullBorder, frameChanged, false)

 public:
  PxTabbedPane();
  void registerSetters() override;

  // Written as a side, "bottom", it reads as the place of the tabs, "bottomLeft".
  const QString& tabPlacement() const { return tabPlacement_; }
  void setTabPlacement(const QString& side);

  Container* selectedChild() const override { return dynamic_cast<Container*>(navigator_->selectedChild()); }
  void setSelectedChild(Container* page) override { navigator_->setSelectedChild(page); }
  int selectedIndex() const override { return selectedIndex_; }
  void setSelectedIndex(int index) override;  // the next commit undoes one that has no page

 protected:
  void nest(Component& widget) override;
  void commitProperties() override;

 private:
  void frameChanged();
  void takeSelection();

  Ref<PositionedTabNavigator> navigator_ = addContent(make<PositionedTabNavigator>());
  QString tabPlacement_ = PxAlign::ALIGN_TOP;
  int selectedIndex_ = 0;
  bool selectionChanged_ = false;
};

}  // namespace sarvik
