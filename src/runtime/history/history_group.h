#pragma once

#include <vector>

#include "runtime/history/ihistory_item.h"

namespace sarvik {

// Several changes that are undone in one step.
class HistoryGroup : public IHistoryItem {
 public:
  void addItem(Ref<IHistoryItem> item) { items_.push_back(std::move(item)); }
  int length() const { return int(items_.size()); }
  IHistoryItem* getItemAt(int index) const;  // none outside the group

  bool merge(IHistoryItem& later) override;  // always true: what no member takes in becomes one
  void undo() override;
  void clear() override;
  void redo() override;

 private:
  std::vector<Ref<IHistoryItem>> items_;
};

}  // namespace sarvik
