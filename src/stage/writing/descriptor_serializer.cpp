/*
 * Rebuilds markup from descriptors by recursion from serialize(): an element is made first, then
 * gets its members, its bindings and its child descriptors in their order. A member's value is
 * offered to the shared context, which answers false when it has not written it. writeNested()
 * then takes the value as a descriptor and sends it back through serialize().
 */
#include "stage/writing/descriptor_serializer.h"

#include "core/error.h"
#include "dashboard/documents/document_password.h"
#include "kvml/markup/simple_classes.h"
#include "runtime/objects/stored_members.h"

namespace sarvik {

Ref<Xml> SarvikDescriptorSerializer::serialize(const KVMLComponentDescriptor& descriptor) {
  // A simple class is written from its value alone; its id, members and children are not looked
  // at.
  if (isSimpleClass(*descriptor.type)) return context_.simpleElement(*descriptor.type, descriptor.value);
  const Ref<Xml> element = context_.makeElement(*descriptor.type);
  if (descriptor.isIdDeclared) element->setAttribute(QStringLiteral("id"), descriptor.id);
  writeMembers(*element, descriptor);
  // Bindings get a pass of their own, since writeMembers() skips members whose value is not stored
  // and would lose a binding on one of them.
  for (const MemberMap* members : {&descriptor.propertyDescriptors, &descriptor.styleDescriptors})
    for (const auto& [name, value] : *members)
      if (const auto* binding = value.as<BindingDescriptor>()) context_.writeBinding(*element, *binding);
  for (const auto& child : descriptor.childDescriptors) element->add(serialize(*child));
  return element;
}

// The members of the class, not of its default instance: there, all that is stored only once it is set would
// be missing.
void SarvikDescriptorSerializer::writeMembers(Xml& element, const KVMLComponentDescriptor& descriptor) {
  const MemberMap& properties = descriptor.propertyDescriptors;
  if (descriptor.type == &Record::staticClass())
    for (const auto& [name, value] : properties) writeProperty(element, name, nullptr, value);
  const auto* members = serializableMembers(*descriptor.type);
  if (!members) return;
  for (const StoredMember& member : *members) {
    const Value* value = (member.style ? descriptor.styleDescriptors : properties).find(member.name);
    // A numeric percent wins over the plain value: with 50 under the proxy and 300 under the
    // member, writePercent() gets the 50 and the 300 is dropped. NaN counts as no percent.
    const Value* percent = member.style ? nullptr : properties.find(member.property->percentProxy);
    if (!context_.writesValueOf(member)) continue;
    if (percent && percent->isNumber() && !std::isnan(percent->toNumber()))
      context_.writePercent(element, member.name, percent->toNumber());
    else if (value && member.style)
      writeStyle(element, *member.style, *value);
    else if (value)
      writeProperty(element, member.name, member.property, *value);
  }
  if (descriptor.isVisual())
    context_.writeEffects(element, [&](Name trigger) { return descriptor.styleDescriptors.find(trigger); });
}

void SarvikDescriptorSerializer::writeProperty(Xml& element, Name name, const Property* declared,
                                               const Value& value) {
  // A password may stand in an element of its own.
  const auto* nested = value.as<KVMLComponentDescriptor>();
  // Unwrapped before the context sees it, so that the value itself is written and not the element
  // that held it.
  if (nested && declared && declared->features.find<DocumentPassword::Holder>())
    return writeProperty(element, name, declared, nested->value);
  if (!context_.writeProperty(element, name, declared, value)) writeNested(element, name, value);
}

void SarvikDescriptorSerializer::writeStyle(Xml& element, const StyleInfo& style, const Value& value) {
  if (!context_.writeStyle(element, style, value)) writeNested(element, style.name, value);
}

void SarvikDescriptorSerializer::writeNested(Xml& element, Name name, const Value& value) {
  if (value.as<BindingDescriptor>()) return;
  const auto* nested = value.as<KVMLComponentDescriptor>();
  // What is neither a binding nor a descriptor cannot be nested; the error ends the write instead
  // of dropping the value silently.
  if (!nested) throw Error(QStringLiteral("Unexpected argument type for 'component' parameter"));
  context_.addMember(element, name, serialize(*nested));
}

}  // namespace sarvik
