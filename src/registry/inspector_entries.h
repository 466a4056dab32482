#pragma once

#include "core/record.h"
#include "dashboard/metadata/property_descriptor.h"
#include "registry/model/kv_component.h"

namespace sarvik {

// One descriptor for each property of the entity that has a variable, in its order and in the language of the
// moment. Where a property names no editor, the member's value in `sample` decides; that may be none.
PropertyDescriptors inspectorEntries(const metadata::KvComponent& entity, const Object* sample);

// The fields that the descriptor of one property is made from; none when it has no variable.
Ref<Record> getInitObjectForPropertyDescriptor(const metadata::Property& line, const Object* sample);

// The text of a key of the form "Bundle.key"; the declared one when there is none.
QString resourceText(const QString& resourceKey, const QString& declared = {});

}  // namespace sarvik
