/*
 * Writes live objects as markup, by recursion from write(). An object gets its element, then its
 * members, then its children or items; a member that the context cannot write goes through
 * writeHeld() back into write(). A binding on a member takes the place of its value. On the way
 * the writer notes which elements belong to which object, which ids are needed and which bindings
 * name an id that no longer fits. finish() uses these notes to correct the elements, so it must be
 * called after the whole tree is written.
 */
#include "stage/writing/object_writer.h"

#include "core/error.h"
#include "dashboard/contracts/idock_parts.h"
#include "dashboard/contracts/iinner_children.h"
#include "dashboard/documents/passing_changes.h"
#include "docking/states/collapsed_panel.h"
#include "docking/states/docked_state.h"
#include "kvml/bindings/binding_descriptor.h"
#include "kvml/bindings/binding_registry.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "kvml/creation_policy.h"
#include "kvml/internal_document.h"
#include "kvml/markup/component_ids.h"
#include "registry/component_service.h"
#include "runtime/objects/list_items.h"
#include "stage/writing/descriptor_serializer.h"
#include "toolkit/modelview/layered_surface.h"

namespace sarvik {

namespace {

const QString idAttribute = QStringLiteral("id");

// What a document has in the place of this node.
Node* writtenFor(Node& node) {
  // A surface is replaced by its root container and a placeholder by the content it stands for.
  // Null means that the node leaves no trace at this place, as for a placeholder whose content
  // sits in a collapsed panel.
  if (const auto* surface = dynamic_cast<const LayeredSurface*>(&node)) return surface->rootContainer();
  if (const auto* placeholder = dynamic_cast<const IDockPlaceholder*>(&node)) {
    Container* content = placeholder->orign();
    const bool isOnStrip = content && dynamic_cast<const CollapsedPanel*>(content->parent());
    return isOnStrip ? nullptr : content;
  }
  return isPassingPanel(node) ? nullptr : &node;
}

// The content is kept by the parent, under the node as key; null means that there is nothing left
// to build for it.
const KVMLComponentDescriptor* pendingContentOf(const Node& node) {
  auto* parent = dynamic_cast<IKVMLCreationPolicy*>(node.parent());
  const auto* pending = parent ? parent->childDescriptorsMap().find(&node) : nullptr;
  return pending ? pending->get() : nullptr;
}

// Objects are usual only when they are the very same one; other values may also be loosely equal.
bool isUsual(const Value& value, const Value& usual) {
  if (value.isObject() || usual.isObject()) return value.object() == usual.object();
  return same(value, usual) || looselyEqual(value, usual);
}

// Whether it is as its class makes it, as far as documents tell.
bool isAsNew(const Object& object) {
  // Items or keys of its own make an object differ at once. Members that hold objects are passed
  // over in the comparison, and without a default instance or a table of members the object counts
  // as new.
  if (itemCount(&object) > 0 || (!isList(&object) && !object.keys().empty())) return false;
  const Object* fresh = object.classInfo().defaultInstance();
  const auto* names = storedMembers(object);
  if (!fresh || !names) return true;
  return std::ranges::all_of(*names, [&](Name name) {
    const Value value = object.get(name);
    return value.isObject() || isUsual(value, fresh->get(name));
  });
}

// A member that is transient and cannot be read only sets up others, which are saved in its place.
bool isSpentOnWriting(const Object& object, Name member) {
  const Property* property = object.classInfo().property(member);
  return property && !property->read && property->storage == Storage::Nothing;
}

BindingHandle* bindingOn(Name member, const BindingRegistry::Handles& bindings) {
  const auto found =
      std::ranges::find(bindings, member, [](const auto& each) { return each->targetProperty(); });
  return found == bindings.end() ? nullptr : found->get();
}

// A component's size is what it was asked to be, not what its parent made of it.
bool writeSize(Xml& element, const Object& object, Name name) {
  // True means that the size is dealt with, even if nothing was written; the caller would
  // otherwise go on to write the width or height that the layout produced.
  const bool isWidth = name == "width"_n;
  const auto* component = isWidth || name == "height"_n ? dynamic_cast<const Component*>(&object) : nullptr;
  if (!component) return false;
  if (const Value* before = PassingChanges::before(object, name)) {
    if (!before->isNone()) element.setAttribute(name.text(), before->toText());
    return true;
  }
  const Name share = isWidth ? "percentWidth"_n : "percentHeight"_n;
  const double percent = valueWhenDocked(object, share).value_or(object.get(share)).toNumber();
  const double size = isWidth ? component->explicitWidth() : component->explicitHeight();
  // A percent wins over an explicit size: with 50 percent and an explicit 200, the 200 is not
  // written. If both are NaN the attribute is left out.
  if (!std::isnan(percent))
    SarvikSerializationContext::writePercent(element, name, percent);
  else if (!std::isnan(size))
    element.setAttribute(name.text(), Value(size).toText());
  return true;
}

void putIdFirst(Xml& element, const QString& id) {
  if (element.attribute(idAttribute) == id) return;
  element.removeAttribute(idAttribute);
  // A new attribute goes to the end, so the others are taken off and set again after the id:
  // width, height becomes id, width, height. The copy is needed because removing changes the list.
  const std::vector<Xml::Attribute> others = element.attributes();
  for (const Xml::Attribute& other : others) element.removeAttribute(other.name);
  element.setAttribute(idAttribute, id);
  for (const Xml::Attribute& other : others) element.setAttribute(other);
}

}  // namespace

Ref<Xml> ObjectWriter::write(const Value& value) {
  // The result is null when nothing is to be written for the value, so callers test it before they
  // add it.
  if (value.isDate()) return context_.simpleElement(value.date().time);
  if (const ClassInfo* type = value.classInfo()) return context_.simpleElement(type->fullName());
  if (!value.isObject()) return context_.simpleElement(value);
  Object* object = value.object();
  if (auto* node = dynamic_cast<Node*>(object)) object = writtenFor(*node);
  // A way back to an owner has no end; the owner lays it again when it takes its part.
  if (!object || std::ranges::find(open_, object) != open_.end()) return nullptr;
  // This holds just the objects being written at the moment, from the outermost inwards. An object
  // met again after it was closed is written a second time, which is why elements_ can have
  // several elements for one object.
  open_.push_back(object);
  const Ref<Xml> element = writeObject(*object);
  open_.pop_back();
  return element;
}

Ref<Xml> ObjectWriter::writeObject(Object& object) {
  const Ref<Xml> element = context_.makeElement(object.classInfo());
  elements_.insert(&object, element);
  written_.emplace_back(&object);
  // An id that was not declared is left out here; finish() adds it if a binding turns out to need
  // it. An id that the document has entered for another object is replaced by a new one.
  if (const QString id = runtime_.getIdForObject(&object); !id.isEmpty() && runtime_.isIdDeclared(id))
    element->setAttribute(idAttribute, isOfAnother(id, object) ? giveId(object) : id);
  writeMembers(*element, object);
  if (auto* node = dynamic_cast<Node*>(&object))
    writeChildren(*element, *node);
  else
    for (const Value& item : itemsOf(&object))
      if (const Ref<Xml> written = write(item)) element->add(written);
  return element;
}

void ObjectWriter::writeChildren(Xml& element, Node& node) {
  // Content that is still to be built is written from its descriptors, and the node's live
  // children are then not consulted.
  if (const KVMLComponentDescriptor* pending = pendingContentOf(node)) {
    for (const auto& child : pending->childDescriptors)
      element.add(SarvikDescriptorSerializer(context_).serialize(*child));
  } else if (ComponentService::shouldSerializeChildren(&node)) {
    const auto* nesting = dynamic_cast<const IInnerChildren*>(&node);
    // The cast relies on shouldSerializeChildren() having agreed only to nodes that are
    // containers, apart from those that name their own children.
    for (Node* child : nesting ? nesting->givenChildren() : static_cast<Container&>(node).getChildren())
      if (const Ref<Xml> written = write(child)) element.add(written);
  }
}

// --- members ---

void ObjectWriter::writeMembers(Xml& element, Object& object) {
  const BindingRegistry::Handles declared = BindingRegistry::declared().getBindingsForTarget(&object);
  const BindingRegistry::Handles codeMade = BindingRegistry::codeMade().getBindingsForTarget(&object);
  // Writes the binding on a member, if it has one, and tells whether it did. A declared binding
  // goes before one made by code when both have the same target.
  const auto writeBindingOn = [&](Name member) {
    if (const BindingHandle* binding = bindingOn(member, declared)) {
      writeDeclaredBinding(element, static_cast<const BindingDescriptor&>(*binding));
      return true;
    }
    const BindingHandle* binding = bindingOn(member, codeMade);
    if (binding) writeCodeMadeBinding(element, *binding);
    return binding != nullptr;
  };

  // A plain record has no table of members, so its keys are written, without defaults to compare
  // with. A class derived from it takes the other branch.
  if (&object.classInfo() == &Record::staticClass()) {
    for (Name key : object.keys())
      if (const Value value = object.get(key);
          !writeBindingOn(key) && !context_.writeProperty(element, key, nullptr, value))
        writeHeld(element, key, value);
  } else if (const auto* members = ComponentService::getSerializableComponentProperties(object)) {
    const std::vector<Value>& defaults = defaultsOf(object, *members);
    const auto* component = dynamic_cast<const Component*>(&object);
    for (size_t i = 0; i < members->size(); ++i) {
      const StoredMember& member = (*members)[i];
      // The binding is tried first, so a bound member is written even where its value would not be
      // stored.
      if (writeBindingOn(member.name) || !context_.writesValueOf(member)) continue;
      if (member.style)
        writeStoredStyle(element, object, component, *member.style);
      else
        writeStoredProperty(element, object, *member.property, defaults[i]);
    }
    if (component)
      context_.writeEffects(element, [&](Name trigger) { return component->styles().given(trigger); });
  }
  // What a document has bound stays bound, stored or not.
  for (const auto& binding : declared) {
    const Name member = binding->targetProperty();
    // The test for the attribute keeps bindings that the loop above has already written from being
    // written again.
    if (!element.hasAttribute(member.text()) && !isSpentOnWriting(object, member)) writeBindingOn(member);
  }
}

// Kept under the address of the member table, so objects that share a table share the defaults
// worked out for the first of them. The table must therefore stay in place as long as the writer
// is used.
const std::vector<Value>& ObjectWriter::defaultsOf(const Object& object,
                                                   const std::vector<StoredMember>& members) {
  const auto [place, isNew] = defaults_.try_emplace(&members);
  if (!isNew) return place->second;
  const Object* fresh = object.classInfo().defaultInstance();
  // Styles get an empty value, so that the defaults keep the same index as the members.
  for (const StoredMember& member : members)
    place->second.push_back(fresh && member.property ? storedValue(*fresh, *member.property) : Value());
  return place->second;
}

void ObjectWriter::writeStoredProperty(Xml& element, const Object& object, const Property& property,
                                       const Value& usual) {
  if (writeSize(element, object, property.name)) return;
  const std::optional<Value> docked = valueWhenDocked(object, property.name);
  const Value* before = PassingChanges::before(object, property.name);
  // The value from before a passing change goes first, then the one the object has when docked,
  // and last the one it has now.
  const Value value = before ? *before : docked ? *docked : storedValue(object, property);
  // This comes before the comparison with the default: a size of NaN would pass as usual there,
  // and a percent of 40 beside it would be lost.
  if (property.percentProxy && std::isnan(value.toNumber())) {
    const double percent = object.get(property.percentProxy).toNumber();
    if (!std::isnan(percent)) return context_.writePercent(element, property.name, percent);
  }
  if (isUsual(value, usual)) return;
  // No attribute reads as null; the empty text is nearer to it than a default that says something.
  if (value.isNone() && usual.isText() && !usual.toText().isEmpty())
    element.setAttribute(property.name.text(), QString());
  else if (!context_.writeProperty(element, property.name, &property, value))
    writeHeld(element, property.name, value, usual);
}

// Of a component, the styles that were given to it; others do not tell them from those that they inherit.
void ObjectWriter::writeStoredStyle(Xml& element, const Object& object, bool isComponent,
                                    const StyleInfo& style) {
  // Reads the object and its default instance in the same way, so that the two can be compared;
  // without a default instance the usual value is none.
  const auto styleOf = [&](const Object* client) -> Value {
    if (!client) return {};
    if (!isComponent) return dynamic_cast<const IStyleClient&>(*client).getStyle(style.name);
    const Value* given = static_cast<const Component&>(*client).styles().given(style.name);
    return given ? *given : Value();
  };
  const Value* before = PassingChanges::before(object, style.name);
  const Value value = before ? *before : styleOf(&object);
  if (value.isNone() || value.as<StyleDeclaration>()) return;  // only code makes declarations
  const Value usual = styleOf(object.classInfo().defaultInstance());
  if (!isUsual(value, usual) && !context_.writeStyle(element, style, value))
    writeHeld(element, style.name, value, usual);
}

// An object that says nothing is left out where its owner makes just such a one by itself.
void ObjectWriter::writeHeld(Xml& element, Name name, const Value& value, const Value& usual) {
  // Null comes back for an owner that is still being written, or for a node that has no place in
  // the document; the member is then left out.
  const Ref<Xml> held = write(value);
  if (!held) return;
  const Object* object = value.object();
  const bool isBlank = held->attributes().empty() && held->nodes().empty();
  // Leaving it out is right only if the default is of the same class and as new itself. A blank
  // source of bindings stays, because finish() may still have to put an id on its element.
  if (isBlank && usual.isObject() && &usual.object()->classInfo() == &object->classInfo() &&
      isAsNew(*usual.object()) && !KVMLBindingUtils::isBindingSource(object))
    return;
  context_.addMember(element, name, held);
}

// --- bindings ---

// As it was read; finish() changes it where the source has come by another id.
void ObjectWriter::writeDeclaredBinding(Xml& element, const BindingDescriptor& binding) {
  context_.writeBinding(element, binding);
  Object* source = binding.source();
  sources_.emplace_back(source);
  if (!source) return;
  const Value* entered = runtime_.internalDocument().find(binding.sourceObjectId());
  // The correction waits for finish(), because the source may be written later than this binding,
  // and whether it is written at all decides what happens.
  if (!entered || entered->object() != source) pasted_.push_back({&element, &binding, source});
}

// For a source a with property text, the attribute becomes {a.text}; without a source property it
// is {a}.
static void writeSource(Xml& element, const BindingHandle& binding, QString path) {
  if (binding.sourceProperty()) path += u'.' + binding.sourceProperty().text();
  element.setAttribute(binding.targetProperty().text(), u'{' + path + u'}');
}

void ObjectWriter::writeCodeMadeBinding(Xml& element, const BindingHandle& binding) {
  if (!binding.source())
    throw Error(QStringLiteral("Cannot serialize dynamic binding. Source object is NULL"));
  writeSource(element, binding, enterId(*binding.source()));
  // A target that is not a node gets an id as well, whether or not it had one.
  if (!dynamic_cast<Node*>(binding.target())) enterId(*binding.target());
  sources_.emplace_back(binding.source());
}

// An id that the document had before its object was pasted stays with the first one.
bool ObjectWriter::isOfAnother(const QString& id, const Object& object) const {
  const Value* entered = runtime_.internalDocument().find(id);
  return entered && entered->object() != &object;
}

// An id is kept if it is free or already the object's own; otherwise one is generated that the
// document does not contain. In both cases it is noted for finish(), which is what brings it into
// the markup.
QString ObjectWriter::giveId(Object& object) {
  QString id = runtime_.getIdForObject(&object);
  if (id.isEmpty() || isOfAnother(id, object)) {
    const InternalDocument& document = runtime_.internalDocument();
    id = generateComponentId([&](const QString& each) { return document.contains(each); });
    runtime_.registerIdForObject(&object, id);
  }
  neededIds_.insert(&object, id);
  return id;
}

// Unlike giveId() alone, this also enters the object in the document, unless the id is there
// already.
QString ObjectWriter::enterId(Object& object) {
  const QString id = giveId(object);
  if (InternalDocument& document = runtime_.internalDocument(); !document.contains(id))
    document.insert(id, &object);
  return id;
}

void ObjectWriter::finish() {
  // Has to run before the ids are placed, since giveId() can add to them. A source that was not
  // written here leaves its binding as it was read.
  for (const auto& [element, binding, source] : pasted_)
    if (elements_.contains(source)) writeSource(*element, *binding, giveId(*source));
  for (const auto& [object, id] : neededIds_.asKeyValueRange())
    for (const Ref<Xml>& element : elements_.values(object)) putIdFirst(*element, id);
}

}  // namespace sarvik
