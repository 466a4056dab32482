/*
 * Turns paints into records and back, going down through nested paints and lists. packPaint and
 * pack call each other on the way in, unpackPaint and unpack on the way out, so a paint that
 * refers back to itself would never end.
 */
#include "environment/preferences/stored_paint.h"

#include "core/class_info.h"
#include "core/record.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/stored_members.h"
#include "toolkit/painting/paints.h"
#include "toolkit/vector/px_pen.h"

namespace sarvik {

namespace {

Value pack(const Value& value) {
  const Object* object = value.object();
  if (!object) return value;
  // An object that is no list is packed as a paint, whatever its class; isPaint decides only on
  // the way back.
  if (!isList(object)) return packPaint(object);
  auto list = make<List>();
  for (int i = 0; i < itemCount(object); ++i) list->add(pack(itemAt(object, i)));
  return list;
}

Value unpack(const Value& value) {
  // A nested record that names no known paint class becomes none, not a plain record.
  if (value.as<Record>()) return unpackPaint(value);
  const auto* stored = value.as<List>();
  if (!stored) return value;
  auto list = make<List>();
  for (const Value& item : *stored) list->add(unpack(item));
  return list;
}

// The store is a file like any other: it doesn't choose among all classes of the program.
bool isPaint(const ClassInfo& type) {
  for (const ClassInfo* kind :
       {&IStroke::staticClass(), &IFill::staticClass(), &GradientEntry::staticClass(), &PxPen::staticClass()})
    if (type.isA(*kind)) return true;
  return false;
}

}  // namespace

Ref<Object> packPaint(const Object* paint) {
  auto record = make<Record>();
  if (!paint) return record;
  record->set("class"_n, paint->classInfo().fullName());
  if (const auto* members = storedMembers(*paint))
    for (Name member : *members) record->set(member, pack(paint->get(member)));
  return record;
}

Ref<Object> unpackPaint(const Value& stored) {
  const auto* record = stored.as<Record>();
  const ClassInfo* type = record ? ClassInfo::find(record->get("class"_n).toText()) : nullptr;
  // The check comes before create, so a class outside these four kinds is never instantiated from
  // stored text.
  if (!type || !isPaint(*type)) return {};
  const Ref<Object> paint = type->create();
  for (const auto& [name, value] : record->members())
    if (paint && paint->hasMember(name)) paint->set(name, unpack(value));
  return paint;
}

}  // namespace sarvik
