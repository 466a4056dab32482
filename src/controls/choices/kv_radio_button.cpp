/*
 * Makes radio buttons exclusive although each sits in a wrapper of its own. After the inherited
 * click has run, it goes from this button to its wrapper, then through the wrapper's siblings to
 * their charts, and deselects those of the same group.
 */
#include "controls/choices/kv_radio_button.h"

#include "core/class_info.h"
#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/metadata/class_features.h"
#include "dashboard/walks/parent_search.h"

namespace sarvik {

KV_REGISTER(KvRadioButton, RadioButton, "com.tolvane.sarvik.components")
    .element("components", "KvRadioButton")
    .feature(DataBinder{.defaultStringProperty = "label",
                        .defaultBooleanProperty = "selected",
                        .acceptedDataType = DataType::RealTime})
    .feature(InspectableClass{})
    .feature(MxLabel{"Radio Button"})
    .feature(KvComponentEvents{{"change"}});

KvRadioButton::KvRadioButton() {
  setPercentWidth(100);
  setPercentHeight(100);
}

void KvRadioButton::clicked(Event& event) {
  if (!enabled() || selected()) return;
  // Holds the button alive, since handlers called during the click may drop it from the document.
  const Ref<KvRadioButton> kept = this;
  RadioButton::clicked(event);
  if (groupName().isEmpty()) return;
  const Ref<Node> wrapper = dynamic_cast<Node*>(findParentOrOwnerOfType<ISarvikComponentContainer>(this));
  if (!wrapper || !wrapper->parent()) return;
  // Walks over a copy, because a "change" handler may alter the children.
  for (const Ref<Node>& sibling : std::vector(wrapper->parent()->children().content)) {
    const auto* container = sibling == wrapper ? nullptr : dynamic_cast<ISarvikContainer*>(sibling.get());
    const Ref<RadioButton> other = container ? dynamic_cast<RadioButton*>(container->chart()) : nullptr;
    if (!other || other->groupName() != groupName() || !other->selected()) continue;
    other->setSelected(false);
    // The deselected button reports its own change, so its listeners hear of it too.
    other->dispatch("change"_n);
  }
}

}  // namespace sarvik
