#pragma once

#include "registry/model/feature.h"

namespace sarvik::metadata {

// Something that features are attached to: those among its declared children, when it is initialised.
class FeatureGate : public NonVisualComponent {
  KV_OBJECT(FeatureGate)

 public:
  FeatureGate() { children_ = make<List>(); }

  const Ref<List>& gateFeatures() const { return children_; }
  void setGateFeatures(const Ref<List>& declared) { children_ = declared; }  // attaches nothing

  const Ref<List>& features() const { return features_; }
  void attachFeature(Feature* feature);
  Ref<List> getFeaturesByClass(const ClassInfo* type) const;  // or by a class derived from it
  Ref<List> getFeaturesByName(const QString& featureName) const;
  Feature* getFirst(const ClassInfo* type) const;  // or none
  template <class T>
  const T* first() const {
    return firstOf<T>(features_);
  }

 protected:
  void takeOver(const List& children) override;

 private:
  Ref<List> features_ = make<List>();
};

// A gate that has further gates.
class LiquidType : public FeatureGate {
  KV_OBJECT(LiquidType)

 public:
  void attachGate(FeatureGate* gate);
  void initialized(Object* document, const QString& id) override;  // its gates too

 protected:
  Ref<List> gates_ = make<List>();
};

// Its declared children are its class features, its gates its properties.
class Entity : public LiquidType {
  KV_OBJECT(Entity)

 public:
  const Ref<List>& properties() const { return gates_; }
  void setProperties(const Ref<List>& properties) { assign(gates_, properties, "properties"_n); }
};

}  // namespace sarvik::metadata
