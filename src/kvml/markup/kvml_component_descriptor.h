#pragma once

#include "core/record.h"
#include "kvml/bindings/binding_descriptor.h"

namespace sarvik {

// What a document says about one object, with all texts converted. The object is made from it, at once or
// when a container shows it first, and maybe more than once; it doesn't change afterwards.
struct KVMLComponentDescriptor : Object {
  KV_OBJECT(KVMLComponentDescriptor)

 public:
  KVMLComponentDescriptor() = default;
  explicit KVMLComponentDescriptor(const ClassInfo& type) : type(&type) {}

  bool isVisual() const;

  const ClassInfo* type = nullptr;
  QString id;
  bool isIdDeclared = false;  // false: made up, for a binding's sake
  Value value;                // the content of an element without properties
  // Simple values, bindings and descriptors of nested objects. Effects are styles named after their triggers.
  MemberMap propertyDescriptors;
  MemberMap styleDescriptors;
  // Child components, or the items of a list.
  std::vector<Ref<KVMLComponentDescriptor>> childDescriptors;
};

// All that a document holds.
struct KVMLDeserializerResult : Object {
  KV_OBJECT(KVMLDeserializerResult)

 public:
  Ref<KVMLComponentDescriptor> rootVisualComponentDescriptor;
  std::vector<Ref<KVMLComponentDescriptor>> rootNonVisualComponentDescriptors;
  QString script;                                                      // null without one
  QHash<QString, Ref<KVMLComponentDescriptor>> descriptorLookupTable;  // by id
  std::vector<Ref<BindingDescriptor>> allBindingDescriptors;
};

}  // namespace sarvik
