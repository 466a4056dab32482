/*
 * Answers the search for relativizable items with an empty list, so a value from a table offers
 * nothing to rewrite.
 */
#include "sheets/values/table_data_definition.h"

#include "core/class_info.h"
#include "live/ords/relativizable_data_item.h"

namespace sarvik {

KV_REGISTER(TableDataDefinition, SarvikStringDataDefinition, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "TableDataDefinition");

std::vector<Ref<RelativizableDataItem>> TableDataDefinition::getRelativizableDataItems() {
  return {};
}

}  // namespace sarvik
