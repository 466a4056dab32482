#include "media/component/reload_action_dlg.h"

#include "core/class_info.h"
#include "toolkit/controls/buttons/radio_button_group.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/design/design.h"
#include "toolkit/pop_ups.h"

namespace sarvik {

KV_REGISTER(ReloadActionDlg, TitleWindow, "com.tolvane.sarvik.components.kvmedia")
    .property("result", &ReloadActionDlg::result);

void ReloadActionDlg::ask(Object* receiver, std::function<void(int)> chosen) {
  setStyleName("dialog");
  setTitle("Select action");
  setResizable(true);
  setShowCloseButton(true);
  setHorizontalScrollPolicy("off");
  setVerticalScrollPolicy("off");
  addChoice("reloadMedia", "Reload Media", "Reload wmod, keep properties");
  addChoice("updateProperties", "Update Properties", "Update properties in the Property Inspector");
  addChoice("reset", "Reset Properties To Defaults, clear all bindings",
            "Reload wmod, reset properties to defaults");
  ControlBar* bar = add(make<ControlBar>());
  bar->add(Design::button("Apply", "blueButton", {this, &ReloadActionDlg::apply}))->setName("applyButton");
  bar->add(Design::button("Close", "plainButton", {this, &ReloadActionDlg::close}))->setName("closeBtn");

  addEventListener("close"_n, Listener(this, [this, receiver = WeakRef<Object>(receiver), chosen](Event&) {
                     if (!PopUps::isShown(this)) return;
                     const Ref<Object> self(this), alive(receiver.get());
                     PopUps::remove(this);
                     if (alive && !result_.isNull()) chosen(result_.toInt());
                   }));
  PopUps::add(this, nullptr, true);
  PopUps::center(this);
}

void ReloadActionDlg::addChoice(const QString& name, const QString& label, const QString& toolTip) {
  auto choice = make<RadioButton>();
  choice->setName(name);
  choice->setGroupName("actions");
  choice->setValue(numChildren());
  choice->setSelected(numChildren() == 0);
  choice->setLabel(label);
  choice->setToolTip(toolTip);
  choice->setPercentWidth(100);
  choice->setHeight(Design::fingerSize);
  add(choice);
}

void ReloadActionDlg::apply() {
  result_ = RadioButtonGroup(*this, "actions").selectedValue().toText();
  close();
}

}  // namespace sarvik
