/*
 * Makes PropertyFlag known to the class registry, its value reached through the virtual accessors.
 */
#include "dashboard/metadata/property_flag.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(PropertyFlag, Object, "com.tolvane.propertyInspector")
    .element("pf", "PropertyFlag")
    .property("value", &PropertyFlag::value, &PropertyFlag::setValue);

}  // namespace sarvik
