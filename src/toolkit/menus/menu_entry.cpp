/*
 * Gives records and XML elements one way of reading, with each flag, type and child list going
 * through field() or the element itself. It keeps no state but the item, so changes reach the item
 * directly.
 */
#include "toolkit/menus/menu_entry.h"

#include "core/xml.h"

namespace sarvik {

Value MenuEntry::field(const QString& name) const {
  if (const Xml* element = item_.as<Xml>())
    return element->attribute(name.startsWith(u'@') ? name.mid(1) : name);
  return item_.isObject() ? item_.object()->get(name) : Value();
}

// An attribute is text, and "false" is not empty, so that word is compared separately.
bool MenuEntry::flag(const QString& name, bool otherwise) const {
  const Value value = field(name);
  return value.isNone() ? otherwise : value.toBoolean() && value.toText() != QLatin1String("false");
}

void MenuEntry::setToggled(bool toggled) const {
  if (Xml* element = item_.as<Xml>())
    element->setAttribute(QStringLiteral("toggled"), Value(toggled).toText());
  else if (item_.isObject())
    item_.object()->set("toggled"_n, toggled);
}

// For XML, each call builds a new list, so adding to it leaves the element unchanged.
Ref<ObservableList> MenuEntry::children() const {
  const Xml* element = item_.as<Xml>();
  if (!element) return toObservableList(field(QStringLiteral("children")));
  const std::vector<Xml*> elements = element->elements();
  return make<ObservableList>(std::vector<Value>(elements.begin(), elements.end()));
}

}  // namespace sarvik
