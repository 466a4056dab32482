#pragma once

#include "core/observable_list.h"

namespace sarvik {

class SarvikTreeNode;

// What hangs on a node and is asked of its server once; again after a failure.
class LoadedList : public Object {
  KV_OBJECT(LoadedList)

 public:
  bool dataLoaded() const { return dataLoaded_; }
  bool dataLoading() const { return dataLoading_; }
  SarvikTreeNode* sarvikNode() const { return node_; }

 protected:
  void begin(SarvikTreeNode& node);
  void end(bool isLoaded);

 private:
  bool dataLoaded_ = false;
  bool dataLoading_ = false;
  WeakRef<SarvikTreeNode> node_;
};

}  // namespace sarvik
