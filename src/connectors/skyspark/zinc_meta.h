#pragma once

#include "connectors/skyspark/zinc_values.h"
#include "core/name.h"

namespace sarvik {

// Values by name, in order of insertion.
class ZincTags {
 public:
  const IZincData* find(Name name) const;
  void set(Name name, ZincValue value);
  void remove(Name name);
  void reserve(size_t count) { tags_.reserve(count); }

  bool isEmpty() const { return tags_.empty(); }
  auto begin() const { return tags_.begin(); }
  auto end() const { return tags_.end(); }

 private:
  std::vector<std::pair<Name, ZincValue>> tags_;
};

// What is said about a grid, a column or the value of a cell.
class SMeta : public IZincData {
 public:
  Value value() const override { return subject ? subject->value() : nullptr; }
  QString disp() const override;
  QString toolTip() const override { return subject ? subject->toolTip() : QString(); }
  QString toString() const override;
  QString toZinc() const override;

  ZincValue subject;  // of a cell
  Name name;          // of a column
  QString display;    // the text behind either; null without one
  ZincTags tags;
};

}  // namespace sarvik
