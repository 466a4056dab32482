/*
 * Registers the carrier of dragged points and builds it around one definition.
 */
#include "live/definitions/data_definition_nodes.h"

#include "core/class_info.h"
#include "live/definitions/data_definition.h"

namespace sarvik {

KV_REGISTER(SarvikDataDefinitionNodes, Object, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SarvikDataDefinitionNodes");

// The name is read before the definition is moved away, which holds because sortName is declared
// before dataDefinition.
SarvikDataDefinitionNodes::SarvikDataDefinitionNodes(Ref<SarvikDataDefinition> definition)
    : sortName_(definition ? definition->name() : QString("")), dataDefinition_(std::move(definition)) {}

}  // namespace sarvik
