#pragma once

#include "canvas/properties/dynamic_property.h"

namespace sarvik {

// The value of a logic group; undefined for an operation that does not exist.
Value computeLogic(const QString& operation, const DynamicProperty::Operands& operands);

}  // namespace sarvik
