/*
 * Builds, flags and copies property descriptors. A descriptor can be filled from any object that
 * has the right members. Flags live in a list that exists only while it has entries, and the flag
 * methods all keep to that. Cloning walks the registered properties and calls itself again for
 * descriptors found inside them.
 */
#include "dashboard/metadata/property_descriptor.h"

#include "core/class_info.h"
#include "core/error.h"
#include "core/nesting.h"
#include "core/record.h"
#include "runtime/objects/object_copy.h"

namespace sarvik {

KV_REGISTER(PropertyDescriptor, Object, "com.tolvane.propertyInspector")
    .element("propertyDescriptor", "PropertyDescriptor")
    .method("getFlagValue", &PropertyDescriptor::getFlagValue)
    .method("safeUpdateFlag", &PropertyDescriptor::safeUpdateFlag)
    .method("safeAppendFlag", &PropertyDescriptor::safeAppendFlag)
    .method("safeRemoveFlag", &PropertyDescriptor::safeRemoveFlag)
    .method("clone", &PropertyDescriptor::clone);

PropertyDescriptor::PropertyDescriptor(const Object& init) {
  // Only the presence of the member is checked, not its value.
  if (!init.hasMember("variable"_n)) throw Error("Invalid property descriptor");
  static const Name taken[] = {"name",         "variable",        "srcVariable",  "readVariable",
                               "category",     "order",           "type",         "enumeration",
                               "defaultValue", "toolTip",         "help",         "readOnly",
                               "icon",         "watchOnProperty", "serializable", "flags"};
  // Members that are missing leave the field at its default. Fields outside the list, such as
  // `groupProperties`, are not taken over.
  for (Name field : taken)
    if (init.hasMember(field)) set(field, init.get(field));
}

PropertyFlag* PropertyDescriptor::findFlag(const QString& name) const {
  if (!flags_) return nullptr;
  for (const Value& item : *flags_)
    if (auto* flag = item.as<PropertyFlag>(); flag && flag->name() == name) return flag;
  return nullptr;
}

Value PropertyDescriptor::getFlagValue(const QString& name) const {
  const PropertyFlag* flag = findFlag(name);
  return flag ? flag->value() : nullptr;
}

// Changes the first flag of that name in place, or appends a new one, so repeated updates add no
// duplicates.
void PropertyDescriptor::safeUpdateFlag(const QString& name, const Value& value) {
  if (PropertyFlag* flag = findFlag(name))
    flag->setValue(value);
  else
    safeAppendFlag(make<PropertyFlag>(name, value));
}

void PropertyDescriptor::safeAppendFlag(const Ref<PropertyFlag>& flag) {
  if (!flags_) setFlags(make<List>());
  flags_->add(flag);
}

void PropertyDescriptor::safeRemoveFlag(const Ref<PropertyFlag>& flag) {
  if (!flags_) return;
  // Removes one entry at most; a flag that is not in the list gives a negative index and changes
  // nothing.
  if (const int index = flags_->indexOf(flag); index >= 0) flags_->items().erase(flags_->begin() + index);
  // Back to no list at all after the last flag, as before the first was appended.
  if (flags_->size() == 0) setFlags(nullptr);
}

// Unlike deepCopy(), it copies records too, and lets descriptors keep their icons.
static Value unshared(const Value& value) {
  if (!value.isObject()) return value;
  // Counts the depth of the recursion. What is nested too deeply becomes null in the copy instead
  // of being followed further.
  const Nesting nesting(*value.object());
  if (nesting.isTooDeep()) return nullptr;
  // The types that need their own treatment are tested first; other objects fall through to
  // deepCopy().
  if (const auto* descriptor = value.as<PropertyDescriptor>()) return descriptor->clone();
  if (const auto* flag = value.as<PropertyFlag>())
    return make<PropertyFlag>(flag->name(), unshared(flag->value()));
  if (const auto* list = value.as<List>()) {
    const auto copy = make<List>();
    for (const Value& item : *list) copy->add(unshared(item));
    return copy;
  }
  if (const auto* record = value.as<Record>()) {
    const auto copy = make<Record>();
    for (const auto& [name, member] : record->members()) copy->set(name, unshared(member));
    return copy;
  }
  return deepCopy(value);
}

Ref<PropertyDescriptor> PropertyDescriptor::clone() const {
  const auto copy = make<PropertyDescriptor>();
  // Fields are copied by way of their registration, not one by one. The icon alone is passed on as
  // it is, while nested descriptors, lists and records come back here through unshared().
  for (const Property& field : staticClass().ownProperties())
    field.write(*copy, field.name == "icon"_n ? icon_ : unshared(field.read(*this)));
  return copy;
}

}  // namespace sarvik
