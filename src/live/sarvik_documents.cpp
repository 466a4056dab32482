/*
 * Loads the documents of a tree node through the API of the node's host. Each request is bracketed
 * by begin and end, and end receives the same list that was stored.
 */
#include "live/sarvik_documents.h"

#include "core/class_info.h"
#include "live/sarvik_api.h"
#include "live/sarvik_tree_node.h"

namespace sarvik {

KV_REGISTER(SarvikDocuments, LoadedList, "com.tolvane.sarvik.datatypes")
    .property("sarvikDocuments", &SarvikDocuments::sarvikDocuments, &SarvikDocuments::setSarvikDocuments);

void SarvikDocuments::loadDocuments(SarvikTreeNode& node) {
  begin(node);
  // The lambda holds a plain this, so the reply is bound to the life of the list.
  SarvikAPI::getInstance(node.host(), true)
      ->listNodeDocuments(whileAlive(this,
                                     [this](const Ref<ObservableList>& documents) {
                                       // Stored before end, so that the property is current when
                                       // loading is reported as over.
                                       setSarvikDocuments(documents);
                                       end(documents);
                                     }),
                          node);
}

}  // namespace sarvik
