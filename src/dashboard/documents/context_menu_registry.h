#pragma once

#include <map>

#include "dashboard/metadata/class_features.h"
#include "toolkit/menus/menu.h"

namespace sarvik {

// Who builds the menus that classes ask for by their MxContextMenu. Widgets that name none have the
// plain one.
class ContextMenuRegistry {
 public:
  // With a class of item renderers, the rows are of that class and may differ in height.
  using Builder = std::function<Ref<Menu>(Node& widget, Node& pressed, const ClassInfo* itemRenderer)>;

  static void add(MxContextMenu kind, Builder builder) { builders()[kind] = std::move(builder); }
  static const Builder* getContextMenuBuilder(const Object* widget) {
    const MxContextMenu* kind = featureOf<MxContextMenu>(widget);
    if (!kind && !featureOf<DataBinder>(widget)) return nullptr;
    const auto found = builders().find(kind ? *kind : MxContextMenu::Widget);
    return found == builders().end() ? nullptr : &found->second;
  }

 private:
  static std::map<MxContextMenu, Builder>& builders() {
    static std::map<MxContextMenu, Builder> builders;
    return builders;
  }
};

}  // namespace sarvik
