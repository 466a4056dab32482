/*
 * Turns the items of a list into columns of numbers, one position for each sample with a key.
 * read() starts from nothing, then sorts and shifts the first key where the fields ask for it.
 * readAppended() goes on from itemsRead_ through the same readFrom(), and dropFirst() takes one
 * sample off the front. The columns in use stay equally long, and indexes_ leads from positions
 * back to items once the two differ.
 */
#include "toolkit/charts/data/plotted_data.h"

#include <numeric>

#include "core/class_info.h"

namespace sarvik {

Value FieldReader::operator()(const Value& item) {
  if (!name_) return item;
  const Object* object = item.object();
  if (!object) return {};
  // The lookup is repeated only when the class differs from that of the item before, so a list of
  // one class costs a single lookup.
  if (const ClassInfo* type = &object->classInfo(); type != class_) {
    class_ = type;
    property_ = type->property(name_);
  }
  // Objects whose class has no readable property of that name are asked by name instead.
  return property_ && property_->read ? property_->read(*object) : object->get(name_);
}

void PlottedData::read(const ObservableList* list, const DataFields& fields) {
  *this = {};
  // Everything was reset above, so without a list or one of the two axes the data stays empty.
  if (!list || !fields.keyAxis || !fields.valueAxis) return;
  const size_t room = size_t(list->length()) + list->length() / 64;  // and some that are appended
  keys_.reserve(room);
  values_.reserve(room);
  readFrom(*list, fields);
  if (!isSorted_ && fields.sorted) sort();
  if (isSorted_ && fields.areOfPeriods) completeFirstPeriod();
}

bool PlottedData::readAppended(const ObservableList& list, const DataFields& fields) {
  if (!fields.keyAxis || !fields.valueAxis) return true;
  readFrom(list, fields);
  // When this is false the samples have been added all the same, out of order; read() has to
  // follow before positions are searched by key.
  return isSorted_ || !fields.sorted;
}

// Once as many have gone as are left, reading again frees their room and forgets their spacing.
bool PlottedData::dropFirst() {
  // With indexes_ in use, each of them would have to move down by one. An empty column is refused
  // here too, as 0 dropped is not below a size of 0, so there is a first key below.
  if (!indexes_.empty() || values_.dropped() >= size()) return false;
  // fmax passes over NaN, so the first sample to go sets the bound and later ones can only raise
  // it.
  changedEnds_.goneUpTo = std::fmax(changedEnds_.goneUpTo, keys_.front());
  keys_.dropFirst();
  for (NumberColumn* column : {&values_, &minimums_, &radii_, &stackBottoms_, &stackTops_})
    column->dropFirst();
  // The items left in the list have moved down by one, and readFrom() must go on at the same item
  // as before.
  --itemsRead_;
  return true;
}

void PlottedData::readFrom(const ObservableList& list, const DataFields& fields) {
  FieldReader key(fields.key), value(fields.value), minimum(fields.minimum), radius(fields.radius);
  const bool hasKeys = !fields.key.isEmpty(), hasMinimums = !fields.minimum.isEmpty();
  // Parse functions may change the list.
  for (const int count = list.length(); itemsRead_ < count && itemsRead_ < list.length(); ++itemsRead_) {
    const Value item = list.getItemAt(itemsRead_);
    const double number = hasKeys ? fields.keyAxis->numberOf(key(item)) : itemsRead_;
    // The item still counts as read, which is what sets indexes apart from positions.
    if (std::isnan(number)) continue;
    const double top = fields.valueAxis->numberOf(value(item));
    const double bottom = hasMinimums ? fields.valueAxis->numberOf(minimum(item)) : 0;
    const double size = fields.radiusAxis ? fields.radiusAxis->numberOf(radius(item)) : 0;
    // The first sample kept after a gap writes out the indexes so far. With items 0 and 1 kept and
    // 2 left out, item 3 makes them 0, 1, 3.
    if (indexes_.empty() && size_t(itemsRead_) != keys_.size()) {
      indexes_.resize(keys_.size());
      std::iota(indexes_.begin(), indexes_.end(), 0);
      indexes_.push_back(itemsRead_);
    } else if (!indexes_.empty()) {
      indexes_.push_back(itemsRead_);
    }
    if (!keys_.empty()) {
      const double step = number - keys_.back();
      if (step < 0) isSorted_ = false;
      // Equal keys leave the order intact but do not count as spacing, which is the smallest step
      // above zero.
      if (step > 0 && step < spacing_) spacing_ = step;
    }
    keys_.add(number);
    values_.add(top);
    if (hasMinimums) minimums_.add(bottom);
    if (fields.radiusAxis) radii_.add(size);
    // The place is asked for rather than isStacked(), which is false for a stacked series that has
    // no samples yet. Its new samples need their entries too, or setStacked() would write past the
    // end.
    if (!stackPlace_) continue;
    stackBottoms_.add(unset);
    stackTops_.add(unset);
    changedEnds_.newFrom = std::fmin(changedEnds_.newFrom, number);
  }
}

void PlottedData::sort() {
  std::vector<int> order(size());
  std::iota(order.begin(), order.end(), 0);
  // Samples with equal keys keep the order of the list.
  std::ranges::stable_sort(order, {}, [this](int position) { return keys_[position]; });
  const auto reordered = [&](const auto& numbers) {
    std::vector<double> result;
    // A column that is not in use is empty and stays so.
    if (numbers.size() == order.size())
      for (const int position : order) result.push_back(numbers[position]);
    return result;
  };
  setKeys(reordered(keys_));
  for (NumberColumn* column : {&values_, &minimums_, &radii_}) *column = NumberColumn(reordered(*column));
  // Positions become indexes of the list while the old indexes_ can still be asked. Keys 3, 1, 2
  // give the order 1, 2, 0; had item 0 been left out, that becomes 2, 3, 1.
  for (int& position : order) position = indexAt(position);
  indexes_ = std::move(order);
  isSorted_ = true;
}

// A history often begins within a period. That sample stands where its period begins, not on top of the next.
void PlottedData::completeFirstPeriod() {
  constexpr double nearly = 0.85;  // months differ, and so do days when clocks are changed
  // The first step is judged against at least two others, so fewer samples change nothing.
  if (size() < 4) return;
  const double period = keys_[2] - keys_[1], first = keys_[1] - keys_[0];
  if (first <= 0 || first >= nearly * period) return;
  for (size_t i = 3; i < size(); ++i)
    if (keys_[i] - keys_[i - 1] < nearly * period) return;
  std::vector<double> keys = keys_.toVector();
  // Keys 7, 10, 20, 30 have a period of 10 and a first step of 3, so 7 becomes 0. Setting the keys
  // again also lifts the spacing from 3 to 10. A single later step below 8.5 would have left all
  // as it was.
  keys[0] = keys[1] - period;
  setKeys(keys);
}

void PlottedData::setKeys(const std::vector<double>& ascending) {
  keys_ = KeyColumn(ascending);
  spacing_ = std::numeric_limits<double>::infinity();
  for (size_t i = 1; i < size(); ++i)
    if (keys_[i] > keys_[i - 1]) spacing_ = std::min(spacing_, keys_[i] - keys_[i - 1]);
}

DataExtent PlottedData::keyExtent() const {
  if (keys_.empty()) return {};
  if (isSorted_) return {.minimum = keys_.front(), .maximum = keys_.back(), .spacing = spacing_};
  // Without order the ends may lie anywhere, so all keys are gone through.
  const auto [least, most] = std::ranges::minmax(keys_.toVector());
  return {.minimum = least, .maximum = most, .spacing = spacing_};
}

IndexRange PlottedData::between(double fromKey, double toKey) const {
  if (!isSorted_) return {0, size()};
  // The end of the range is exclusive. Searching from the next larger double keeps a sample that
  // lies exactly on the greater key. The two keys may come in either order.
  const double beyond = std::nextafter(std::max(fromKey, toKey), std::numeric_limits<double>::infinity());
  const size_t begin = keys_.firstFrom(std::min(fromKey, toKey), {0, size()});
  return {begin, std::isnan(beyond) ? size() : keys_.firstFrom(beyond, {begin, size()})};
}

void PlottedData::setStackPlace(std::optional<StackPlace> place) {
  stackPlace_ = place;
  changedEnds_ = {};
  // Without a place both columns become empty, and tops() and bottoms() fall back to the plain
  // values and minimums.
  stackBottoms_ = stackTops_ = NumberColumn(std::vector(place ? size() : 0, unset));
}

void PlottedData::setStacked(size_t position, double bottom, double top) {
  // Needs a place set before, since only then do the columns have an entry for each position.
  stackBottoms_.set(position, bottom);
  stackTops_.set(position, top);
}

}  // namespace sarvik
