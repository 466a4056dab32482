#pragma once

#include "dialogs/device/page_modes.h"
#include "toolkit/choices/color_picker.h"
#include "toolkit/controls/buttons/check_box.h"
#include "toolkit/design/dialog.h"
#include "toolkit/skinned/kv_skined_combo_box.h"

namespace sarvik {

// Asks how a report is to look, keeps the answer for the next time and starts the export.
class PdfPropertyDialog : public Dialog {
 public:
  explicit PdfPropertyDialog(Container& targetCanvas);

 private:
  Container* addRow(const QString& label);
  ColorPicker* addColorEditor(const QString& label, uint32_t color);
  void confirm();

  WeakRef<Container> targetCanvas_;
  Ref<KvSkinedComboBox> sizeCombo_;
  Ref<ColorPicker> backgroundColorEditor_, textColorEditor_;
  Ref<CheckBox> showLogoCheckBox_;
  Ref<PageModes> orientation_;
};

}  // namespace sarvik
