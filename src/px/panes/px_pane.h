#pragma once

#include "dashboard/metadata/class_features.h"
#include "px/widgets/px_widget.h"

namespace sarvik {

// A widget that fills its parent unless told otherwise.
class PxPane : public PxWidget {
  KV_OBJECT(PxPane)

 public:
  PxPane();
};

// For the registration of a pane: editors go into it, where they would wrap a widget.
inline constexpr auto holdsWidgets = [](auto& builder) {
  builder.feature(DataBinder{}).feature(MxContainer{});
};

}  // namespace sarvik
