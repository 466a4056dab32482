/*
 * Makes a Button behave as one choice of a group. A click goes through the Button, which calls
 * turnOver, and a button that ends up selected reports itself to its group.
 */
#include "toolkit/controls/radio_button.h"

#include "core/class_info.h"
#include "toolkit/controls/radio_button_group.h"
#include "toolkit/controls/radio_button_icon.h"

namespace sarvik {

KV_REGISTER(RadioButton, Button, "")
    .element("mx", "RadioButton")
    .property("groupName", &RadioButton::groupName, &RadioButton::setGroupName)
    .property("value", &RadioButton::value, &RadioButton::setValue)
    .style("skin", "Class", nullptr)
    .style("icon", "Class", RadioButtonIcon::staticClass())
    .style("textAlign", "String", "left")
    .style("horizontalGap", "Number", 5)
    .style("paddingLeft", "Number", 0)
    .style("paddingRight", "Number", 0);

// A click on the selected button is dropped, so it cannot turn itself off.
void RadioButton::clicked(Event& event) {
  if (!selected()) Button::clicked(event);
}

void RadioButton::turnOver() {
  Button::turnOver();
  // The group is looked up by parent and name, so a button without a parent reports to none.
  if (selected() && parent()) RadioButtonGroup(*parent(), groupName()).setSelection(this);
}

}  // namespace sarvik
