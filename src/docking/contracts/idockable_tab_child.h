#pragma once

#include "toolkit/container.h"
#include "toolkit/menus/menu.h"

namespace sarvik {

// A container that stands as a tab of a dock.
class IDockableTabChild {
 public:
  static const ClassInfo& staticClass();
  virtual ~IDockableTabChild() = default;

  virtual Ref<Container> clone() = 0;  // a new tab child that stands for this one
  virtual bool closeTabEnabled() const = 0;
  // Called before the child goes away. False keeps a tab that the user closes; other callers ignore it.
  virtual bool closeTab() = 0;
  virtual Ref<Menu> getMenu() = 0;  // for the panel's menu button; may be none
};

}  // namespace sarvik
