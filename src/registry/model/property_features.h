#pragma once

#include "dashboard/metadata/property_features.h"
#include "registry/model/feature.h"

// The features of a property. What those with a struct mean is told in
// dashboard/metadata/property_features.h.
namespace sarvik::metadata {

// A property without one has no line in the inspector.
class PropertyVariable : public PropertyFeature, public sarvik::PropertyVariable {
  KV_OBJECT(PropertyVariable)

 public:
  bool writeOnly = false;  // the member has no getter
};

class PropertyCategory : public PropertyFeature, public sarvik::PropertyCategory {
  KV_OBJECT(PropertyCategory)
};

class PropertyOrder : public PropertyFeature, public sarvik::PropertyOrder {
  KV_OBJECT(PropertyOrder)
};

class PropertyType : public PropertyFeature, public sarvik::PropertyType {
  KV_OBJECT(PropertyType)
};

class PropertyEnumeration : public PropertyFeature, public sarvik::PropertyEnumeration {
  KV_OBJECT(PropertyEnumeration)
};

class PropertyTip : public PropertyFeature, public sarvik::PropertyTip {
  KV_OBJECT(PropertyTip)
};

class PropertyIcon : public PropertyFeature, public sarvik::PropertyIcon {
  KV_OBJECT(PropertyIcon)
};

class PropertyFlags : public PropertyFeature {
  KV_OBJECT(PropertyFlags)
  KV_MEMBER(Ref<List>, flags, setFlags)  // of PropertyFlag
};

class Serializable : public PropertyFeature, public sarvik::Serializable {
  KV_OBJECT(Serializable)
};

// Documents may hold it; it changes nothing.
class Inspectable : public PropertyFeature {
  KV_OBJECT(Inspectable)
};

}  // namespace sarvik::metadata
