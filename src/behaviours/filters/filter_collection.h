#pragma once

#include "live/values/parented_collection.h"
#include "toolkit/painting/compositing.h"

namespace sarvik {

// The filters of a container, which is its `parent`. Every change has the container apply them again.
class SarvikFilterCollection : public SarvikParentedCollection {
  KV_OBJECT(SarvikFilterCollection)

 public:
  using SarvikParentedCollection::SarvikParentedCollection;

  std::vector<Ref<sarvik::Filter>> toFilterArray() const;  // of the enabled ones, in order

  void addItemAt(const Value& item, int index) override;
  Value setItemAt(const Value& item, int index) override;
  Value removeItemAt(int index) override;
  void removeAll() override;
};

}  // namespace sarvik
