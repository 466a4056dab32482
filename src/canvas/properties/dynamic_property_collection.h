#pragma once

#include "live/values/parented_collection.h"

namespace sarvik {

// Dynamic properties with logic: each logic group gets those between it and the next heading as its operands,
// on the frame after the list has changed.
class DynamicPropertyCollection : public SarvikParentedCollection {
  KV_OBJECT(DynamicPropertyCollection)

 public:
  DynamicPropertyCollection() = default;
  explicit DynamicPropertyCollection(std::vector<Value> items);

  bool hasLogic() const { return hasLogic_; }
  void updateLogic();

  void addItemAt(const Value& item, int index) override;
  Value setItemAt(const Value& item, int index) override;
  Value removeItemAt(int index) override;

 private:
  void wire();

  bool hasLogic_ = false;
  bool isWiringPending_ = false;
};

// The inspector's list of dynamic properties. Binders accept what is dragged out of one.
class IDynamicPropertyBox {
 public:
  static const ClassInfo& staticClass();
  virtual ~IDynamicPropertyBox() = default;
};

}  // namespace sarvik
