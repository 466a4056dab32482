#pragma once

#include <QMultiHash>
#include <unordered_map>

#include "kvml/ikvml_runtime.h"
#include "runtime/objects/stored_members.h"
#include "stage/writing/serialization_context.h"

namespace sarvik {

class BindingHandle;
class Node;

// Makes the elements of live objects, for one write: the members that differ from a new object's, bindings in
// braces, children and items. Sources of bindings that code made get ids, which they keep, and so do pasted
// objects whose ids the document has for others.
class ObjectWriter {
 public:
  ObjectWriter(IKVMLRuntime& runtime, SarvikSerializationContext& context)
      : runtime_(runtime), context_(context) {}

  Ref<Xml> write(const Value& value);  // none for a component that is not written

  // An object that several members hold is written at each of them.
  qsizetype timesWritten(const Object* object) const { return elements_.count(object); }
  // What the bindings that were written so far read.
  const std::vector<Ref<Object>>& bindingSources() const { return sources_; }
  // Whether one of them isn't what the document has under the id that the binding names.
  bool readsPasted() const { return !pasted_.empty(); }
  void finish();  // puts the ids that were given meanwhile on their elements

 private:
  Ref<Xml> writeObject(Object& object);
  void writeChildren(Xml& element, Node& node);
  void writeMembers(Xml& element, Object& object);
  void writeStoredProperty(Xml& element, const Object& object, const Property& property, const Value& usual);
  void writeStoredStyle(Xml& element, const Object& object, bool isComponent, const StyleInfo& style);
  void writeHeld(Xml& element, Name name, const Value& value, const Value& usual = {});
  void writeCodeMadeBinding(Xml& element, const BindingHandle& binding);
  void writeDeclaredBinding(Xml& element, const BindingDescriptor& binding);
  bool isOfAnother(const QString& id, const Object& object) const;
  QString giveId(Object& object);   // one that no other object has
  QString enterId(Object& object);  // likewise, and the document finds the object by it from now on
  const std::vector<Value>& defaultsOf(const Object& object, const std::vector<StoredMember>& members);

  IKVMLRuntime& runtime_;
  SarvikSerializationContext& context_;
  QMultiHash<const Object*, Ref<Xml>> elements_;
  std::vector<Ref<Object>> written_;  // no other object may get the address of one
  std::vector<const Object*> open_;   // whose elements are being written, the outermost first
  std::vector<Ref<Object>> sources_;
  QHash<const Object*, QString> neededIds_;
  struct PastedBinding {
    Ref<Xml> element;
    Ref<const BindingDescriptor> binding;
    Ref<Object> source;
  };
  std::vector<PastedBinding> pasted_;  // those whose source isn't what the document has under its id
  std::unordered_map<const void*, std::vector<Value>> defaults_;  // by list of members
};

}  // namespace sarvik
