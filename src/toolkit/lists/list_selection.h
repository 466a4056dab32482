#pragma once

#include <QSet>

#include "core/observable_list.h"

namespace sarvik {

// Which items of a list are selected; it follows them as the list changes. What is selected before there are
// items waits for them. After a refill it is unsettled until settle(), so that a list can be emptied and
// filled again in between.
class ListSelection {
 public:
  struct Entry {
    int index = -1;
    Value item;  // undefined: whichever is at the index
  };
  using Successor = std::function<int(const Value& item, int oldIndex)>;

  // After a refill, the successor of that moment says where each item is that the list does not hold.
  explicit ListSelection(std::function<Successor()> makeSuccessor)
      : makeSuccessor_(std::move(makeSuccessor)) {}

  void setList(ObservableList* list);
  void follow(const CollectionEvent& event);
  void settle();

  void select(std::vector<Entry> entries);
  std::vector<Entry> entries() const { return isSettled_ ? entries_ : found(); }  // the latest is the last
  bool contains(int index) const;
  int index() const;
  Value item() const;

 private:
  std::vector<Entry> found() const;
  void shift(int position, int count);
  void collectIndices();

  std::function<Successor()> makeSuccessor_;
  Ref<ObservableList> list_;
  std::vector<Entry> entries_;
  QSet<int> indices_;
  bool isSettled_ = true;
  bool wasRefilled_ = false;
  bool waitsForItems_ = false;
};

}  // namespace sarvik
