#pragma once

#include "dashboard/metadata/class_features.h"
#include "toolkit/menus/menu.h"

namespace sarvik {

// Builds the press-and-hold menus of the classes that name it. One builder serves all their objects.
class IContextMenuBuilder {
 public:
  virtual ~IContextMenuBuilder() = default;

  // Not yet shown; none when it is not allowed or would be empty.
  virtual Ref<Menu> buildMenu(Component& component) const = 0;
};

// In the registration of a builder: it is the one that widgets, which stand below it, mean by this kind.
struct BuildsMenu {
  MxContextMenu kind;
};

}  // namespace sarvik
