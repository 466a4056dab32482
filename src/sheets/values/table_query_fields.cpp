#include "sheets/values/table_query_fields.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(TableQueryFields, Object, "com.tolvane.sarvik.datatypes").include([](auto& builder) {
  TableQueryFields::addFeedMembers(builder);
});

bool TableQueryFields::canRefill() const {
  return table_ && !(valueField_.isEmpty() && nameField_.isEmpty() && rField_.isEmpty());
}

}  // namespace sarvik
