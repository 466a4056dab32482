#pragma once

#include "core/observable_list.h"

namespace sarvik {

// A list that is the `parent` of its items, so that each of them finds the way up to the list's owner. Items
// whose parent cannot be written, as that of components on the screen, are left alone.
class SarvikParentedCollection : public ObservableList {
  KV_OBJECT(SarvikParentedCollection)

 public:
  SarvikParentedCollection() = default;
  explicit SarvikParentedCollection(std::vector<Value> items);

  const WeakRef<Object>& parent() const { return parent_; }
  void setParent(const WeakRef<Object>& parent);

  void addItemAt(const Value& item, int index) override;
  Value setItemAt(const Value& item, int index) override;
  Value removeItemAt(int index) override;
  void removeAll() override;
  bool moveItem(int from, int to);  // `to` counts without the item

 private:
  WeakRef<Object> parent_;
};

// The list itself when it is such a one, else a new one of its items; none for none.
Ref<SarvikParentedCollection> toParentedCollection(ObservableList* list);

}  // namespace sarvik
