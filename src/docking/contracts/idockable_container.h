#pragma once

#include "docking/contracts/panel_property.h"
#include "toolkit/container.h"
#include "toolkit/menus/menu.h"

namespace sarvik {

// The container directly inside a panel.
class IDockableContainer {
 public:
  static const ClassInfo& staticClass();
  virtual ~IDockableContainer() = default;

  virtual void setProperty(const Ref<PanelProperty>& property) = 0;  // the panel's own record: it is shared
  virtual void clearChildren() = 0;                                  // lets every child release what it holds
  virtual Ref<Menu> getMenu() = 0;
};

// A container that stands in a panel in place of the dock container that it holds.
class IDockableContainerProxy {
 public:
  static const ClassInfo& staticClass();
  virtual ~IDockableContainerProxy() = default;

  virtual Container* dockContainer() const = 0;  // an IDockableContainer
};

}  // namespace sarvik
