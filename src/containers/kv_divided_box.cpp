/*
 * Registers a divided box for dashboards and ties the look of its dividers to whether they can be
 * dragged.
 */
#include "containers/kv_divided_box.h"

#include "dashboard/metadata/class_features.h"

namespace sarvik {

KV_REGISTER(KvDividedBox, KvSkinedDividedBox, "com.tolvane.sarvik.components")
    .element("components", "KvDividedBox")
    .feature(MxContainer{})
    .feature(InspectableClass{.watchDynamicProperties = true})
    .include(addGroupMembers)
    // Saved, the missing knob would outlast the switch.
    .feature(describeMember("dividerSkin", storedUnless<KvDividedBox>([](const KvDividedBox& box) {
                              return !box.isDraggable();
                            })));

KvDividedBox::~KvDividedBox() {
  clearAll();
}

void KvDividedBox::showKnobs() {
  if (dividerDragEnabled_)
    clearStyle("dividerSkin"_n);
  else
    setStyle("dividerSkin"_n, nullptr);
}

void KvDividedBox::commitProperties() {
  WithGroupMachinery::commitProperties();
  commitFilters();
  commitScriptProperties();
}

}  // namespace sarvik
