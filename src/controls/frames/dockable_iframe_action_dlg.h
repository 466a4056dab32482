#pragma once

#include "toolkit/design/action_dialog.h"

namespace sarvik {

// Asks what is meant by a panel's title that looks like a web address. Its result is "source", "panelTitle"
// or "both".
class DockableIFrameActionDlg : public ActionDialog {
  KV_OBJECT(DockableIFrameActionDlg)
  KV_MEMBER(QString, newTitle, setNewTitle)

 protected:
  void addChoices() override;
};

}  // namespace sarvik
