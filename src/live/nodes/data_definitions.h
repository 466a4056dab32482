#pragma once

#include "live/nodes/loaded_list.h"

namespace sarvik {

// The points under a node. Sends "dataDefinitionsLoaded" when they are there.
class SarvikDataDefinions : public LoadedList {
  KV_OBJECT(SarvikDataDefinions)
  KV_MEMBER(Ref<ObservableList>, dataDefinitions, setDataDefinitions)

 public:
  void loadDataDefinitions(SarvikTreeNode& node);
};

}  // namespace sarvik
