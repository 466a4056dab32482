#pragma once

#include "docking/contracts/panel_property.h"
#include "toolkit/controls/tabs/positioned_tab_navigator.h"

namespace sarvik {

// Tabs that can be closed and relabelled, shown only when there is something to choose between. It sends a
// ChildChangeEvent whenever the title of its panel may be another one.
class ClosableTabNavigator : public PositionedTabNavigator {
  KV_OBJECT(ClosableTabNavigator)
  KV_MEMBER_THEN(bool, alwaysShowTab, setAlwaysShowTab, updateTarBar, false)

 public:
  ClosableTabNavigator();

  // It leaves its parent when its last child goes. Inside a closable panel, the panel's flag counts.
  bool autoRemove() const;
  void setAutoRemove(bool remove) { assign(autoRemove_, remove, "autoRemove"_n); }
  const Ref<PanelProperty>& property() const { return property_; }
  virtual void setProperty(const Ref<PanelProperty>& property);  // keeps that very record
  // Reading gives the option; writing acts on the tabs and leaves the option.
  bool labelEditEnabled() const { return property_->options.allowEditLabel; }
  void setLabelEditEnabled(bool enabled) { tabBar().setLabelEditEnabled(enabled); }
  bool closeEnabled() const { return property_->options.showClose; }
  void setCloseEnabled(bool enabled);

  bool tabVisible() const { return tabBar().visible(); }
  bool childrenInLayout() const { return childrenInLayout_; }  // without any, its panel hides
  void setChildrenInLayout(bool any);
  void dispatchChildChangeEvent();

  void setSelectedIndex(int index) override;
  Node* addChildAt(Node* child, int index) override;
  Ref<Node> removeChild(Node* child) override;

 protected:
  void createChildren() override;
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;
  void organizeTabs() override;

 private:
  void childLayoutChanged(Event& event);
  void countChildrenInLayout();
  void updateTarBar();
  void fixChildVisible(Component& child);
  void selectChildInLayout();

  Ref<PanelProperty> property_;
  bool autoRemove_ = true;
  bool childrenInLayout_ = true;
};

}  // namespace sarvik
