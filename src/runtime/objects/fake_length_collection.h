#pragma once

#include "core/observable_list.h"

namespace sarvik {

// Holds nothing, has whatever length it was given, and shows an empty record at every place: the rows of a
// repeater that has no data.
class FakeLengthCollection : public ObservableList {
  KV_OBJECT(FakeLengthCollection)

 public:
  explicit FakeLengthCollection(int length = 0) { setLength(length); }

  int length() const override { return length_; }
  void setLength(int length) { length_ = std::clamp(length, 0, longest); }

  Value getItemAt(int index) const override;
  int getItemIndex(const Value&) const override { return 0; }
  void addItem(const Value&) override {}
  void addItemAt(const Value&, int) override {}
  void addAll(const std::vector<Value>&) override {}
  Value setItemAt(const Value& item, int) override { return item; }
  Value removeItemAt(int index) override { return getItemAt(index); }
  void removeAll() override {}
  void setSource(List*) override {}

 private:
  // Whoever reads a list makes all its items. This is more than a repeater takes, which so still says no.
  static constexpr int longest = 120'000;

  int length_ = 0;
};

}  // namespace sarvik
