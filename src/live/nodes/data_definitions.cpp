/*
 * Asks a node's host for the node's points and keeps the answer. A load runs from begin() through
 * the request to the callback, which stores the list before it ends the load and dispatches the
 * event.
 */
#include "live/nodes/data_definitions.h"

#include "core/class_info.h"
#include "live/contracts/api.h"
#include "live/nodes/tree_node.h"

namespace sarvik {

KV_REGISTER(SarvikDataDefinions, LoadedList, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SarvikDataDefinions")
    .event("dataDefinitionsLoaded");

void SarvikDataDefinions::loadDataDefinitions(SarvikTreeNode& node) {
  begin(node);
  SarvikAPI::getInstance(node.host(), true)
      ->getData(whileAlive(this,
                           [this](const Ref<ObservableList>& definitions) {
                             // A null answer leaves the earlier list in place, and end() then
                             // records the load as failed.
                             if (definitions) setDataDefinitions(definitions);
                             end(definitions);
                             dispatch("dataDefinitionsLoaded"_n);
                           }),
                &node);
}

}  // namespace sarvik
