#pragma once

#include "runtime/history/ihistory_item.h"

namespace sarvik {

// The change of one property. It does not keep the target alive: with the target the change is gone.
class PropertyHistoryItem : public IHistoryItem {
 public:
  explicit PropertyHistoryItem(Object* target = nullptr, Name field = {}, const Value& oldValue = nullptr,
                               const Value& newValue = nullptr)
      : target_(target), field_(field), oldValue_(oldValue), newValue_(newValue) {}

  bool merge(IHistoryItem& later) override;
  void undo() override { commit(oldValue_); }
  void clear() override {}
  void redo() override { commit(newValue_); }

 private:
  void commit(const Value& value) const;

  WeakRef<Object> target_;
  Name field_;
  Value oldValue_;
  Value newValue_;
};

}  // namespace sarvik
