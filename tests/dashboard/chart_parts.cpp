/*
 * Registers TableQueryValue as a SarvikValue, once for all tests that use it.
 */
#include "dashboard/chart_parts.h"

namespace sarvik::parts {

KV_REGISTER(TableQueryValue, SarvikValue, "test");

}  // namespace sarvik::parts
