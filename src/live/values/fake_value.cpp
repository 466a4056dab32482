/*
 * Registers the placeholder value as a kind of SarvikValue.
 */
#include "live/values/fake_value.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(FakeSarvikValue, SarvikValue, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "FakeSarvikValue");

}  // namespace sarvik
