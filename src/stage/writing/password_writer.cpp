/*
 * Replaces readable passwords by their stored form, or takes them out when they would be lost by
 * saving. write() does this for one member while its element is being made. protectInTexts() goes
 * over a finished tree and looks only into its texts: protectedMarkup() parses those that hold
 * markup, calls protectInTexts() again for the texts inside them, and lets protectMembers() send
 * the passwords found there through write().
 */
#include "stage/writing/password_writer.h"

#include "connectors/notices.h"
#include "kvml/bindings/binding_descriptor.h"

namespace sarvik {

namespace {

// Breadth first: the list grows while it is walked. It holds references, so a caller may remove
// elements from the tree on the way.
std::vector<Ref<Xml>> allElements(Xml& root) {
  std::vector<Ref<Xml>> all = {&root};
  for (size_t i = 0; i < all.size(); ++i)
    for (Xml* child : all[i]->elements()) all.emplace_back(child);
  return all;
}

bool isReadablePassword(const QString& text) {
  return !text.isEmpty() && !DocumentPassword(text).isSealed();
}

// Of a member that stands in an element of its own.
QString textOfMember(const Xml& member) {
  // The text stands in the member itself or in a value element inside it, as in
  // <password><mx:String>abc</mx:String></password>. A "value" attribute wins even when it is
  // empty, the form that withContent() gives to an empty text.
  const Xml& holder = member.first() ? *member.first() : member;
  const QString value = holder.attribute(QStringLiteral("value"));
  return value.isNull() ? holder.content() : value;
}

QString textOf(const Xml& element, Name member) {
  if (const Xml* written = element.first(member.text())) return textOfMember(*written);
  return element.attribute(member.text());
}

}  // namespace

void PasswordWriter::write(Xml& element, const QString& attribute, const QString& password,
                           const DocumentPassword::Holder& holder) {
  const DocumentPassword written(password);
  if (!written.isLostBySaving()) {
    element.setAttribute(attribute, written.stored(textOf(element, holder.address)));
    return;
  }
  // protectMembers() comes here with the readable text still in the attribute.
  element.removeAttribute(attribute);
  if (std::exchange(hasToldOfLoss_, true)) return;
  Notices::instance().notify(
      "The passwords in this dashboard are not saved: no key is set to protect them (SARVIK_DOCUMENT_KEY).",
      "Password", Notices::Kind::Warning);
}

bool PasswordWriter::protectInTexts(Xml& root) {
  bool changed = false;
  for (const Ref<Xml>& element : allElements(root)) {
    // A copy, because setAttribute() changes the list that is being walked.
    for (Xml::Attribute attribute : std::vector(element->attributes())) {
      const std::optional<QString> markup = protectedMarkup(attribute.value);
      if (!markup) continue;
      attribute.value = *markup;
      element->setAttribute(attribute);
      changed = true;
    }
    if (element->nodes().empty() || element->first()) continue;
    if (const std::optional<QString> markup = protectedMarkup(element->content())) {
      element->setText(*markup);
      changed = true;
    }
  }
  return changed;
}

std::optional<QString> PasswordWriter::protectedMarkup(const QString& text) {
  const Ref<Xml> root = text.contains(u"xmlns") ? Xml::tryParse(text) : nullptr;
  if (!root) return {};
  bool changed = protectInTexts(*root);
  // The |= calls protectMembers() for every element, also after a change; a short-circuiting ||
  // would leave later passwords readable.
  for (const Ref<Xml>& element : allElements(*root)) changed |= protectMembers(*element);
  if (!changed) return {};
  return root->toMarkup();
}

bool PasswordWriter::protectMembers(Xml& element) {
  bool changed = false;
  for (const Xml::Attribute& attribute : std::vector(element.attributes())) {
    const auto* holder = holderOf(element, attribute.name);
    if (!holder || BindingDescriptor::isExpression(attribute.value) || !isReadablePassword(attribute.value))
      continue;
    // write() sets the attribute without a namespace, so the readable one would stay beside it.
    if (!attribute.uri.isEmpty()) element.removeAttribute(attribute.name, attribute.uri);
    write(element, attribute.name, attribute.value, *holder);
    changed = true;
  }
  for (Xml* member : element.elements()) {
    const auto* holder = holderOf(element, member->name());
    // Braces are not tested here as they are for attributes: in an element of its own, such a text
    // is no binding but the value itself.
    if (!holder || !isReadablePassword(textOfMember(*member))) continue;
    write(element, member->name(), textOfMember(*member), *holder);
    element.remove(member);
    changed = true;
  }
  return changed;
}

// Null for an unknown class or member too, which leaves unfamiliar markup untouched.
const DocumentPassword::Holder* PasswordWriter::holderOf(const Xml& element, const QString& member) const {
  const ClassInfo* type = registry_.findClass(element.uri(), element.name());
  const Property* property = type ? type->property(Name::known(member)) : nullptr;
  return property ? property->features.find<DocumentPassword::Holder>() : nullptr;
}

}  // namespace sarvik
