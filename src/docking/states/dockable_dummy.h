#pragma once

#include "dashboard/contracts/idock_parts.h"
#include "docking/contracts/idockable_container.h"
#include "toolkit/controls/containers/box.h"

namespace sarvik {

class ClosablePanel;

// The dock container of a panel whose own is maximized, floating, collapsed or being printed.
class DockableDummy : public VBox, public IDockableContainer, public IDockPlaceholder {
  KV_OBJECT(DockableDummy)

 public:
  explicit DockableDummy(Container* orign = nullptr) : orign_(orign) {}

  // Takes the main child out of the panel and leaves a placeholder. Returns none when there is nothing to
  // take.
  static Ref<Container> standIn(ClosablePanel& panel);

  Container* orign() const override { return orign_; }

  void setProperty(const Ref<PanelProperty>&) override {}
  void clearChildren() override {}
  Ref<Menu> getMenu() override { return nullptr; }

 private:
  Ref<Container> orign_;
};

}  // namespace sarvik
