#pragma once

#include <QHash>

#include <QVarLengthArray>
#include "core/observable_list.h"

namespace sarvik {

// The entries of a list by the text of one of their members, so that thousands of rows are bound without a
// search each. It goes on where it ended while the list only grows and no frame goes by without a question;
// else it begins anew.
class KeyIndex {
 public:
  using Entries = QVarLengthArray<WeakRef<Object>, 1>;  // in the order of the list's source

  // `unsettled` is left for later while it is the last entry: its key may still change.
  void catchUp(const ObservableList& list, Name member, const Object* unsettled = nullptr);
  const Entries& entriesWith(const QString& key) const;

  // For whoever goes through the entries of a key again and again: how many `other` has taken so far.
  size_t& takenBy(const KeyIndex& other, const QString& key);

 private:
  QHash<QString, Entries> entries_;
  QHash<QString, size_t> taken_;
  WeakRef<Object> last_;
  size_t count_ = 0;
  uint64_t frame_ = 0;
  uint64_t edition_ = 0;  // no two beginnings have the same
  uint64_t takersEdition_ = 0;
};

}  // namespace sarvik
