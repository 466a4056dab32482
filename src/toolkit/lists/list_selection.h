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

  // `successor` says where an item is that a refilled list does not hold.
  explicit ListSelection(Successor successor) : successor_(std::move(successor)) {}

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

  Successor successor_;
  Ref<ObservableList> list_;
  std::vector<Entry> entries_;
  QSet<int> indices_;
  bool isSettled_ = true;
  bool wasRefilled_ = false;
  bool waitsForItems_ = false;
};

}  // namespace sarvik
