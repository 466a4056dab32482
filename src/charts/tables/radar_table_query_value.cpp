/*
 * Makes the corners of a radar's line known to the class registry and to documents, with their two
 * names as properties and justAdded marked as transient.
 */
#include "charts/tables/radar_table_query_value.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(RadarTableQueryValue, TableQueryValue, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "RadarTableQueryValue")
    .property("formatedName", &RadarTableQueryValue::formatedName, &RadarTableQueryValue::setFormatedName)
    .property("nodeName", &RadarTableQueryValue::nodeName, &RadarTableQueryValue::setNodeName)
    .member("justAdded")
    .transient();

}  // namespace sarvik
