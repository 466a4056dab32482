/*
 * Keeps the load state that lists hanging on a node share: begin() belongs before the request,
 * end() in its answer.
 */
#include "live/nodes/loaded_list.h"

#include "core/class_info.h"
#include "live/nodes/tree_node.h"

namespace sarvik {

KV_REGISTER(LoadedList, Object, "")
    .abstract()
    .property("dataLoaded", &LoadedList::dataLoaded)
    .property("dataLoading", &LoadedList::dataLoading)
    .property("sarvikNode", &LoadedList::sarvikNode);

void LoadedList::begin(SarvikTreeNode& node) {
  node_ = &node;
  assign(dataLoading_, true, "dataLoading"_n);
}

// A failed load leaves both flags false, which lets the node's getters ask again.
void LoadedList::end(bool isLoaded) {
  assign(dataLoading_, false, "dataLoading"_n);
  assign(dataLoaded_, isLoaded, "dataLoaded"_n);
}

}  // namespace sarvik
