/*
 * Collects features on gates and answers questions about them. Children declared for a gate become
 * features only when initialized reaches takeOver, which attaches them one by one; until then the
 * queries do not see them. A LiquidType also passes the initialisation on to its gates, which for
 * an Entity are its properties.
 */
#include "registry/model/feature_gate.h"

namespace sarvik::metadata {

KV_REGISTER(FeatureGate, NonVisualComponent, "ru.tavrin.liquid.lqd")
    .property("features", &FeatureGate::features)
    .property("gateFeatures", &FeatureGate::gateFeatures, &FeatureGate::setGateFeatures)
    .silent()
    .transient()  // entities and properties save it under names of their own
    .method("attachFeature", &FeatureGate::attachFeature)
    .method("getFeaturesByClass", &FeatureGate::getFeaturesByClass)
    .method("getFeaturesByName", &FeatureGate::getFeaturesByName)
    .method("getFirst", &FeatureGate::getFirst);

KV_REGISTER(LiquidType, FeatureGate, "ru.tavrin.liquid.lqd").method("attachGate", &LiquidType::attachGate);

KV_REGISTER(Entity, LiquidType, "ru.tavrin.liquid.lqd")
    .property("entityFeatures", &Entity::gateFeatures, &Entity::setGateFeatures)
    .silent()
    .property("properties", &Entity::properties, &Entity::setProperties);

void FeatureGate::attachFeature(Feature* feature) {
  if (feature) features_->add(feature);
}

void FeatureGate::takeOver(const List& children) {
  for (Feature* feature : allOf<Feature>(&children)) attachFeature(feature);
}

// Derived classes match too. A null type gives an empty list, not null.
Ref<List> FeatureGate::getFeaturesByClass(const ClassInfo* type) const {
  const auto found = make<List>();
  for (Feature* feature : allOf<Feature>(features_))
    if (type && feature->isA(*type)) found->add(feature);
  return found;
}

// The qualified name must be equal, so unlike getFeaturesByClass this does not find features of
// derived classes.
Ref<List> FeatureGate::getFeaturesByName(const QString& featureName) const {
  const auto found = make<List>();
  for (Feature* feature : allOf<Feature>(features_))
    if (feature->featureName() == featureName) found->add(feature);
  return found;
}

Feature* FeatureGate::getFirst(const ClassInfo* type) const {
  return firstOf<Feature>(getFeaturesByClass(type));
}

void LiquidType::attachGate(FeatureGate* gate) {
  if (!gate) return;
  // The list can be null, since setProperties on an Entity may have assigned none.
  if (!gates_) gates_ = make<List>();
  gates_->add(gate);
}

void LiquidType::initialized(Object* document, const QString& id) {
  FeatureGate::initialized(document, id);
  // The gates follow after the entity's own features are attached. Those initialised earlier are
  // skipped, or their children would be attached a second time.
  for (FeatureGate* gate : allOf<FeatureGate>(gates_))
    if (!gate->isInitialized()) gate->initialized(document, {});
}

}  // namespace sarvik::metadata
