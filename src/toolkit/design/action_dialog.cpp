#include "toolkit/design/action_dialog.h"

#include "core/class_info.h"
#include "toolkit/controls/buttons/radio_button_group.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/design/design.h"
#include "toolkit/design/glyph.h"
#include "toolkit/pop_ups.h"

namespace sarvik {

KV_REGISTER(ActionDialog, TitleWindow, "com.tolvane.sarvik.components")
    .property("result", &ActionDialog::result);

void ActionDialog::ask(Object* receiver, std::function<void(const QString&)> chosen) {
  setStyleName("dialog");
  setTitle("Select action");
  setResizable(true);
  setShowCloseButton(true);
  setHorizontalScrollPolicy("off");
  setVerticalScrollPolicy("off");
  addChoices();
  ControlBar* bar = add(make<ControlBar>());
  const auto offer = [&](const Ref<Button>& button, const QString& name, Glyph icon) {
    button->setName(name);
    button->setIcon(glyphIcon(icon, 18));
    bar->add(button);
  };
  offer(Design::button("Apply", "blueButton", {this, &ActionDialog::apply}), "applyButton", Glyph::Tick);
  offer(Design::button("Close", "plainButton", {this, &ActionDialog::close}), "closeBtn", Glyph::Close);

  addEventListener("close"_n, Listener(this, [this, receiver = WeakRef<Object>(receiver), chosen](Event&) {
                     if (!PopUps::isShown(this)) return;
                     const Ref<Object> self(this), alive(receiver.get());
                     PopUps::remove(this);
                     if (alive && !result_.isNull()) chosen(result_);
                   }));
  PopUps::growWithWindow(*this);
  PopUps::add(this, nullptr, true);
  PopUps::center(this);
}

RadioButton& ActionDialog::addChoice(const QString& value, const QString& label) {
  auto choice = make<RadioButton>();
  choice->setGroupName("actions");
  choice->setValue(value);
  choice->setSelected(numChildren() == 0);
  choice->setLabel(label);
  choice->setPercentWidth(100);
  choice->setHeight(Design::fingerSize);
  return *add(choice);
}

void ActionDialog::apply() {
  result_ = RadioButtonGroup(*this, "actions").selectedValue().toText();
  close();
}

}  // namespace sarvik
