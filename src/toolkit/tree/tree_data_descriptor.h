#pragma once

#include "core/observable_list.h"

namespace sarvik {

// Tells a tree how its items hang together. By itself it takes an item's `children`, and of an XML element
// the elements in it.
class TreeDataDescriptor : public Object {
  KV_OBJECT(TreeDataDescriptor)

 public:
  virtual Value getChildren(const Value& item) const;  // a list, or none
  virtual bool isBranch(const Value& item) const;      // it can be opened, also while it is empty
  virtual bool hasChildren(const Value& item) const;
};

}  // namespace sarvik
