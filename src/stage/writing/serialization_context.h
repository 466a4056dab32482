#pragma once

#include "core/class_info.h"
#include "core/xml.h"
#include "kvml/markup/marshalling_metadata_registry.h"
#include "stage/writing/password_writer.h"

namespace sarvik {

class BindingDescriptor;
struct StoredMember;

// What the writer of live objects and the writer of descriptors share during one write: the names of
// elements, and the forms in which values read back as what they were.
class SarvikSerializationContext {
 public:
  explicit SarvikSerializationContext(const MarshallingMetadataRegistry& registry) : registry_(registry) {}

  Ref<Xml> makeElement(const ClassInfo& type);  // an Error for a class without element
  Ref<Xml> makeElement(const QString& prefix, const QString& name);
  Ref<Xml> simpleElement(const Value& value);  // "mx:String", "mx:Number", "mx:Boolean"
  Ref<Xml> simpleElement(const ClassInfo& type, const Value& value);  // "mx:int" too
  void declareNamespaces(Xml& root) const;
  PasswordWriter& passwords() { return passwords_; }

  // These write what is no object of its own: none, texts, numbers, classes, factories of classes and named
  // methods. They return false for anything else, which needs addMember().
  bool writeProperty(Xml& element, Name name, const Property* declared, const Value& value);
  bool writeStyle(Xml& element, const StyleInfo& style, const Value& value);
  void addMember(Xml& element, Name name, Ref<Xml> content);
  // The names of the effects that a component plays. `given` answers for one of its styles.
  static void writeEffects(Xml& element, const std::function<const Value*(Name)>& given);

  static bool writesValueOf(const StoredMember& member);  // else only a binding on it
  static void writePercent(Xml& element, Name name, double percent);
  static void writeBinding(Xml& element, const BindingDescriptor& binding);

 private:
  const MarshallingMetadataRegistry& registry_;
  PasswordWriter passwords_{registry_};
};

}  // namespace sarvik
