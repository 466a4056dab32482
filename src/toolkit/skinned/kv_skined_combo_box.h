#pragma once

#include "toolkit/choices/combo_box.h"

namespace sarvik {

// The combo box of dialogs and editors. In the skinned look its text has "textSelectedColor" while the arrow
// is held.
class KvSkinedComboBox : public ComboBox {
  KV_OBJECT(KvSkinedComboBox)

 public:
  KvSkinedComboBox();

 protected:
  double usualHeight() const override;
  void arrowPressed() override;

 private:
  void arrowHeld();
  void arrowLeft();
};

}  // namespace sarvik
