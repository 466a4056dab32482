/*
 * Lets texts through unchanged and turns anything else, numbers included, into null instead of
 * converting it to text.
 */
#include "live/definitions/string_data_definition.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(SarvikStringDataDefinition, SarvikDataDefinition, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SarvikStringDataDefinition");

Value SarvikStringDataDefinition::getValue(const Value& value) const {
  return value.isText() ? value : Value(nullptr);
}

}  // namespace sarvik
