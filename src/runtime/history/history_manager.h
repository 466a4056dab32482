#pragma once

#include <deque>

#include "runtime/history/ihistory_item.h"

namespace sarvik {

// The undo history of the process: a bounded stack of changes with a current position. While it is frozen it
// grows without bound, and undoing stops where the freeze began. Sends "added", "undo", "redo", "freeze" and
// "unfreeze".
class SarvikHistoryManager : public Object {
  KV_OBJECT(SarvikHistoryManager)

 public:
  static SarvikHistoryManager& instance();

  void add(Ref<IHistoryItem> item);  // what could be redone is gone
  void undo();
  void redo();
  void freeze();
  void unfreeze(bool undoChanges = false);

  int maxLength() const { return maxLength_; }  // 0 for no limit
  void setMaxLength(int length);
  bool frozen() const { return frozen_; }
  void setFrozen(bool frozen) {
    if (frozen)
      freeze();
    else
      unfreeze();
  }
  bool undoAvailible() const { return undoAvailible_; }
  bool redoAvailible() const { return redoAvailible_; }

  int length() const { return int(items_.size()); }
  int pos() const { return pos_; }  // of the change that undo() takes back, -1 without one
  int freezePos() const { return freezePos_; }
  IHistoryItem* getItemAt(int index) const;  // none outside the list
  IHistoryItem* getCurrentItem() const { return getItemAt(pos_); }

 private:
  void dropNewest();
  void trim();
  void updateFlags();

  std::deque<Ref<IHistoryItem>> items_;
  int maxLength_ = 10;
  int pos_ = -1;
  int freezePos_ = -1;
  bool frozen_ = false;
  bool undoAvailible_ = false;
  bool redoAvailible_ = false;
};

}  // namespace sarvik
