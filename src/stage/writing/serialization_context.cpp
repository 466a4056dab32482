/*
 * Gives elements their names and chooses the form in which a value is written: an attribute where
 * that reads back as the same value, otherwise a child element made by simpleElement() and hung in
 * by addMember(). writeProperty() and writeStyle() return true when nothing is left to do, even if
 * they wrote nothing, and false when the caller has to write the value as an object. Secret
 * members go through the shared PasswordWriter. declareNamespaces() belongs at the end, when the
 * tree has its final elements.
 */
#include "stage/writing/serialization_context.h"

#include <QRegularExpression>

#include "core/error.h"
#include "core/factory.h"
#include "core/function.h"
#include "core/stored_as.h"
#include "core/xml_walk.h"
#include "dashboard/documents/document_password.h"
#include "kvml/bindings/binding_descriptor.h"
#include "kvml/markup/simple_classes.h"
#include "kvml/markup/text_values.h"
#include "runtime/objects/stored_members.h"
#include "runtime/objects/written_as.h"
#include "toolkit/component.h"

namespace sarvik {

namespace {

bool isNaN(const Value& value) {
  return value.isNumber() && std::isnan(value.toNumber());
}

// Whether an attribute of a member without declared type reads back as this value.
bool survivesUntyped(const Value& value) {
  // Infinite numbers and not-a-number fail, and so does a text that untypedFromText() would turn
  // into something other than a text.
  if (value.isNumber()) return std::isfinite(value.toNumber());
  return !value.isText() || untypedFromText(value.toText()).isText();
}

bool looksLikeBinding(const Value& value) {
  return value.isText() && BindingDescriptor::isExpression(value.toText());
}

// The keys of a row may be anything; written as they are, they would make the whole document unreadable.
void checkKey(Name key) {
  // The whole key must match: a letter or underscore first, then letters, digits, underscores,
  // dots or hyphens. So "Q1.total" passes, while "2024", "a b" and "a:b" fail. The lookahead
  // refuses just "xmlns" itself, which would declare a namespace; "xmlnsA" passes. \z is used
  // because $ would also accept a line break at the end.
  static const QRegularExpression allowed(QStringLiteral("\\A(?!xmlns\\z)[\\p{L}_][\\p{L}\\d_.-]*\\z"));
  if (!allowed.match(key.text()).hasMatch())
    throw Error(QStringLiteral("'%1' cannot be the name of a member in a document").arg(key.text()));
}

// A factory counts as the class it generates. Null means that the value names no class.
const ClassInfo* namedClass(const Value& value) {
  const auto* factory = value.as<ClassFactory>();
  return factory ? factory->generator() : value.classInfo();
}

}  // namespace

Ref<Xml> SarvikSerializationContext::makeElement(const ClassInfo& type) {
  // A WrittenAs among the type's own features goes before the names in the registry.
  if (const auto* other = type.ownFeatures().find<WrittenAs>())
    return makeElement(QLatin1String(other->prefix), QLatin1String(other->element));
  const NodeMetadata& node = registry_.getNodeMetadata(type);
  return makeElement(node.namespacePrefix, node.nodeName);
}

Ref<Xml> SarvikSerializationContext::makeElement(const QString& prefix, const QString& name) {
  return make<Xml>(name, registry_.getMetadataFromNamespacePrefix(prefix).uri(), prefix);
}

// From the finished tree: not every element that was made is in it.
void SarvikSerializationContext::declareNamespaces(Xml& root) const {
  // "mx" is declared even if no element uses it; the other prefixes follow once each, in the order
  // in which the walk meets them.
  QStringList prefixes = {QStringLiteral("mx")};
  const auto note = [&](const Xml& node) {
    if (node.isElement() && !prefixes.contains(node.prefix())) prefixes << node.prefix();
  };
  walk(root, note, [](const Xml&) {});
  for (const QString& prefix : prefixes)
    root.declareNamespace(prefix, registry_.getMetadataFromNamespacePrefix(prefix).uri());
}

// An empty "mx:String" reads as null, an empty "mx:Number" as not-a-number.
static Ref<Xml> withContent(Ref<Xml> element, const Value& value) {
  if (value.isNone() || isNaN(value)) return element;
  // The attribute value="" keeps an empty text apart from null, for which the element stays bare.
  if (const QString text = value.toText(); text.isEmpty())
    element->setAttribute(QStringLiteral("value"), text);
  else
    element->setText(text);
  return element;
}

Ref<Xml> SarvikSerializationContext::simpleElement(const Value& value) {
  // Whatever is neither number nor boolean becomes a "String", so none gives an empty "mx:String",
  // which reads as null.
  const QString name = value.isNumber() ? "Number" : value.isBoolean() ? "Boolean" : "String";
  return withContent(makeElement(QStringLiteral("mx"), name), value);
}

Ref<Xml> SarvikSerializationContext::simpleElement(const ClassInfo& type, const Value& value) {
  return withContent(makeElement(type), value);
}

void SarvikSerializationContext::addMember(Xml& element, Name name, Ref<Xml> content) {
  // The member's element takes the namespace of its owner: "label" in an "mx:Button" becomes
  // "mx:label".
  element.add(make<Xml>(name.text(), element.uri(), element.prefix()))->add(std::move(content));
}

bool SarvikSerializationContext::writeProperty(Xml& element, Name name, const Property* declared,
                                               const Value& value) {
  if (value.isNone()) return true;
  // Comes after the test for none, so a bad key without a value is passed over, while one with a
  // value ends the write with an Error.
  if (!declared) checkKey(name);
  // A member declared as Date is left out but still counts as written. In other cases the second
  // call gets a number, so it cannot come back here.
  if (value.isDate()) {
    // Documents have no form for dates: where no type is declared, the instant is kept as its number.
    return (declared && declared->type() == u"Date") ||
           writeProperty(element, name, declared, value.date().time);
  }
  const auto* secret = declared ? declared->features.find<DocumentPassword::Holder>() : nullptr;
  // Must stand before the general case for simple values, which would write the password readable.
  if (secret && value.isSimple()) {
    passwords_.write(element, name.text(), value.toText(), *secret);
    return true;
  }
  if (value.isSimple()) {
    const bool readsBack = (declared && isSimpleProperty(*declared)) || survivesUntyped(value);
    // A text in braces would be read as a binding if it stood in an attribute, and an "id"
    // attribute would name the object itself. Both go into an element, as in
    // <mx:text><mx:String>{a}</mx:String></mx:text>.
    if (readsBack && !looksLikeBinding(value) && name != "id"_n)
      element.setAttribute(name.text(), value.toText());
    else
      addMember(element, name, simpleElement(value));
    return true;
  }
  if (const ClassInfo* type = namedClass(value)) {
    element.setAttribute(name.text(), type->fullName());
    return true;
  }
  // From here on the answer is true even for a function that is not written; with false the caller
  // would take it for an object.
  if (!value.as<Function>()) return false;
  // Documents can name a method of the owner. Other functions are the running program's.
  if (const QString method = value.toText(); declared && declared->owner->method(Name::known(method)))
    element.setAttribute(name.text(), method);
  return true;
}

bool SarvikSerializationContext::writeStyle(Xml& element, const StyleInfo& style, const Value& value) {
  if (value.isNone() || value.as<Function>()) return true;
  // Tested before the colours, so that a text in braces is kept as it is and not converted to a
  // number.
  if (looksLikeBinding(value))
    addMember(element, style.name, simpleElement(value));
  else if (value.isText() && style.type == StyleType::Color)
    element.setAttribute(style.name.text(), QString::number(toColorNumber(value)));
  else if (value.isSimple())
    element.setAttribute(style.name.text(), value.toText());
  else if (const ClassInfo* type = namedClass(value))
    element.setAttribute(style.name.text(), type->fullName());
  else
    return false;
  return true;
}

void SarvikSerializationContext::writeEffects(Xml& element, const std::function<const Value*(Name)>& given) {
  // Goes through the effects of Component itself, whatever the class of the element. Effects that
  // are not given as a text are skipped.
  for (Name trigger : Component::staticClass().ownEffects())
    if (const Value* effect = given(trigger); effect && effect->isText())
      element.setAttribute(trigger.text(), effect->toText());
}

bool SarvikSerializationContext::writesValueOf(const StoredMember& member) {
  // The value of a member meant only for bindings is still written if its property has a StoredAs
  // feature.
  return !member.bindingOnly || (member.property && member.property->features.find<StoredAs>());
}

void SarvikSerializationContext::writePercent(Xml& element, Name name, double percent) {
  element.setAttribute(name.text(), Value(percent).toText() + u'%');
}

void SarvikSerializationContext::writeBinding(Xml& element, const BindingDescriptor& binding) {
  // The Error ends the whole write, not just this binding: serialize() then returns an empty text
  // and leaves the message with the runtime.
  if (binding.targetObjectId().isEmpty())
    throw Error(QStringLiteral("Target id should not be null when serializing property or style"));
  element.setAttribute(binding.targetProperty().text(), binding.expression());
}

}  // namespace sarvik
