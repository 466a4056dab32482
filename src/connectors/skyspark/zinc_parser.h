#pragma once

#include "connectors/skyspark/zinc_record.h"

namespace sarvik::ZincParser {

// Never throws: a failure is the grid's error, and the grid holds the parts that were whole by then. Rows
// with an id are the records of the host's registry, unless the host is empty.
SGrid readGrid(const QString& text, const QString& host);

}  // namespace sarvik::ZincParser
