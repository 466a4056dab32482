/*
 * Keeps changes in one list split at done_: adding drops the undone tail, and single typed
 * characters are merged into the last entry.
 */
#include "toolkit/text/edit_history.h"

namespace sarvik {

void EditHistory::add(Change change) {
  changes_.resize(done_);
  const bool isTyped = change.removed.isEmpty() && change.inserted.size() == 1;
  // A space opens a new change that the next letters join: "ab cd" becomes "ab" and " cd".
  if (isTyped && mayJoin_ && !change.inserted[0].isSpace()) {
    changes_.back().inserted += change.inserted;
  } else {
    changes_.push_back(std::move(change));
    done_ = changes_.size();
  }
  mayJoin_ = isTyped;
}

void EditHistory::clear() {
  changes_.clear();
  done_ = 0;
  mayJoin_ = false;
}

}  // namespace sarvik
