#include "fuzz/generated_document.h"

#include "core/observable_list.h"
#include "fuzz/odd_values.h"
#include "rig/documents.h"
#include "toolkit/container.h"

namespace sarvik::fuzz {

namespace {

using Classes = std::vector<const ClassInfo*>;

const Classes& elementsOfKind(const ClassInfo& kind) {
  static std::unordered_map<const ClassInfo*, Classes> known;
  auto [place, isNew] = known.try_emplace(&kind);
  if (!isNew) return place->second;
  for (const ClassInfo* type : ClassInfo::all())
    if (!type->elements().empty() && !type->isAbstract() && type->isA(kind)) place->second.push_back(type);
  std::ranges::sort(place->second, {}, &ClassInfo::fullName);
  return place->second;
}

std::vector<const StyleInfo*> stylesOf(const ClassInfo& type) {
  std::vector<const StyleInfo*> styles;
  for (const ClassInfo* info = &type; info; info = info->base())
    for (const StyleInfo& style : info->ownStyles()) styles.push_back(&style);
  return styles;
}

class Generator {
 public:
  explicit Generator(Choices& choices) : choices_(choices) {}

  QString element(const ClassInfo& kind, int depth) {
    const Classes& classes = elementsOfKind(kind);
    if (classes.empty() || depth > 6 || made_.size() >= 40 || choices_.isUsedUp()) return {};
    const ClassInfo& type = *choices_.among(classes);
    const Element& name = choices_.among(type.elements());
    Open open{type, name.prefix, depth, {{"id", QStringLiteral("a%1").arg(made_.size())}}};
    made_.push_back(&type);

    if (type.isA(Component::staticClass()) && !choices_.oneIn(4))
      open.attributes.insert({{"width", "160"}, {"height", "120"}});
    for (size_t count = choices_.below(8); count > 0; --count) {
      if (choices_.oneIn(4))
        addStyle(open);
      else
        addProperty(open);
    }
    addChildren(open);

    const QString tag = name.prefix + u':' + QString(name.name).remove(u'!');
    QString attributes;
    for (const auto& [key, text] : open.attributes)
      attributes += QStringLiteral(" %1=\"%2\"").arg(key, text.toHtmlEscaped());
    return QStringLiteral("<%1%2>%3</%1>\n").arg(tag, attributes, open.content);
  }

 private:
  struct Open {
    const ClassInfo& type;
    QString prefix;
    int depth;
    std::map<QString, QString> attributes;
    QString content{};
  };

  // To itself, to one made before, or to one that may follow.
  QString binding() {
    const size_t index = choices_.below(made_.size() + 1);
    const auto members = made_[std::min(index, made_.size() - 1)]->properties();
    if (members.empty() || choices_.oneIn(2)) return QStringLiteral("{a%1}").arg(index);
    return QStringLiteral("{a%1.%2}").arg(index).arg(choices_.among(members)->name.text());
  }

  QString className() { return choices_.among(elementsOfKind(Object::staticClass()))->fullName(); }

  void addProperty(Open& open) {
    // The class's own members come first in the list, and are chosen more often than those of its bases.
    const auto properties = open.type.properties();
    if (properties.empty()) return;
    const Property& property = *properties[choices_.below(choices_.below(properties.size()) + 1)];
    if (!property.write || property.name == "id"_n) return;

    const QString& name = property.name.text();
    const QString type = property.type();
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
    if (!object.isEmpty())
      open.content += QStringLiteral("<%1:%2>%3</%1:%2>").arg(open.prefix, member, object);
  }

  void addChildren(Open& open) {
    const bool isContainer = open.type.isA(Container::staticClass());
    if (!isContainer && !open.type.isA(ObservableList::staticClass()) && !open.type.isA(List::staticClass()))
      return;
    for (size_t count = choices_.below(4); count > 0; --count)
      open.content += element(isContainer ? Component::staticClass() : Object::staticClass(), open.depth + 1);
  }

  Choices& choices_;
  Classes made_;
};

}  // namespace

QString generateDocument(Choices& choices) {
  const bool isStored = choices.oneIn(2);
  Generator generator(choices);
  QString content = generator.element(Component::staticClass(), 0);
  if (choices.oneIn(2))
    content += generator.element(isStored ? Component::staticClass() : Object::staticClass(), 0);
  if (isStored) return storedDashboard(content);
  return document(QStringLiteral("<mx:Canvas width=\"100%\" height=\"100%\">%1</mx:Canvas>").arg(content));
}

}  // namespace sarvik::fuzz
