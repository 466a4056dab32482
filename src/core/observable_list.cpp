/*
 * Shows the items of a source list, filtered and sorted if asked, and tells listeners what
 * changed. Without filter and order the source itself is shown; with either, view_ holds the
 * selection, which refresh() builds and the editing methods keep in step. Edits change source and
 * view first, then follow or unfollow the item, and end in tell(), which sends the event or, while
 * notices are held, only marks that something changed. Once somebody listens, changes within
 * followed items are passed on too. Positions given by callers are those of the shown list.
 */
#include "core/observable_list.h"

#include <bit>
#include <numeric>

#include "core/class_info.h"
#include "core/error.h"
#include "core/member_of_rows.h"
#include "core/record.h"

namespace sarvik {

KV_REGISTER(CollectionEvent, Event, "")
    .property("kind", &CollectionEvent::kindName)
    .property("location", &CollectionEvent::position)
    .property("oldLocation", &CollectionEvent::oldPosition);

KV_REGISTER(ObservableList, Object, "")
    .element("mx", "ArrayCollection")
    .property("length", &ObservableList::length)
    .changes("collectionChange")
    .property("source", &ObservableList::source, &ObservableList::setSource)
    .bindingOnly()
    .changes("collectionChange")
    .method("getItemAt", &ObservableList::getItemAt)
    .method("addItem", &ObservableList::addItem)
    .method("addItemAt", &ObservableList::addItemAt)
    .method("setItemAt", &ObservableList::setItemAt)
    .method("removeItemAt", &ObservableList::removeItemAt)
    .method("removeAll", &ObservableList::removeAll)
    .method("getItemIndex", &ObservableList::getItemIndex)
    .method("contains", &ObservableList::contains)
    .method("refresh", &ObservableList::refresh)
    .event("collectionChange");

using Kind = CollectionEvent::Kind;

QString CollectionEvent::kindName() const {
  // Indexed by the number of the kind, so the order must be that of the enumeration.
  static constexpr const char* names[] = {nullptr, "add",    "remove",  "replace",
                                          "move",  "update", "refresh", "reset"};
  return QString::fromLatin1(names[static_cast<int>(kind_)]);
}

Ref<Event> CollectionEvent::clone() const {
  return make<CollectionEvent>(kind_, position_, items_, oldPosition_);
}

namespace {

// An empty cell is no 0.
double numberIn(const Value& cell) {
  return cell.isText() && cell.toText().isEmpty() ? std::numeric_limits<double>::quiet_NaN()
                                                  : cell.toNumber();
}

int compareByField(const SortField& field, const Value& a, const Value& b) {
  auto read = [&](const Value& item) {
    return field.name && item.object() ? item.object()->get(field.name) : item;
  };
  const Value left = read(a), right = read(b);
  int order;
  if (left.isNone() || right.isNone())
    order = int(left.isNone()) - int(right.isNone());
  else if (field.numeric || (left.isNumber() && right.isNumber())) {
    const double x = numberIn(left), y = numberIn(right);
    // What is no number goes after all numbers and equals its like: 3 against NaN gives 0 - 1 =
    // -1. Two comparisons, unlike x - y, also work for equal infinities.
    order =
        std::isnan(x) || std::isnan(y) ? int(std::isnan(x)) - int(std::isnan(y)) : int(x > y) - int(x < y);
  } else if (left.isDate() && right.isDate()) {
    order = int(left.date().time > right.date().time) - int(left.date().time < right.date().time);
  } else {
    order = QString::compare(left.toText(), right.toText(),
                             field.caseInsensitive ? Qt::CaseInsensitive : Qt::CaseSensitive);
  }
  // The sign turns for missing values too, so they come first when descending.
  return field.descending ? -order : order;
}

// Bits that order as the numbers do, with what is no number after them and no value last.
uint64_t rankOf(const Value& cell) {
  if (cell.isNone()) return UINT64_MAX;
  const double number = numberIn(cell) + 0.0;  // the two zeros are one
  if (std::isnan(number)) return UINT64_MAX - 1;
  const auto bits = std::bit_cast<uint64_t>(number);
  // Bits of positive numbers already rise with the number; the set top bit lifts them above the
  // negative ones, whose bits run the other way and are inverted. So -2 gives 0x3FFFFFFFFFFFFFFF,
  // -1 gives 0x400FFFFFFFFFFFFF and 1 gives 0xBFF0000000000000. Infinity gives 0xFFF0000000000000,
  // still below the two special ranks.
  return std::signbit(number) ? ~bits : bits | uint64_t(1) << 63;
}

struct Ranked {
  uint64_t rank;
  size_t index;
};

// Stable. Digit by digit as far as it takes to tell most ranks apart; what is left are short runs.
void sortByRank(std::vector<Ranked>& ranked) {
  constexpr int digitBits = 11, digitMask = (1 << digitBits) - 1, digits = 3;
  uint64_t differing = 0;
  for (const Ranked& each : ranked) differing |= each.rank ^ ranked.front().rank;
  // The three digits cover the highest 33 of the differing bits: with a width of 64, bits 31 to 63
  // are sorted by digits and the lower 31 are left to the runs below.
  const int lowest = std::max(0, int(std::bit_width(differing)) - digits * digitBits);
  std::vector<Ranked> spare(ranked.size());
  for (int shift = lowest; shift < lowest + digits * digitBits; shift += digitBits) {
    if ((differing >> shift & digitMask) == 0) continue;
    std::array<size_t, digitMask + 1> places{};
    for (const Ranked& each : ranked) ++places[each.rank >> shift & digitMask];
    // Turns the counts into starting places: 2, 0, 3 become 0, 2, 2. Filling in the present order
    // keeps equal digits as they stood, which the passes from low to high digit rely on.
    std::exclusive_scan(places.begin(), places.end(), places.begin(), size_t(0));
    for (const Ranked& each : ranked) spare[places[each.rank >> shift & digitMask]++] = each;
    ranked.swap(spare);
  }
  const auto isLower = [](const Ranked& a, const Ranked& b) { return a.rank < b.rank; };
  // A run shares everything from bit lowest up; only its lower bits can still be out of order.
  for (auto run = ranked.begin(); run != ranked.end();) {
    const auto end = std::find_if(run, ranked.end(),
                                  [&](const Ranked& each) { return (each.rank ^ run->rank) >> lowest; });
    if (!std::is_sorted(run, end, isLower)) std::stable_sort(run, end, isLower);
    run = end;
  }
}

// The order of compareByField() for a numeric field. Tables have rows by the hundred thousand, so each is
// read once.
void sortByNumber(std::vector<Value>& items, const SortField& field) {
  constexpr size_t ahead = 16;
  std::vector<Ranked> ranked;
  ranked.reserve(items.size());
  MemberOfRows cells(field.name);
  for (size_t index = 0; index < items.size(); ++index) {
    // The row is asked for 32 items ahead and its member 16 ahead, since prefetch() must read the
    // row to find the place of the member.
    if (index + 2 * ahead < items.size()) __builtin_prefetch(items[index + 2 * ahead].object());
    if (index + ahead < items.size()) cells.prefetch(items[index + ahead].object());
    const Object* row = field.name ? items[index].object() : nullptr;
    const uint64_t rank = row ? rankOf(cells.get(*row)) : rankOf(items[index]);
    // Inverting turns the order round, and missing values come first, as in compareByField().
    // Equal ranks stay equal, so the sort remains stable.
    ranked.push_back({field.descending ? ~rank : rank, index});
  }
  sortByRank(ranked);
  std::vector<Value> sorted;
  sorted.reserve(items.size());
  for (size_t place = 0; place < ranked.size(); ++place) {
    if (place + ahead < ranked.size()) __builtin_prefetch(&items[ranked[place + ahead].index]);
    sorted.push_back(std::move(items[ranked[place].index]));
  }
  items = std::move(sorted);
}

}  // namespace

ObservableList::ObservableList() : source_(make<List>()) {}
ObservableList::ObservableList(std::vector<Value> items) : source_(make<List>(std::move(items))) {}
ObservableList::~ObservableList() = default;

int ObservableList::length() const {
  return int(shown().size());
}

Value ObservableList::getItemAt(int index) const {
  if (index < 0 || index >= int(shown().size()))
    throw Error(QStringLiteral("Index '%1' specified is out of bounds.").arg(index));
  return shown()[index];
}

void ObservableList::addItem(const Value& item) {
  addItemAt(item, length());
}

void ObservableList::addItemAt(const Value& item, int index) {
  if (index < 0 || index > int(shown().size()))
    throw Error(QStringLiteral("Index '%1' specified is out of bounds.").arg(index));
  auto& items = source_->items();
  if (isView()) {
    // The index counts shown items. In the source the new one goes before the item shown there, or
    // to the end when it is added behind the last.
    const int place = index < int(view_.size()) ? sourceIndex(index) : int(items.size());
    items.insert(items.begin() + place, item);
    // A hidden item is in the source and followed, but no listener hears of it.
    if (filter_ && !filter_(item)) return follow(item);
    // With an order the index counts only for the source: adding 4 at index 0 to a view of 1, 5, 9
    // puts it at place 1, and the event names that place.
    index = compare_ ? placeInView(item) : index;
    view_.insert(view_.begin() + index, item);
  } else {
    items.insert(items.begin() + index, item);
  }
  follow(item);
  tell(Kind::Add, index, {item});
}

Value ObservableList::setItemAt(const Value& item, int index) {
  const Value old = ObservableList::getItemAt(index);
  if (strictlyEqual(old, item)) return old;
  // The item may have left a shared source; then sourceIndex() gives the size and only the view is
  // changed.
  if (const int place = isView() ? sourceIndex(index) : index; place < int(source_->size()))
    source_->items()[place] = item;
  // Filter and order are not asked again, so the new item keeps this place until refresh().
  if (isView()) view_[index] = item;
  // Must come after the change of the source, where unfollow() looks for a second copy.
  unfollow(old);
  follow(item);
  tell(Kind::Replace, index, {old, item});
  return old;
}

Value ObservableList::removeItemAt(int index) {
  const Value old = ObservableList::getItemAt(index);
  if (const int place = isView() ? sourceIndex(index) : index; place < int(source_->size()))
    source_->items().erase(source_->begin() + place);
  if (isView()) view_.erase(view_.begin() + index);
  unfollow(old);
  tell(Kind::Remove, index, {old});
  return old;
}

void ObservableList::addAll(const std::vector<Value>& items) {
  for (const Value& item : items) addItem(item);
}

void ObservableList::removeAll() {
  if (shown().empty()) return;
  // The source is emptied first, so that unfollow() finds no item left there.
  for (const Value& item : std::exchange(source_->items(), {})) unfollow(item);
  view_.clear();
  tell(Kind::Reset);
}

int ObservableList::getItemIndex(const Value& item) const {
  const auto& items = shown();
  for (size_t i = 0; i < items.size(); ++i)
    if (strictlyEqual(items[i], item)) return int(i);
  return -1;
}

bool ObservableList::removeItem(const Value& item) {
  const int index = getItemIndex(item);
  if (index >= 0) removeItemAt(index);
  return index >= 0;
}

std::vector<Value> ObservableList::toArray() const {
  std::vector<Value> items;
  for (int i = 0, count = length(); i < count; ++i) items.push_back(getItemAt(i));
  return items;
}

void ObservableList::setSource(List* source) {
  // The old list stays alive here while an empty one takes its place, so unfollow() lets go of all
  // its items. It may be the same list as the new source.
  const Ref<List> old = std::exchange(source_, make<List>());
  for (const Value& item : *old) unfollow(item);
  if (source) source_ = source;
  for (const Value& item : source_->items()) follow(item);
  // Held, the Refresh of refresh() becomes a single Reset, or waits for an outer hold to end.
  holdNotices();
  refresh();
  changedWhileHeld_ = true;
  releaseNotices();
}

void ObservableList::setSort(std::vector<SortField> fields) {
  // As with setCompare() and setFilter(), the view takes this up only at the next refresh(), which
  // the caller must run.
  sort_ = std::move(fields);
  compare_ = nullptr;
  if (sort_.empty()) return;
  compare_ = [this](const Value& a, const Value& b) {
    for (const SortField& field : sort_)
      if (const int order = compareByField(field, a, b)) return order;
    return 0;
  };
}

void ObservableList::setCompare(Compare compare) {
  // With a single numeric field left here, refresh() would sort by that instead of by compare_.
  sort_.clear();
  compare_ = std::move(compare);
}

void ObservableList::setFilter(Filter filter) {
  filter_ = std::move(filter);
}

void ObservableList::refresh() {
  view_.clear();
  if (isView()) {
    view_.reserve(source_->size());
    for (const Value& item : source_->items())
      if (!filter_ || filter_(item)) view_.push_back(item);
    if (sort_.size() == 1 && sort_.front().numeric)
      sortByNumber(view_, sort_.front());
    else if (compare_)
      std::stable_sort(view_.begin(), view_.end(),
                       [this](const Value& a, const Value& b) { return compare_(a, b) < 0; });
  }
  tell(Kind::Refresh);
}

void ObservableList::itemUpdated(const Value& item, Name property, const Value& oldValue,
                                 const Value& newValue) {
  tell(Kind::Update, getItemIndex(item),
       {Value(make<PropertyChangeEvent>(item.object(), property, oldValue, newValue))});
}

void ObservableList::holdNotices() {
  ++held_;
}

void ObservableList::releaseNotices() {
  // Holds nest and only the outermost release tells; a release without a hold does nothing.
  if (held_ == 0 || --held_ > 0) return;
  if (std::exchange(changedWhileHeld_, false)) tell(Kind::Reset);
}

void ObservableList::tell(Kind kind, int position, std::vector<Value> items, int oldPosition) {
  if (held_)
    changedWhileHeld_ = true;
  else if (willTrigger("collectionChange"_n))
    dispatchEvent(*make<CollectionEvent>(kind, position, std::move(items), oldPosition));
}

// The end of the source for an item that has left it since the last refresh: lists can share a source.
int ObservableList::sourceIndex(int shownIndex) const {
  // Equal items may stand in both lists several times: the n-th here is the n-th there only without a sort,
  // which matters to nobody, since equal items cannot be told apart.
  const auto& items = source_->items();
  return int(std::ranges::find_if(items, [&](const Value& item) { return same(item, view_[shownIndex]); }) -
             items.begin());
}

int ObservableList::placeInView(const Value& item) const {
  auto place = std::upper_bound(view_.begin(), view_.end(), item,
                                [this](const Value& a, const Value& b) { return compare_(a, b) < 0; });
  return int(place - view_.begin());
}

void ObservableList::addEventListener(Name type, const Listener& listener, bool capture, int priority) {
  Object::addEventListener(type, listener, capture, priority);
  // Following begins with the first such listener; until then the items are not subscribed to. The
  // flag is set before the loop because follow() checks it.
  if (following_ || type != "collectionChange"_n) return;
  following_ = true;
  for (const Value& item : source_->items()) follow(item);
}

void ObservableList::follow(const Value& item) {
  Object* object = following_ ? item.object() : nullptr;
  if (object && !object->isA(Record::staticClass()))
    object->addEventListener("propertyChange"_n, Listener(this, &ObservableList::itemChanged));
}

// It has left the source, but may stand there a second time.
void ObservableList::unfollow(const Value& item) {
  Object* object = following_ ? item.object() : nullptr;
  if (object && !object->isA(Record::staticClass()) && source_->indexOf(item) < 0)
    object->removeEventListener("propertyChange"_n, Listener(this, &ObservableList::itemChanged));
}

// Items mostly change in their order, or just after they were appended; thousands of them need no search
// each. Short lists, such as the one that holds this one, leave that place as it is.
void ObservableList::itemChanged(PropertyChangeEvent& event) {
  constexpr size_t shortList = 32;
  static size_t latest = 0;
  if (held_) return tell(Kind::Update);
  const std::vector<Value>& items = shown();
  // After a change at 7 it tries 7, 8, 6 and the last. Below zero the index wraps to a huge one,
  // which the bound in the search turns down; this covers an empty list too.
  const std::array likely{latest, latest + 1, latest - 1, items.size() - 1};
  const auto found = std::ranges::find_if(
      likely, [&](size_t index) { return index < items.size() && items[index].object() == event.target(); });
  const int index = found != likely.end() ? int(*found) : getItemIndex(event.target());
  if (items.size() > shortList) latest = size_t(index);
  tell(Kind::Update, index, {Value(&event)});
}

bool ObservableList::hasMember(Name name) const {
  return Object::hasMember(name) || !get(name).isUndefined();
}

Value ObservableList::get(Name name) const {
  bool whole = false;
  const int index = name.text().toInt(&whole);
  // Names that read as whole numbers are positions: "3" is the fourth item, and one out of range
  // is undefined, not an error.
  if (!whole) return Object::get(name);
  return index >= 0 && index < length() ? getItemAt(index) : Value();
}

QString ObservableList::toText() const {
  return make<List>(toArray())->toText();
}

Ref<ObservableList> toObservableList(const Value& value) {
  if (auto* list = value.as<ObservableList>()) return list;
  auto list = make<ObservableList>();
  // The array becomes the source itself, so additions to the list go into it.
  if (auto* array = value.as<List>())
    list->setSource(array);
  else if (!value.isNone())
    list->addItem(value);
  return list;
}

}  // namespace sarvik
