#pragma once

#include "docking/contracts/iabsolute_canvas.h"
#include "docking/panels/dockable_panel.h"
#include "docking/tabs/dockable_tab_navigator.h"

namespace sarvik {

// What a dock drag carries.
struct DockSource {
  enum class Type : uint8_t {
    Tab,       // one child out of a navigator
    Panel,     // a whole panel, by its title bar
    Absolute,  // a component out of a canvas, or one that is new to the layout
  };

  Type dockType = Type::Absolute;
  Ref<DockableTabNavigator> targetTabNav = {};  // that it comes from
  Ref<PanelProperty> property = {};             // of the panel that it comes from
  Ref<Component> targetChild = {};              // none for a panel with several tabs
  Ref<DockablePanel> targetPanel = {};
  bool copy = true;  // at the start: it may be copied; from then on: this move copies
  int panelType = PanelType::Dockable;
  DraggedGroup userData = {};

  Component* dragged() const {
    if (targetPanel) return targetPanel;
    return targetTabNav ? targetTabNav.get() : targetChild.get();
  }
  bool contains(const Node* node) const { return dragged() && dragged()->contains(node); }
};

}  // namespace sarvik
