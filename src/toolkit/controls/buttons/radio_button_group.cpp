#include "toolkit/controls/buttons/radio_button_group.h"

namespace sarvik {

RadioButtonGroup::RadioButtonGroup(const Component& container, const QString& name) {
  for (const Ref<Node>& child : container.children().content)
    if (auto* button = dynamic_cast<RadioButton*>(child.get()); button && button->groupName() == name)
      buttons_.emplace_back(button);
}

RadioButton* RadioButtonGroup::selection() const {
  for (const Ref<RadioButton>& button : buttons_)
    if (button->selected()) return button;
  return nullptr;
}

void RadioButtonGroup::setSelection(RadioButton* selection) {
  for (const Ref<RadioButton>& button : buttons_) button->setSelected(button == selection);
}

Value RadioButtonGroup::selectedValue() const {
  const RadioButton* selected = selection();
  return selected ? selected->value() : Value();
}

}  // namespace sarvik
