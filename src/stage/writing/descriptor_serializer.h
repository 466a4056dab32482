#pragma once

#include "kvml/markup/kvml_component_descriptor.h"
#include "stage/writing/serialization_context.h"

namespace sarvik {

// Writes what has not been created yet, like the content of a page that was never opened, from what was read
// for it. Nothing is compared with defaults. Values of members that are not stored are left out; bindings
// never are.
class SarvikDescriptorSerializer {
 public:
  explicit SarvikDescriptorSerializer(SarvikSerializationContext& context) : context_(context) {}

  Ref<Xml> serialize(const KVMLComponentDescriptor& descriptor);

 private:
  void writeMembers(Xml& element, const KVMLComponentDescriptor& descriptor);
  void writeProperty(Xml& element, Name name, const Property* declared, const Value& value);
  void writeStyle(Xml& element, const StyleInfo& style, const Value& value);
  void writeNested(Xml& element, Name name, const Value& value);

  SarvikSerializationContext& context_;
};

}  // namespace sarvik
