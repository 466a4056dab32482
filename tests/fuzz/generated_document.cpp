/*
 * Writes random markup from the class table, or changes one thing in markup that is given. Both
 * ways use the same generator, which draws its decisions from the input bytes, remembers the
 * objects made so far and lets bindings refer to them. Elements, members and children call each
 * other recursively until the depth, the object count or the input runs out. Equal bytes give
 * equal documents as long as the order of the draws stays the same.
 */
#include "fuzz/generated_document.h"

#include "canvas/wrapper/component_container.h"
#include "core/observable_list.h"
#include "fuzz/classes.h"
#include "fuzz/odd_values.h"
#include "kvml/markup/marshalling_metadata_registry.h"
#include "rig/documents.h"
#include "toolkit/container.h"

namespace sarvik::fuzz {

namespace {

// None for an element that names a member.
const ClassInfo* classOf(const Xml& element) {
  // The first table with the element's namespace decides, even if it doesn't know the name.
  for (const auto& table : MarshallingMetadataRegistry::instance().tables())
    if (table->uri() == element.uri()) return table->find(element.name());
  return nullptr;
}

void collectObjects(Xml& element, std::vector<Xml*>& found) {
  if (classOf(element)) found.push_back(&element);
  // Goes on below elements that only name a member, since objects may sit inside them. Parents
  // come before their children.
  for (Xml* child : element.elements()) collectObjects(*child, found);
}

class Generator {
 public:
  explicit Generator(Choices& choices) : choices_(choices) {}

  QString element(const ClassInfo& kind, int depth) {
    const Classes& classes = elementsOfKind(kind);
    // These limits end the recursion. The count holds for the whole generator, not for one branch,
    // and callers have to cope with an empty string.
    if (classes.empty() || depth > 6 || count_ >= 40 || choices_.isUsedUp()) return {};
    const ClassInfo& type = *choices_.among(classes);
    const Element& name = choices_.among(type.elements());
    Open open{type, name.prefix, depth, {{"id", nextId()}}};
    // Gives the same id as the line above, because nextId() counts made_, which grows only here.
    // Being listed before its members are made, the object can be bound to itself.
    made_.push_back({nextId(), &type});
    ++count_;

    // Three in four components get a size up front; a member added later may still overwrite it.
    if (type.isA(Component::staticClass()) && !choices_.oneIn(4))
      open.attributes.insert({{"width", "160"}, {"height", "120"}});
    for (size_t count = choices_.below(8); count > 0; --count) addMember(open);
    addChildren(open);

    const QString tag = name.prefix + u':' + QString(name.name).remove(u'!');
    QString attributes;
    for (const auto& [key, text] : open.attributes)
      attributes += QStringLiteral(" %1=\"%2\"").arg(key, text.toHtmlEscaped());
    // The three texts go in with a single arg() call. With chained calls, a "%1" inside an odd
    // text would be taken for a placeholder.
    return QStringLiteral("<%1%2>%3</%1>\n").arg(tag, attributes, open.content);
  }

  void alter(const std::vector<Xml*>& objects) {
    // Existing ids become targets for bindings, and new ids count on from them: after a0, a1 and
    // a2 the next is a3.
    for (const Xml* object : objects)
      if (object->hasAttribute("id")) made_.push_back({object->attribute("id"), classOf(*object)});
    Xml& object = *choices_.among(objects);
    Xml* parent = object.parent();
    const size_t kind = choices_.below(8);
    // Of eight draws, two change an attribute, three add a member, and one each drops, doubles or
    // adds a relative. An object without attributes falls through to adding a member, and so does
    // the root, which has no parent to change.
    if (kind < 2 && !object.attributes().empty()) return alterAttribute(object);
    if (kind < 5 || !parent) return addMemberTo(object);
    if (kind < 6) return parent->remove(&object);
    if (kind < 7) return parent->insert(0, object.copy());
    const ClassInfo* base = classOf(object)->base();
    // Starting at depth 4 leaves room for three levels. A class without a base gets any object at
    // all.
    parent->insert(0, Xml::raw(element(base ? *base : Object::staticClass(), 4)));
  }

 private:
  struct Made {
    QString id;
    const ClassInfo* type;
  };
  struct Open {
    const ClassInfo& type;
    QString prefix;
    int depth;
    std::map<QString, QString> attributes;
    QString content{};
  };

  void alterAttribute(Xml& object) {
    const QString name = choices_.among(object.attributes()).name;
    // A quarter are bindings; numbers and texts share the rest evenly.
    object.setAttribute(name, choices_.oneIn(4)   ? binding()
                              : choices_.oneIn(2) ? oddNumber(choices_)
                                                  : oddText(choices_));
  }

  void addMemberTo(Xml& object) {
    // The member is collected in a stand-alone Open first, then its attributes are set on the
    // existing element and its content is appended.
    Open open{*classOf(object), object.prefix(), 4, {}};
    addMember(open);
    for (const auto& [name, text] : open.attributes) object.setAttribute(name, text);
    object.add(Xml::raw(open.content));
  }

  QString nextId() const { return QStringLiteral("a%1").arg(made_.size()); }

  // To itself, to one made before, or to one that may follow.
  QString binding() {
    // With three objects made, one draw in four gives {a3}, the id that the next object will take
    // if there is one. Otherwise an object from the list is named, half the time with one of its
    // properties.
    if (made_.empty() || choices_.oneIn(made_.size() + 1)) return u'{' + nextId() + u'}';
    const auto& [id, type] = choices_.among(made_);
    const auto members = type->properties();
    if (members.empty() || choices_.oneIn(2)) return u'{' + id + u'}';
    return QStringLiteral("{%1.%2}").arg(id, choices_.among(members)->name.text());
  }

  QString className() { return choices_.among(elementsOfKind(Object::staticClass()))->fullName(); }

  void addMember(Open& open) {
    if (choices_.oneIn(4)) return addStyle(open);
    addProperty(open);
  }

  void addProperty(Open& open) {
    // The class's own members come first in the list, and are chosen more often than those of its bases.
    const auto properties = open.type.properties();
    if (properties.empty()) return;
    // Two nested draws favour low indexes: of ten properties, a first draw of 3 leaves 0 to 3 for
    // the second.
    const Property& property = *properties[choices_.below(choices_.below(properties.size()) + 1)];
    // The id is left alone because bindings elsewhere refer to it.
    if (!property.write || property.name == "id"_n) return;

    const QString& name = property.name.text();
    const QString type = property.type();
    // One in five is bound whatever its type; the others follow the declared type. A type without
    // a case of its own becomes a nested object, of any class if the type's name isn't found.
    if (choices_.oneIn(5))
      open.attributes[name] = binding();
    else if (!property.choices.isEmpty())
      open.attributes[name] = choices_.among(property.choices);
    else if (type == u"Boolean")
      open.attributes[name] = choices_.oneIn(2) ? "false" : "true";
    else if (type == u"Number" || type == u"int" || type == u"uint")
      open.attributes[name] = oddNumber(choices_) + (property.percentProxy && choices_.oneIn(3) ? "%" : "");
    else if (type == u"String" || (type == u"*" && !choices_.oneIn(3)))
      open.attributes[name] =
          choices_.oneIn(32) ? document(element(Component::staticClass(), 5)) : oddText(choices_);
    else if (type == u"Class" || type == u"IFactory")
      open.attributes[name] = className();
    else
      addObject(open, name, ClassInfo::find(type));
  }

  void addStyle(Open& open) {
    const auto styles = stylesOf(open.type);
    if (styles.empty()) return;
    const StyleInfo& style = *choices_.among(styles);
    const QString& name = style.name.text();
    if (choices_.oneIn(5))
      open.attributes[name] = binding();
    else if (style.type == StyleType::Number)
      open.attributes[name] = oddNumber(choices_);
    else if (style.type == StyleType::Class)
      open.attributes[name] = className();
    else if (style.type == StyleType::List || style.type == StyleType::Object)
      addObject(open, name, nullptr);
    else
      open.attributes[name] = oddText(choices_);
  }

  void addObject(Open& open, const QString& member, const ClassInfo* kind) {
    const QString object = element(kind ? *kind : Object::staticClass(), open.depth + 1);
    // When the limits yield no object, the member's element is left out too, rather than written
    // empty.
    if (!object.isEmpty())
      open.content += QStringLiteral("<%1:%2>%3</%1:%2>").arg(open.prefix, member, object);
  }

  void addChildren(Open& open) {
    const bool isContainer = open.type.isA(Container::staticClass());
    // Containers get components as children, lists get any objects, and other classes get none.
    if (!isContainer && !open.type.isA(ObservableList::staticClass()) && !open.type.isA(List::staticClass()))
      return;
    for (size_t count = choices_.below(4); count > 0; --count)
      open.content += element(isContainer ? Component::staticClass() : Object::staticClass(), open.depth + 1);
  }

  Choices& choices_;
  std::vector<Made> made_;
  // Kept apart from the size of made_, which alter() fills with existing objects that mustn't use
  // up the limit.
  int count_ = 0;
};

}  // namespace

QString generateDocument(Choices& choices) {
  const bool isStored = choices.oneIn(2);
  Generator generator(choices);
  const bool isWrapped = isStored && choices.oneIn(2);
  QString content =
      generator.element(isWrapped ? SarvikComponentContainer::staticClass() : Component::staticClass(), 0);
  // Once the limits are reached, the remaining rounds add nothing.
  for (int count = 0; count < 8; ++count)
    content +=
        generator.element(isStored || choices.oneIn(2) ? Component::staticClass() : Object::staticClass(), 0);
  if (isStored) return storedDashboard(content);
  return document(QStringLiteral("<mx:Canvas width=\"100%\" height=\"100%\">%1</mx:Canvas>").arg(content));
}

QString alterDocument(const QString& markup, Choices& choices) {
  const Ref<Xml> root = Xml::tryParse(markup);
  std::vector<Xml*> objects;
  if (root) collectObjects(*root, objects);
  // Markup that can't be parsed, or that holds no known object, is replaced by a generated
  // document.
  if (objects.empty()) return generateDocument(choices);
  // New elements are written with the tables' prefixes, so the root must declare them. A prefix it
  // already has is left as it is.
  for (const auto& table : MarshallingMetadataRegistry::instance().tables())
    if (root->namespaceFor(table->prefix()).isNull()) root->declareNamespace(table->prefix(), table->uri());
  Generator(choices).alter(objects);
  return root->toMarkup();
}

}  // namespace sarvik::fuzz
