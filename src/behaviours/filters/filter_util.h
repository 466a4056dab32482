#pragma once

#include "behaviours/filters/filter_wrapper.h"

namespace sarvik::SarvikFilterUtil {

// Has the nearest container at or above the object apply its filters again, with its next commit.
void updateFilter(Object* object);

// A plain value is copied. Of bindings only one is kept: that to a map which reads an object outside the
// filtered container. With any other the copy keeps what it has.
void copyProperty(const ISarvikFilter& source, ISarvikFilter& copy, Name property);

}  // namespace sarvik::SarvikFilterUtil
