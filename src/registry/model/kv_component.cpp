/*
 * Registers entities, properties and their events, and builds entities in code. An entity from
 * named is initialised and so can tell its key at once, while its properties may wait in a stored
 * function until listProperties is called.
 */
#include "registry/model/kv_component.h"

#include "registry/model/class_features.h"

namespace sarvik::metadata {

KV_REGISTER(Property, FeatureGate, "ru.tavrin.liquid.lqd")
    .element("lqd", "Property")
    .property("propertyFeatures", &Property::gateFeatures, &Property::setGateFeatures)
    .silent();

KV_REGISTER(PropertyGroup, Property, "com.tolvane.sarvik.metadata.liquid");
KV_REGISTER(KvComponentEvent, Object, "com.tolvane.sarvik.metadata.liquid");
KV_REGISTER(KvComponent, Entity, "com.tolvane.sarvik.metadata.liquid").element("kv", "KvComponent");
KV_REGISTER(Context, NonVisualComponent, "ru.tavrin.liquid.lqd").element("lqd", "Context");

// The feature joins the declared children only: find sees it at once, but first and the other
// queries on attached features do not.
void Property::declare(const Ref<Feature>& feature) {
  if (!children_) children_ = make<List>();
  children_->add(feature);
}

Ref<KvComponent> KvComponent::named(const QString& key, std::vector<Value> furtherFeatures) {
  const auto named = make<MxClass>();
  named->setName(key);
  // It goes to the front because key takes the first MxClass, so this name wins over one among the
  // further features.
  furtherFeatures.insert(furtherFeatures.begin(), named);
  const auto entity = make<KvComponent>();
  entity->setGateFeatures(make<List>(std::move(furtherFeatures)));
  entity->initialized(nullptr, {});
  return entity;
}

QString KvComponent::key() const {
  const auto* named = first<MxClass>();
  return named ? named->name() : QString();
}

QStringList KvComponent::eventNames() const {
  QStringList names;
  for (const KvComponentEvent* event : allOf<KvComponentEvent>(events_)) names << event->name();
  return names;
}

void KvComponent::listProperties() {
  // The function is taken out before it runs, so a second call, even one made from within it, does
  // nothing.
  if (list_) setProperties(std::exchange(list_, {})());
}

}  // namespace sarvik::metadata
