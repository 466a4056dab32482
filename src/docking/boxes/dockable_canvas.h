#pragma once

#include "docking/contracts/idock_layer.h"
#include "toolkit/controls/containers/canvas.h"

namespace sarvik {

// As the widget of a component container it gives a dashboard a nested dock area.
class DockableCanvas : public Canvas, public IDockLayer {
  KV_OBJECT(DockableCanvas)

 public:
  bool enableDockLowerLevel() const override { return true; }
  bool enableDockHigherLevel() const override { return true; }
};

}  // namespace sarvik
