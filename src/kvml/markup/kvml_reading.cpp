/*
 * Turns a document into descriptors in small steps, so that a caller can pause between them. The
 * opened elements form a stack: open() pushes one and reads its attributes, later steps take the
 * children of the topmost one by one, and close() pops it when none are left. A parent holds a
 * child's descriptor from its opening on, and it fills up in place. Bindings wait with their
 * element until close() settles its id, and only then reach the result.
 */
#include "kvml/markup/kvml_reading.h"

#include <QLoggingCategory>

#include "core/class_info.h"
#include "core/error.h"
#include "core/numbers.h"
#include "core/observable_list.h"
#include "kvml/markup/component_ids.h"
#include "kvml/markup/marshalling_metadata_registry.h"
#include "kvml/markup/simple_classes.h"
#include "kvml/markup/text_values.h"
#include "kvml/markup/unknown_component_renderer.h"
#include "toolkit/component.h"

namespace sarvik {

namespace {

Q_LOGGING_CATEGORY(markupOutput, "sarvik.markup", QtWarningMsg)

int countElements(const Xml& element) {
  // The element itself counts, text doesn't: one with two childless elements and a text gives 3.
  int count = 1;
  for (const auto& node : element.nodes())
    if (node->isElement()) count += countElements(*node);
  return count;
}

bool isCollection(const ClassInfo& type) {
  return type.isA(List::staticClass()) || type.isA(ObservableList::staticClass());
}

// Every member of a plain object is a property.
bool isPlainObject(const ClassInfo& type) {
  // Compares the very class, so a class derived from Record still has to declare its members.
  return &type == &Record::staticClass();
}

bool hasStyles(const ClassInfo& type) {
  return type.isA(IStyleClient::staticClass());
}

// Documents write one style in either spelling, and each class declares one of them.
Name memberName(const ClassInfo& type, const QString& name) {
  // The name is swapped only if the class lacks the spelling that the document uses; a class with
  // both keeps them apart.
  if (name == u"disabledColor" && !type.style("disabledColor"_n)) return "diasbledColor"_n;
  if (name == u"diasbledColor" && !type.style("diasbledColor"_n)) return "disabledColor"_n;
  return Name::known(name);
}

// Where a class declares a style anew, documents keep to the type that its farthest base gave it.
const StyleInfo& firstDeclaration(const ClassInfo& type, const StyleInfo& style) {
  // Kept by address, so a StyleInfo must stay where it is for as long as documents are read.
  static QHash<const StyleInfo*, const StyleInfo*> known;
  const StyleInfo*& first = known[&style];
  if (first) return *first;
  first = &style;
  for (const ClassInfo* base : type.bases())
    for (const StyleInfo& other : base->ownStyles())
      if (other.name == style.name) first = &other;
  // Each match replaced the one before, so the last one in the order of bases() has won. A style
  // that no base declares stands for itself.
  return *first;
}

bool isEffect(const QString& name) {
  static const QSet<QString> names = {"Blur",   "Dissolve", "Fade",     "Glow",     "Iris",      "Move",
                                      "Resize", "Rotate",   "WipeDown", "WipeLeft", "WipeRight", "WipeUp"};
  return names.contains(name);
}

}  // namespace

KVMLReading::KVMLReading(KVMLDeserializer& reader, const QString& markup)
    : reader_(&reader), parse_(Xml::parseInSteps(markup)) {}

KVMLReading::KVMLReading(KVMLDeserializer& reader, Ref<Xml> document)
    : reader_(&reader), parse_([document] { return document; }) {}

void KVMLReading::parseFurther() {
  document_ = parse_();
  // Parsing isn't finished yet; read() still returns true, and the next step goes on with it.
  if (!document_) return;
  elements_ = countElements(*document_);
  result_->rootVisualComponentDescriptor = openVisual(*document_);
  // A root that the reader drops comes back as null and ends in the same error as a root that
  // isn't visual.
  if (!result_->rootVisualComponentDescriptor || !result_->rootVisualComponentDescriptor->isVisual())
    throw Error(QStringLiteral("The root element '%1' is no visual component").arg(document_->name()));
}

bool KVMLReading::step() {
  try {
    return read();
  } catch (const Error& error) {
    // Errors from parsing come before any place is set, and a tree may carry no line numbers; both
    // leave unchanged. Otherwise the line is put in front and the error number kept for callers
    // that test it.
    if (!place_ || place_->line() == 0) throw;
    throw Error(QStringLiteral("Line %1: %2").arg(place_->line()).arg(error.text()), error.number());
  }
}

bool KVMLReading::read() {
  if (!document_) {
    parseFurther();
    return true;
  }
  // Already empty after the first element if the root became a placeholder, which is never pushed.
  if (opened_.empty()) return false;
  Open& open = opened_.back();
  // Closing takes a step of its own. With the root closed the stack is empty, and this step
  // already reports the end.
  if (open.next == open.element->nodes().size()) {
    close();
    return !opened_.empty();
  }
  const Xml& node = *open.element->nodes()[open.next++];
  // A text node is reported at the line of the element around it.
  place_ = node.isElement() ? &node : open.element;
  readChild(open, node);
  return true;
}

// --- elements ---

Ref<KVMLComponentDescriptor> KVMLReading::open(const Xml& element) {
  // Set before the class is looked up, so that an unknown element is reported at its own line.
  place_ = &element;
  const ClassInfo& type = MarshallingMetadataRegistry::instance().getClass(element.uri(), element.name());
  auto descriptor = make<KVMLComponentDescriptor>(type);
  Open& open = opened_.emplace_back();
  open.element = &element;
  open.descriptor = descriptor;
  readAttributes(open);
  if (isSimpleClass(type)) {
    QString text = element.content();
    if (text.isEmpty()) text = element.attribute(QStringLiteral("value"));
    descriptor->value = contentFromText(type, text.isNull() ? QStringLiteral("") : text);
    // The content has been used up as the value, so the next step closes the element without
    // reading its nodes as children.
    open.next = element.nodes().size();
  }
  return descriptor;
}

// None for an element that the reader leaves out.
Ref<KVMLComponentDescriptor> KVMLReading::openVisual(const Xml& element) {
  if (reader_->isDropped(element)) return nullptr;
  try {
    return open(element);
  } catch (const Error& error) {
    // An unknown class fails before anything is pushed, so the stack needs no repair here. The
    // placeholder isn't pushed either, and the children of the unknown element are not read as
    // components.
    if (error.number() != MarshallingMetadataRegistry::unknownElement || !reader_->ignoreUnmappedClasses())
      throw;
    return UnknownComponentRenderer::describe(element);
  }
}

void KVMLReading::close() {
  const Open done = std::move(opened_.back());
  opened_.pop_back();
  ++finished_;
  KVMLComponentDescriptor& descriptor = *done.descriptor;
  auto& table = result_->descriptorLookupTable;
  // Bindings find their target by id, so an element with bindings but no id gets one made up,
  // shared by them all. An element without bindings stays without.
  if (!done.bindings.empty() && descriptor.id.isEmpty())
    descriptor.id = generateComponentId([&](const QString& id) { return table.contains(id); });
  for (const auto& binding : done.bindings) {
    binding->setTargetObjectId(descriptor.id, descriptor.isIdDeclared);
    result_->allBindingDescriptors.push_back(binding);
  }
  // Children close before their parents. If two elements declare the same id, the one that closes
  // later replaces the other in the table.
  if (!descriptor.id.isEmpty()) table.insert(descriptor.id, done.descriptor);
}

void KVMLReading::readChild(Open& open, const Xml& child) {
  KVMLComponentDescriptor& descriptor = *open.descriptor;
  const ClassInfo& type = *descriptor.type;
  if (!child.isElement() && !descriptor.isVisual()) return;
  if (!child.isElement())
    throw Error(QStringLiteral("Text has no place in '%1': '%2'").arg(open.element->name(), child.content()));
  // The order of the tests decides what a child means: a property wins over a style of the same
  // name, and both win over a child component.
  if (isPlainObject(type)) return readMember(open, Kind::Property, child.name(), child, untypedFromText);

  const Name name = memberName(type, child.name());
  if (const Property* property = type.property(name))
    return readMember(open, Kind::Property, name, child,
                      [&](const QString& text) { return propertyFromText(type, *property, text); });
  if (const StyleInfo* style = type.style(name); style && hasStyles(type))
    return readMember(open, Kind::Style, name, child, [&](const QString& text) {
      return styleFromText(firstDeclaration(type, *style).type, text);
    });
  if (descriptor.isVisual()) return readVisualChild(open, child);
  if (!isCollection(type))
    throw Error(
        QStringLiteral("Node '%1' should not be a child of '%2'").arg(child.name(), open.element->name()));
  // Opened without openVisual(), so an unknown class in a list is an error even when the reader
  // ignores unmapped classes.
  descriptor.childDescriptors.push_back(this->open(child));
}

void KVMLReading::readVisualChild(Open& open, const Xml& child) {
  // Has to be taken before openVisual(), which pushes the child and would make the size 2 for a
  // child of the root.
  const bool isRoot = opened_.size() == 1;
  if (child.name() == u"Script") {
    if (!isRoot)
      throw Error(QStringLiteral("Script element can only be defined inside root visual component"));
    // Several scripts are joined by line breaks in document order; the first gets none in front.
    if (!result_->script.isNull()) result_->script += u'\n';
    result_->script += child.content();
    return;
  }
  const Ref<KVMLComponentDescriptor> descriptor = openVisual(child);
  if (!descriptor) return;
  if (descriptor->isVisual())
    open.descriptor->childDescriptors.push_back(descriptor);
  else if (isRoot)
    result_->rootNonVisualComponentDescriptors.push_back(descriptor);
  else
    throw Error(QStringLiteral("Invalid property '%1' for class '%2'")
                    .arg(child.name(), Value(*open.descriptor->type).toText()));
}

template <class Convert>
void KVMLReading::readMember(Open& open, Kind kind, Name name, const Xml& element, const Convert& convert) {
  KVMLComponentDescriptor& descriptor = *open.descriptor;
  MemberMap& members = kind == Kind::Property ? descriptor.propertyDescriptors : descriptor.styleDescriptors;
  const Xml* nested = element.first();
  // A nested element that the reader drops leaves the member unset instead of storing null.
  if (!nested)
    members[name] = toValue(open, kind, name, element.content(), convert);
  else if (!reader_->isDropped(*nested))
    members[name] = this->open(*nested);
}

// --- attributes ---

void KVMLReading::readAttributes(Open& open) {
  KVMLComponentDescriptor& descriptor = *open.descriptor;
  const ClassInfo& type = *descriptor.type;
  for (const Xml::Attribute& attribute : open.element->attributes()) {
    const QString& text = attribute.value;
    const Name name = isPlainObject(type) ? Name(attribute.name) : memberName(type, attribute.name);
    // Tested first, so even on a plain object the attribute names the descriptor and becomes no
    // property. An empty id counts as undeclared, and close() may make one up.
    if (attribute.name == u"id") {
      descriptor.id = text;
      descriptor.isIdDeclared = !text.isEmpty();
    } else if (isPlainObject(type)) {
      descriptor.propertyDescriptors[name] = toValue(open, Kind::Property, name, text, untypedFromText);
    } else if (const Property* property = type.property(name)) {
      readPropertyAttribute(open, *property, text);
    } else if (const StyleInfo* style = type.style(name)) {
      readStyleAttribute(open, *style, text);
    } else if (descriptor.isVisual() && type.hasEffect(name) && !type.hasEvent(name)) {
      if (!isEffect(text)) throw Error(QStringLiteral("'%1' is not a valid effect").arg(attribute.name));
      descriptor.styleDescriptors[name] = text;
    } else if (!isSimpleClass(type)) {
      qCDebug(markupOutput).noquote()
          << QStringLiteral("Line %1: '%2' takes no '%3'")
                 .arg(QString::number(open.element->line()), open.element->name(), attribute.name);
    }
  }
}

void KVMLReading::readPropertyAttribute(Open& open, const Property& property, const QString& text) {
  MemberMap& properties = open.descriptor->propertyDescriptors;
  // A percentage such as 50% goes to the proxy property as a number, and the property itself stays
  // unset. A percent sign at the very start doesn't count.
  if (property.percentProxy && text.indexOf(u'%') > 0)
    properties[property.percentProxy] = parseFloat(text);
  else
    properties[property.name] = toValue(open, Kind::Property, property.name, text, [&](const QString& plain) {
      return propertyFromText(*open.descriptor->type, property, plain);
    });
}

void KVMLReading::readStyleAttribute(Open& open, const StyleInfo& style, const QString& text) {
  const ClassInfo& type = *open.descriptor->type;
  if (!hasStyles(type))
    throw Error(QStringLiteral("style elements are not allowed for class %1 since it's not an instance of %2")
                    .arg(Value(type).toText(), IStyleClient::staticClass().shortName()));
  // The reader's hook sees plain text only. A binding bypasses it, as toValue() returns before
  // converting, so the hook can't leave out a bound style.
  const Value value = toValue(open, Kind::Style, style.name, text, [&](const QString& plain) {
    return reader_->attributeStyle(style.name, firstDeclaration(type, style).type, plain);
  });
  if (!value.isUndefined()) open.descriptor->styleDescriptors[style.name] = value;
}

template <class Convert>
Value KVMLReading::toValue(Open& open, Kind kind, Name name, const QString& text, const Convert& convert) {
  if (!BindingDescriptor::isExpression(text)) return convert(text);
  // The descriptor goes to two places: into the member, as its value, and into the element's list,
  // from which close() gives it the target id.
  return open.bindings.emplace_back(make<BindingDescriptor>(kind, name, text));
}

}  // namespace sarvik
