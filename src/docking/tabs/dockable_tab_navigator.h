#pragma once

#include "dashboard/contracts/idock_parts.h"
#include "docking/contracts/dock_position.h"
#include "docking/contracts/idockable_container.h"
#include "docking/tabs/closable_tab_navigator.h"

namespace sarvik {

class DragStarter;
class PointerEvent;
class TabEvent;
struct DockSource;

// The dock container of a panel: its tabs can be dragged out, and tabs and panels dropped on them.
class DockableTabNavigator : public ClosableTabNavigator, public IDockableContainer, public IDockTabs {
  KV_OBJECT(DockableTabNavigator)
  KV_MEMBER(bool, dragTabEnabled, setDragTabEnabled, true)
  KV_MEMBER(bool, multiTabEnabled, setMultiTabEnabled, true)                // it takes drops
  KV_MEMBER(bool, autoCreatePanelEnabled, setAutoCreatePanelEnabled, true)  // only stored

 public:
  DockableTabNavigator();
  ~DockableTabNavigator() override;
  int panelType() const { return PanelType::Closable; }

  void setProperty(const Ref<PanelProperty>& property) override {
    ClosableTabNavigator::setProperty(property);
  }
  void clearChildren() override;
  Ref<Menu> getMenu() override;

  // A drop at the left or right of a tab, or without a tab at the end.
  bool dockAsk(const DockSource& source, const PositionedTab* tab) const;
  void dockIn(const DockSource& source, const PositionedTab* tab, DockPosition position);

 protected:
  void createChildren() override;
  Layout::Measure measureAround(const Layout::Measure& page) const override;

 private:
  void startTabDrag(PointerEvent& press);
  void tabClosing(TabEvent& event);
  void dropTab(Component& child, int index);
  void dropTabs(DockableTabNavigator& source, int index);

  Ref<DragStarter> dragStarter_;
};

}  // namespace sarvik
