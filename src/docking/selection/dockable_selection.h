#pragma once

#include <optional>

#include "docking/panels/closable_panel.h"

namespace sarvik {

// The selection at one moment.
struct DockableSelection {
  Ref<ClosablePanel> panel;
  std::optional<QPointF> position;  // of the last press on the selection canvas, on the stage
  Ref<Container> canvas;
  Ref<Container> child;  // the panel's current tab
  Ref<Object> trigger;   // what was pressed; the panel when that lies outside it
};

}  // namespace sarvik
