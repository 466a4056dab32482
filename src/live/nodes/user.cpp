/*
 * Turns a server's user element into an object and back, and sends the record to a host. fromXML()
 * and toXML() both walk fieldsList() for the plain fields and handle roots, files and default
 * dashboards by hand. putUser() and removeUser() give the whole record to the connector.
 */
#include "live/nodes/user.h"

#include <cmath>

#include "core/class_info.h"
#include "core/list.h"
#include "core/record.h"
#include "live/contracts/api.h"
#include "live/definitions/element_texts.h"

namespace sarvik {

KV_REGISTER(SarvikUser, Object, "com.tolvane.sarvik.datatypes").event("userSaved");

// Collects the property names once, up to and including singleTabMode. The order of the members in
// the class therefore matters: a field declared after singleTabMode stays out of the XML unless it
// is handled separately.
const std::vector<Name>& SarvikUser::fieldsList() {
  static const std::vector<Name> fields = [] {
    std::vector<Name> names;
    for (const Property* property : staticClass().properties()) {
      names.push_back(property->name);
      if (property->name == "singleTabMode"_n) break;
    }
    return names;
  }();
  return fields;
}

void SarvikUser::fromXML(const Xml& element) {
  if (element.name() != QLatin1String("user")) return;
  for (Name field : fieldsList()) {
    const QString type = staticClass().property(field)->type();
    if (!element.first(field.text())) {
      // A super user gets this permission when the element does not mention it. This relies on
      // superUser standing earlier in the list, so that it has been read by now.
      if (field == "editTemplatePermission"_n && superUser()) setEditTemplatePermission(true);
      continue;
    }
    // Only the exact text "true" makes a boolean true. Numbers are rounded with halves going up,
    // so "59.5" gives 60.
    const QString text = childText(element, field.text());
    if (type == QLatin1String("Boolean"))
      set(field, text == QLatin1String("true"));
    else if (type == QLatin1String("int"))
      set(field, std::floor(Value(text).toNumber() + 0.5));
    else
      set(field, text);
  }

  // Without root entries the present roots stay.
  const Xml* roots = element.first("userRoots");
  if (roots && roots->first()) {
    auto list = make<ObservableList>();
    for (const Xml* root : roots->elements()) list->addItem(Record::of({{"ord"_n, textOf(*root)}}));
    setUserRoots(list);
  }
  auto files = make<ObservableList>();
  for (const QString& file : childText(element, "pwmFiles").split(u',')) files->addItem(file);
  setPwmFiles(files);
  setDefaultDashboard(childText(element, "defaultDashboard"));
  setDefaultMobileDashboard(childText(element, "defaultMobileDashboard"));
  // The text "null" counts as no navigation file.
  if (navFile() == QLatin1String("null")) setNavFile("");
}

QString SarvikUser::toXML() const {
  const auto user = make<Xml>("user");
  // Fields without a value are left out, which is how a null password stays unwritten.
  for (Name field : fieldsList())
    if (const Value value = get(field); !value.isNone()) user->addText(field.text(), value.toText());
  if (userRoots()->length() > 0) {
    Xml* roots = user->add("userRoots");
    for (const Value& root : userRoots()->toArray())
      roots->addText("nodeId", root.object()->get("ord"_n).toText());
  }
  if (pwmFiles()->length() > 0) user->addText("pwmFiles", pwmFiles()->toText());
  user->addText("defaultDashboard", defaultDashboard());
  user->addText("defaultMobileDashboard", defaultMobileDashboard());
  return user->toMarkup();
}

void SarvikUser::putUser(const QString& host) {
  // A host passed in wins over the record's own; with neither, nothing is sent.
  const QString& target = host.isEmpty() ? this->host() : host;
  if (!target.isEmpty()) SarvikAPI::getInstance(target, true)->putUser(*this);
}

void SarvikUser::removeUser(const QString& host) {
  const QString& target = host.isEmpty() ? this->host() : host;
  if (!target.isEmpty()) SarvikAPI::getInstance(target, true)->removeUser(*this);
}

bool SarvikUser::permissionAllowed(const QString& fieldName) const {
  if (superUser()) return true;
  const Value value = get(fieldName);
  // Only a boolean true or the number 1 grants a right. A text does not, so playKiosk with "true"
  // gives false here.
  return (value.isBoolean() || value.isNumber()) && value.toNumber() == 1;
}

}  // namespace sarvik
