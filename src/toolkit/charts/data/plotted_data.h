#pragma once

#include <optional>

#include "core/observable_list.h"
#include "toolkit/charts/axes/axis.h"
#include "toolkit/charts/data/key_column.h"
#include "toolkit/charts/data/number_column.h"

namespace sarvik {

// Reads one member of items; the accessor is looked up once for each class. Without a name: the item itself.
class FieldReader {
 public:
  explicit FieldReader(const QString& name) : name_(name.isEmpty() ? Name() : Name(name)) {}
  Value operator()(const Value& item);

 private:
  Name name_;
  const ClassInfo* class_ = nullptr;
  const Property* property_ = nullptr;
};

// Which members of the items go on which axes.
struct DataFields {
  QString key, value, minimum, radius;
  Ref<Axis> keyAxis, valueAxis, radiusAxis;
  bool sorted = true;
  bool areOfPeriods = false;  // each sample stands for the time up to the next
};

// Where a series lies among those that were stacked together.
struct StackPlace {
  uint64_t stack = 0;  // another number each time that one is built anew
  size_t rank = 0, count = 0;
  bool inPercent = false;
  friend bool operator==(const StackPlace&, const StackPlace&) = default;
};

// Since it was stacked, samples have left up to one key and have come from another on.
struct ChangedEnds {
  double goneUpTo = std::numeric_limits<double>::quiet_NaN();  // NaN: none have
  double newFrom = std::numeric_limits<double>::quiet_NaN();
};

// The samples of a series as the numbers of their axes. Those without a key are left out, and a value that is
// missing is NaN. Positions count the samples here, indexes the items of the list.
class PlottedData {
 public:
  void read(const ObservableList* list, const DataFields& fields);
  // Reads the items that were added at the end. False when one of them does not belong there.
  bool readAppended(const ObservableList& list, const DataFields& fields);
  // For when the first item has left the list. False when all has to be read again instead.
  bool dropFirst();

  size_t size() const { return keys_.size(); }
  int itemsRead() const { return itemsRead_; }
  int indexAt(size_t position) const { return indexes_.empty() ? int(position) : indexes_[position]; }
  bool isSorted() const { return isSorted_; }
  const KeyColumn& keys() const { return keys_; }
  const NumberColumn& values() const { return values_; }
  const NumberColumn& tops() const { return isStacked() ? stackTops_ : values_; }
  // Empty when the samples rise from the base of the axis.
  const NumberColumn& bottoms() const { return isStacked() ? stackBottoms_ : minimums_; }
  const NumberColumn& radii() const { return radii_; }
  DataExtent keyExtent() const;
  IndexRange between(double fromKey, double toKey) const;  // everything when it is not sorted

  bool isStacked() const { return stackTops_.size() > 0; }
  const std::optional<StackPlace>& stackPlace() const { return stackPlace_; }  // none after read()
  void setStackPlace(std::optional<StackPlace> place);  // no sample has a bottom or top then
  void setStacked(size_t position, double bottom, double top);
  ChangedEnds takeChangedEnds() { return std::exchange(changedEnds_, {}); }

 private:
  void readFrom(const ObservableList& list, const DataFields& fields);
  void sort();
  void completeFirstPeriod();
  void setKeys(const std::vector<double>& ascending);

  KeyColumn keys_;
  std::vector<int> indexes_;  // empty while each index is its position
  NumberColumn values_, minimums_, radii_, stackBottoms_, stackTops_;
  std::optional<StackPlace> stackPlace_;
  ChangedEnds changedEnds_;
  double spacing_ = std::numeric_limits<double>::infinity();
  int itemsRead_ = 0;
  bool isSorted_ = true;
};

}  // namespace sarvik
