/*
 * Keeps the tabs of a dashboard's pages in step with the navigator's placement and text styles.
 * Setters and style changes only raise a flag and invalidate the properties. The commit pass then
 * writes the placement as the style tabPosition and copies the text styles to each tab.
 */
#include "containers/kv_tab_navigator.h"

namespace sarvik {

KV_REGISTER(KvTabNavigator, PositionedTabNavigator, "com.tolvane.sarvik.components")
    .element("components", "KvTabNavigator")
    .include(addStackMembers)
    .property("tabPlacement", &KvTabNavigator::tabPlacement, &KvTabNavigator::setTabPlacement)
    .everyWrite()
    .style("borderStyle", StyleType::Text, "none")
    .style("backgroundAlpha", StyleType::Number, 0)
    .style("backgroundColor", StyleType::Color, 0x000000)
    .style("paddingTop", StyleType::Number, 0);

namespace {

const std::vector<Name>& fontStyles() {
  static const std::vector<Name> names = {
      "color",     "textRollOverColor", "textSelectedColor", "fontFamily", "fontWeight",
      "fontStyle", "fontDecoration",    "letterSpacing",     "fontSize",   "textAlign"};
  return names;
}

}  // namespace

KvTabNavigator::KvTabNavigator() {
  // A tab that is added later has none of the copied styles yet.
  tabBar().addEventListener("childAdd"_n, {this, &KvTabNavigator::restyleTabs});
}

KvTabNavigator::~KvTabNavigator() {
  clearAll();
}

void KvTabNavigator::setTabPlacement(TabPlacement placement) {
  // Raised even if the placement stays the same, since tabPosition may have been set otherwise in
  // the meantime.
  tabPlacementChanged_ = true;
  invalidateProperties();
  assign(tabPlacement_, placement, "tabPlacement"_n);
}

bool KvTabNavigator::isInCycle(const Node& page) const {
  const auto* component = dynamic_cast<const Component*>(&page);
  // Pages left out of the layout are passed over when the pages turn by themselves.
  return component && component->includeInLayout();
}

void KvTabNavigator::styleChanged(Name name) {
  WithStackMachinery::styleChanged(name);
  // A change without a name may concern every style.
  if (!name || std::ranges::count(fontStyles(), name) > 0) restyleTabs();
}

void KvTabNavigator::restyleTabs() {
  textStylesChanged_ = true;
  invalidateProperties();
}

void KvTabNavigator::commitProperties() {
  // In the order of TabPlacement, whose value is the index: Left is 2 and gives "leftTop".
  static constexpr const char* positions[] = {"topLeft", "bottomLeft", "leftTop", "rightTop"};
  if (std::exchange(tabPlacementChanged_, false))
    setStyle("tabPosition"_n, QString::fromLatin1(positions[size_t(tabPlacement_)]));
  WithStackMachinery::commitProperties();
}

// As the tabs' own styles they win over those of the tabs' style names.
void KvTabNavigator::commitStack() {
  if (!std::exchange(textStylesChanged_, false)) return;
  for (Name name : fontStyles()) {
    const Value value = getStyle(name);
    for (int i = 0; i < tabBar().numChildren(); ++i)
      if (PositionedTab& tab = *getTabAt(i); !tab.isOwnStyle(name) || !same(tab.getStyle(name), value))
        tab.setStyle(name, value);
  }
}

}  // namespace sarvik
