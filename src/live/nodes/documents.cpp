/*
 * Fetches the dashboards attached to a node from its host. The load is marked as begun before the
 * request, and the callback stores the list before it ends the load.
 */
#include "live/nodes/documents.h"

#include "core/class_info.h"
#include "live/contracts/api.h"
#include "live/nodes/tree_node.h"

namespace sarvik {

KV_REGISTER(SarvikDocuments, LoadedList, "com.tolvane.sarvik.datatypes");

void SarvikDocuments::loadDocuments(SarvikTreeNode& node) {
  begin(node);
  SarvikAPI::getInstance(node.host(), true)
      ->listNodeDocuments(whileAlive(this,
                                     [this](const Ref<ObservableList>& documents) {
                                       // A null answer is stored too and so clears an earlier
                                       // list.
                                       setSarvikDocuments(documents);
                                       end(documents);
                                     }),
                          node);
}

}  // namespace sarvik
