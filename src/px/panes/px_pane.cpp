/*
 * Registers the pane and starts it at the full size of its parent.
 */
#include "px/panes/px_pane.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(PxPane, PxWidget, "com.tolvane.px.components.panes").element("pxPanes", "PxPane");

PxPane::PxPane() {
  setPercentWidth(100);
  setPercentHeight(100);
}

}  // namespace sarvik
