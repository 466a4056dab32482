#pragma once

#include <initializer_list>

#include "core/object.h"

namespace sarvik {

// An array of values, shared by reference. "0", "1" and "length" are its members. It announces nothing; views
// take an ObservableList.
class List : public Object {
  KV_OBJECT(List)

 public:
  List() = default;
  List(std::initializer_list<Value> items) : items_(items) {}
  explicit List(std::vector<Value> items) : items_(std::move(items)) {}

  std::vector<Value>& items() { return items_; }
  const std::vector<Value>& items() const { return items_; }
  size_t size() const { return items_.size(); }
  const Value& operator[](size_t index) const { return items_[index]; }
  void add(const Value& item) { items_.push_back(item); }
  auto begin() const { return items_.begin(); }
  auto end() const { return items_.end(); }
  int indexOf(const Value& item) const;  // -1 without it

  bool hasMember(Name name) const override;
  Value get(Name name) const override;
  bool set(Name name, const Value& value) override;  // an index past the end makes the list longer
  std::vector<Name> keys() const override;
  QString toText() const override;  // joined with commas

 private:
  std::vector<Value> items_;
};

}  // namespace sarvik
