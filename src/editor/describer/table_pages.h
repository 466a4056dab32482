#pragma once

#include "editor/describer/lines.h"

namespace sarvik::Describer {

// For point lists, table grids and history tables; false for all else.
bool describeTable(Description& description, Object& widget);

}  // namespace sarvik::Describer
