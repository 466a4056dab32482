/*
 * Fills the dialog with its three radio buttons, whose order decides the result.
 */
#include "media/component/reload_action_dlg.h"

#include "core/class_info.h"
#include "toolkit/controls/buttons/radio_button.h"

namespace sarvik {

KV_REGISTER(ReloadActionDlg, ActionDialog, "com.tolvane.sarvik.components.kvmedia");

void ReloadActionDlg::addChoices() {
  const auto offer = [this](const char* name, const char* label, const char* toolTip) {
    // The number of children so far becomes the id: "0" for reloadMedia, "1" for updateProperties,
    // "2" for reset. Inserting or reordering offers changes these ids.
    RadioButton& choice = addChoice(QString::number(numChildren()), label);
    choice.setName(name);
    choice.setToolTip(toolTip);
  };
  offer("reloadMedia", "Reload Media", "Reload wmod, keep properties");
  offer("updateProperties", "Update Properties", "Update properties in the Property Inspector");
  offer("reset", "Reset Properties To Defaults, clear all bindings",
        "Reload wmod, reset properties to defaults");
}

}  // namespace sarvik
