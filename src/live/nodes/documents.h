#pragma once

#include "live/nodes/loaded_list.h"

namespace sarvik {

// The dashboards that are attached to a node: records with `label` and `ord`.
class SarvikDocuments : public LoadedList {
  KV_OBJECT(SarvikDocuments)
  KV_MEMBER(Ref<ObservableList>, sarvikDocuments, setSarvikDocuments)

 public:
  void loadDocuments(SarvikTreeNode& node);
};

}  // namespace sarvik
