/*
 * Holds values as one named group and turns a change in a member into a new number in s, so that a
 * binding to s notices it without watching the members. Items enter and leave through the four
 * overridden list methods, which keep the listeners in step with the list: a SarvikValue is
 * followed while it is in, and other items are stored without being followed. New names lead to
 * the display name being resolved again, unless ignoreUpdateDisplayName is set. The free function
 * at the end switches a single value or the members of a group.
 */
#include "live/values/value_collection.h"

#include <QRandomGenerator>

#include "core/class_info.h"
#include "core/stored_unless.h"
#include "live/values/value.h"

namespace sarvik {

// A group has no point of its own, so path and nodeName read as empty text.
static QString noText(const SarvikValueCollection&) {
  return "";
}

KV_REGISTER(SarvikValueCollection, SarvikParentedCollection, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SarvikValueCollection")
    .property("name", &SarvikValueCollection::name, &SarvikValueCollection::setName)
    .property("formattedName", &SarvikValueCollection::formattedName,
              &SarvikValueCollection::setFormattedName)
    .property("formattedFullName", &SarvikValueCollection::formattedFullName)
    .property("displayName", &SarvikValueCollection::displayName, &SarvikValueCollection::setDisplayName)
    .bindingOnly()
    .property("assignedDisplayName", &SarvikValueCollection::assignedDisplayName,
              &SarvikValueCollection::setAssignedDisplayName)
    .with(storedUnless<SarvikValueCollection>(&SarvikValueCollection::hasUsualDisplayName))
    .property("defaultAssignedDisplayName", &SarvikValueCollection::defaultAssignedDisplayName,
              &SarvikValueCollection::setDefaultAssignedDisplayName)
    .property("s", &SarvikValueCollection::s)
    .property("path", noText)
    .property("nodeName", noText);

void SarvikValueCollection::setName(const QString& name) {
  assign(name_, name, "name"_n);
  nameChanged();
}

void SarvikValueCollection::setFormattedName(const QString& name) {
  assign(formattedName_, name, "formattedName"_n);
  nameChanged();
}

void SarvikValueCollection::nameChanged() {
  if (!ignoreUpdateDisplayName()) resolveDisplayNameAgain(givenDisplayName());
}

void SarvikValueCollection::addItemAt(const Value& item, int index) {
  DisplayNamed::addItemAt(item, index);
  follow(item);
}

Value SarvikValueCollection::setItemAt(const Value& item, int index) {
  const Value old = DisplayNamed::setItemAt(item, index);
  // Putting an item back in its own place must not touch its listener.
  if (strictlyEqual(old, item)) return old;
  unfollow(old);
  follow(item);
  return old;
}

Value SarvikValueCollection::removeItemAt(int index) {
  const Value old = DisplayNamed::removeItemAt(index);
  unfollow(old);
  return old;
}

void SarvikValueCollection::removeAll() {
  // Listeners go first, because the emptied list could no longer say whom to unfollow.
  for (const Value& item : toArray()) unfollow(item);
  DisplayNamed::removeAll();
}

void SarvikValueCollection::follow(const Value& item) {
  if (auto* value = item.as<SarvikValue>())
    value->addEventListener("propertyChange"_n, {this, &SarvikValueCollection::memberChanged});
}

void SarvikValueCollection::unfollow(const Value& item) {
  if (auto* value = item.as<SarvikValue>())
    value->removeEventListener("propertyChange"_n, {this, &SarvikValueCollection::memberChanged});
}

void SarvikValueCollection::memberChanged() {
  // The number means nothing in itself. It is drawn from 0 up to but not including 1, so two equal
  // ones in a row are very unlikely.
  assign(s_, QRandomGenerator::global()->generateDouble(), "s"_n);
}

void enableDisableDataProvider(Object* provider, bool enabled) {
  if (auto* value = dynamic_cast<SarvikValue*>(provider)) {
    value->setEnabled(enabled);
  } else if (auto* group = dynamic_cast<SarvikValueCollection*>(provider)) {
    // Only direct members are switched; a collection inside the collection is passed over.
    for (const Value& item : group->toArray())
      if (auto* member = item.as<SarvikValue>()) member->setEnabled(enabled);
  }
}

}  // namespace sarvik
