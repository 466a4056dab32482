/*
 * Looks the class up by name when first needed and keeps the pointer for later tests and creation.
 */
#include "runtime/objects/named_class.h"

#include "core/error.h"

namespace sarvik {

const ClassInfo* NamedClass::info() const {
  // A miss is not kept, so a class registered later is still found.
  if (!info_) info_ = ClassInfo::find(QString::fromUtf8(name_));
  return info_;
}

bool NamedClass::has(const Object* object) const {
  return object && info() && object->isA(*info());
}

Object* NamedClass::in(const Value& value) const {
  Object* object = value.object();
  return has(object) ? object : nullptr;
}

Ref<Object> NamedClass::create() const {
  if (!info()) throw Error(QStringLiteral("There is no class %1").arg(QString::fromUtf8(name_)));
  return info()->create();
}

}  // namespace sarvik
