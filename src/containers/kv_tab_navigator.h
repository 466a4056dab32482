#pragma once

#include "containers/stack_machinery.h"
#include "toolkit/controls/tabs/positioned_tab_navigator.h"

namespace sarvik {

enum class TabPlacement { Top, Bottom, Left, Right };
KV_ENUM(TabPlacement, "top", "bottom", "left", "right");

// The pages of a dashboard behind tabs, which are written in the navigator's own text styles.
class KvTabNavigator : public WithStackMachinery<PositionedTabNavigator> {
  KV_OBJECT(KvTabNavigator)

 public:
  KvTabNavigator();
  ~KvTabNavigator() override;

  TabPlacement tabPlacement() const { return tabPlacement_; }
  void setTabPlacement(TabPlacement placement);  // each write replaces the style tabPosition

 protected:
  void commitProperties() override;
  void commitStack() override;
  void styleChanged(Name name) override;
  bool passesStylesOn() const override { return true; }
  bool isInCycle(const Node& page) const override;

 private:
  void restyleTabs();

  TabPlacement tabPlacement_ = TabPlacement::Top;
  bool tabPlacementChanged_ = false;
  bool textStylesChanged_ = false;
};

}  // namespace sarvik
