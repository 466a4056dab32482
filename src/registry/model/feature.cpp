/*
 * Gives a feature one chief value, `component`, that can be used without knowing the member behind
 * it: reads and writes go to the member marked MainValue, or to a field of the feature itself.
 */
#include "registry/model/feature.h"

namespace sarvik::metadata {

KV_REGISTER(Feature, NonVisualComponent, "ru.tavrin.liquid.lqd")
    .property("component", &Feature::component, &Feature::setComponent)
    .transient()
    .property("featureName", &Feature::featureName);

KV_REGISTER(PropertyFeature, Feature, "com.tolvane.sarvik.metadata.liquid.propertyFeatures");

// Only the class's own members are searched, so a mark on an inherited member has no effect.
const sarvik::Property* Feature::mainMember() const {
  for (const sarvik::Property& member : classInfo().ownProperties())
    if (member.features.find<MainValue>()) return &member;
  return nullptr;
}

Value Feature::component() const {
  const sarvik::Property* main = mainMember();
  return main ? main->read(*this) : component_;
}

void Feature::setComponent(const Value& value) {
  if (const sarvik::Property* main = mainMember()) return main->write(*this, value);
  assign(component_, value, "component"_n);
}

}  // namespace sarvik::metadata
