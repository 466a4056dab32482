#include "controls/frames/dockable_iframe_action_dlg.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(DockableIFrameActionDlg, ActionDialog, "com.tolvane.sarvik.components");

void DockableIFrameActionDlg::addChoices() {
  setWidth(300);
  addChoice("source", "Change source");
  addChoice("panelTitle", "Change label");
  addChoice("both", "Change both label and source");
}

}  // namespace sarvik
