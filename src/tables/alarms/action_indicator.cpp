/*
 * Registers two components with their default styles and builds their contents in
 * createChildren(). The badge is a box around one caption that follows the badge's label, and the
 * test canvas holds one such badge.
 */
#include "tables/alarms/action_indicator.h"

#include "dashboard/metadata/class_features.h"
#include "toolkit/controls/text/label.h"

namespace sarvik {

// The caption is made by createChildren(), so children are kept out of the saved document; a saved
// caption would come back beside the new one.
KV_REGISTER(ActionIndicator, VBox, "com.tolvane.sarvik.components")
    .element("components", "ActionIndicator")
    .element("widgets", "ActionIndicator")
    .feature(ShouldSerializeChildren{false})
    .style("paddingTop", StyleType::Number, 5)
    .style("paddingBottom", StyleType::Number, 5)
    .style("paddingLeft", StyleType::Number, 10)
    .style("paddingRight", StyleType::Number, 10)
    .style("borderStyle", StyleType::Text, "solid")
    .style("borderThickness", StyleType::Number, 0)
    .style("backgroundColor", StyleType::Color, 0x4F4F4F)
    .style("backgroundAlpha", StyleType::Number, 0.62);

KV_REGISTER(DeserializeTestComponent, Canvas, "com.tolvane.sarvik.views")
    .element("views", "DeserializeTestComponent")
    .feature(ShouldSerializeChildren{false});

void ActionIndicator::createChildren() {
  VBox::createChildren();
  Label* caption = add(make<Label>());
  caption->setStyle("fontSize"_n, 15);
  caption->setStyle("color"_n, 0xC8C8C8);
  caption->setAlpha(0.85);
  // This is a tie and not a copy, so a label set after the badge was added, as the test canvas
  // does, still reaches the caption.
  text_ = tie(caption, "text"_n, this, "label");
}

DeserializeTestComponent::DeserializeTestComponent() {
  setPercentWidth(100);
  setPercentHeight(100);
}

void DeserializeTestComponent::createChildren() {
  Canvas::createChildren();
  ActionIndicator* badge = add(make<ActionIndicator>());
  badge->setLabel("test");
  // These are offsets from the centre, so two zeros put the badge in the middle.
  badge->setStyle("horizontalCenter"_n, 0);
  badge->setStyle("verticalCenter"_n, 0);
}

}  // namespace sarvik
