#pragma once

#include "environment/agreement/eula_dialog.h"

namespace sarvik {

// Of the edition whose servers note the acceptance themselves.
class NuvrettEULADialog : public EULADialog {
 public:
  NuvrettEULADialog() : EULADialog("Nuvrett", "Quit") {}

 protected:
  void accepted() override;
  void refused() override;
};

}  // namespace sarvik
