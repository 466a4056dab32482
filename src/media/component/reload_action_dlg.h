#pragma once

#include "toolkit/design/action_dialog.h"

namespace sarvik {

// Asks how a hosted widget is to be loaded again. Its result is "0", "1" or "2".
class ReloadActionDlg : public ActionDialog {
  KV_OBJECT(ReloadActionDlg)

 protected:
  void addChoices() override;
};

}  // namespace sarvik
