#include "toolkit/controls/buttons/radio_button.h"

#include "core/class_info.h"
#include "toolkit/controls/buttons/radio_button_group.h"
#include "toolkit/controls/buttons/radio_button_icon.h"

namespace sarvik {

KV_REGISTER(RadioButton, Button, "")
    .element("mx", "RadioButton")
    .style("skin", StyleType::Class, nullptr)
    .style("icon", StyleType::Class, RadioButtonIcon::staticClass())
    .style("textAlign", StyleType::Text, "left")
    .style("horizontalGap", StyleType::Number, 5)
    .style("paddingLeft", StyleType::Number, 0)
    .style("paddingRight", StyleType::Number, 0);

void RadioButton::clicked(Event& event) {
  if (!selected()) Button::clicked(event);
}

void RadioButton::turnOver() {
  Button::turnOver();
  if (selected() && parent()) RadioButtonGroup(*parent(), groupName()).setSelection(this);
}

}  // namespace sarvik
