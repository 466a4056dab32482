#pragma once

#include "core/list.h"
#include "dashboard/metadata/property_features.h"

// What registrations say about members, as lists of metadata::Property.
namespace sarvik {

// Its members that can be set, own ones first, then its styles, then its commands. What is not said of one
// follows from its name and its declared type.
Ref<List> declaredProperties(const ClassInfo& type);
Ref<List> declaredProperties(const PropertyPage& page);

bool isGroupEditor(const QString& editorType);

}  // namespace sarvik
