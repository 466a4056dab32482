#pragma once

#include "docking/contracts/idockable_tab_child.h"
#include "toolkit/controls/containers/box.h"

namespace sarvik {

// The plain tab children: always closable, without a menu, and cloned as an empty box.

class ClosableVBox : public VBox, public IDockableTabChild {
  KV_OBJECT(ClosableVBox)

 public:
  Ref<Container> clone() override { return make<ClosableVBox>(); }
  bool closeTabEnabled() const override { return true; }
  bool closeTab() override { return true; }
  Ref<Menu> getMenu() override { return nullptr; }
};

class ClosableHBox : public HBox, public IDockableTabChild {
  KV_OBJECT(ClosableHBox)

 public:
  Ref<Container> clone() override { return make<ClosableHBox>(); }
  bool closeTabEnabled() const override { return true; }
  bool closeTab() override { return true; }
  Ref<Menu> getMenu() override { return nullptr; }
};

}  // namespace sarvik
