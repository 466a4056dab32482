#pragma once

#include "registry/component_service.h"

namespace sarvik {

// One descriptor for each property of the entity, in its order and in the language of the moment.
PropertyDescriptors inspectorEntries(const KvComponent& entity);

// The text of a key of the form "Bundle.key"; the declared one when there is none.
QString resourceText(const QString& resourceKey, const QString& declared = {});

}  // namespace sarvik
