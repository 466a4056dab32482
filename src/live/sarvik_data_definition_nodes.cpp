/*
 * Registers an entry that joins a data definition with nodes and a name to sort by, and takes that
 * name from the definition on construction.
 */
#include "live/sarvik_data_definition_nodes.h"

#include "core/class_info.h"
#include "live/sarvik_data_definition.h"

namespace sarvik {

KV_REGISTER(SarvikDataDefinitionNodes, Object, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SarvikDataDefinitionNodes")
    .property("sortName", &SarvikDataDefinitionNodes::sortName, &SarvikDataDefinitionNodes::setSortName)
    .property("dataDefinition", &SarvikDataDefinitionNodes::dataDefinition,
              &SarvikDataDefinitionNodes::setDataDefinition)
    .property("sarvikNodes", &SarvikDataDefinitionNodes::sarvikNodes,
              &SarvikDataDefinitionNodes::setSarvikNodes);

// Members are initialised in the order of their declaration, so sortName_ has to stay declared
// before dataDefinition_; otherwise the name would be read from a reference that was already moved
// from. Without a definition the name is empty.
SarvikDataDefinitionNodes::SarvikDataDefinitionNodes(Ref<SarvikDataDefinition> definition)
    : sortName_(definition ? definition->name() : QString("")), dataDefinition_(std::move(definition)) {}

}  // namespace sarvik
