/*
 * Builds a small dialog with two radio buttons and an OK button. The choice is not stored in a
 * field: selectedType() reads it from the radio group whenever it is asked, so the caller can
 * listen for "close" and fetch the answer then.
 */
#include "canvas/widgets/select_type_dlg.h"

#include "core/class_info.h"
#include "toolkit/controls/buttons/radio_button_group.h"
#include "toolkit/controls/containers/control_bar.h"

namespace sarvik {

KV_REGISTER(SelectTypeDlg, TitleWindow, "com.tolvane.sarvik.components")
    .property("selectedType", &SelectTypeDlg::selectedType)
    .style("paddingLeft", StyleType::Number, 10)
    .style("paddingRight", StyleType::Number, 10)
    .style("paddingTop", StyleType::Number, 5)
    .style("paddingBottom", StyleType::Number, 5);

static RadioButton* addTypeChoice(Container& dialog, const char* name, const char* label, const char* type) {
  auto choice = make<RadioButton>();
  choice->setName(name);
  choice->setLabel(label);
  choice->setValue(type);
  choice->setGroupName("metricsType");
  choice->setWidth(150);
  return dialog.add(choice);
}

SelectTypeDlg::SelectTypeDlg() {
  setTitle("Select data type");
  setWidth(200);
  // Selected from the start, so that there is an answer even if the user only presses OK.
  addTypeChoice(*this, "realtimeBtn", "Realtime", "realtime")->setSelected(true);
  addTypeChoice(*this, "historicBtn", "Historic", "historic");
  ControlBar* bar = add(make<ControlBar>());
  bar->setStyle("verticalAlign"_n, "middle");
  Button* ok = bar->add(make<Button>());
  ok->setName("okButton");
  ok->setLabel("OK");
  ok->addEventListener("click"_n, Listener(this, [this](Event&) { dispatch("close"_n); }));
}

// The group is found by name, which must match the one given in addTypeChoice().
QString SelectTypeDlg::selectedType() const {
  return RadioButtonGroup(*this, "metricsType").selectedValue().toText();
}

}  // namespace sarvik
