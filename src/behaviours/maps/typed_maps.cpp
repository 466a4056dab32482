/*
 * Registers the three typed maps as kinds of BaseDataMap, giving each an element name that equals
 * its class name.
 */
#include "behaviours/maps/typed_maps.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(NumberMap, BaseDataMap, "com.tolvane.sarvik.datatypes").element("datatypes", "NumberMap");
KV_REGISTER(StringMap, BaseDataMap, "com.tolvane.sarvik.datatypes").element("datatypes", "StringMap");
KV_REGISTER(EnumMap, BaseDataMap, "com.tolvane.sarvik.datatypes").element("datatypes", "EnumMap");

}  // namespace sarvik
