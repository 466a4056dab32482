#pragma once

#include "core/object.h"

namespace sarvik::ModelContainerUtil {

// The way from a container to an object inside it, as text: "[0].[2].dataProvider" is a member of the third
// child of the first child. Null when it does not lead there. Looked up in a copy of the container it finds
// the object's copy.
QString getInternalObjectPath(Object& container, const Object& target);
Value findObjectByPath(const Ref<Object>& root, const QString& path);  // null when the way ends before

}  // namespace sarvik::ModelContainerUtil
