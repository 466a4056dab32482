/*
 * Keeps the items of a list, its selection and what was last announced of it in step. New items
 * and collection changes reach the selection at once and have the rows refreshed, while the commit
 * pass settles where the selection ended up. The setters and that pass meet in selectionChanged(),
 * which redraws the rows and tells of what differs from the last announced state. Items also get
 * their labels, icons, tips and text colors here. itemCount() and items() need items_ to be set,
 * which the constructor sees to with an empty list.
 */
#include "toolkit/lists/list_base.h"

#include "core/class_info.h"
#include "core/listening.h"
#include "toolkit/controls/border.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/input/pointer.h"

namespace sarvik {

// selectedIndices and selectedItems name "valueCommit" as their change because selectionChanged()
// announces just the last index and item by name; a change in the count alone is told by that
// event.
KV_REGISTER(ListBase, Component, "")
    .abstract()
    .property("dataProvider", &ListBase::dataProvider, &ListBase::setDataProvider)
    .type("Object")
    .property("selectedIndex", &ListBase::selectedIndex, &ListBase::setSelectedIndex)
    .property("selectedItem", &ListBase::selectedItem, &ListBase::setSelectedItem)
    .bindingOnly()
    .property("selectedIndices", &ListBase::selectedIndices, &ListBase::setSelectedIndices)
    .changes("valueCommit")
    .bindingOnly()
    .property("selectedItems", &ListBase::selectedItems, &ListBase::setSelectedItems)
    .changes("valueCommit")
    .bindingOnly()
    .property("horizontalScrollPosition", &ListBase::horizontalScrollPosition,
              &ListBase::setHorizontalScrollPosition)
    .bindingOnly()
    .property("verticalScrollPosition", &ListBase::verticalScrollPosition,
              &ListBase::setVerticalScrollPosition)
    .bindingOnly()
    .property("maxHorizontalScrollPosition", &ListBase::maxHorizontalScrollPosition)
    .changes("maxHorizontalScrollPositionChanged")
    .property("maxVerticalScrollPosition", &ListBase::maxVerticalScrollPosition)
    .changes("maxVerticalScrollPositionChanged")
    .member("labelFunction")
    .bindingOnly()
    .member("iconFunction")
    .bindingOnly()
    .member("dataTipFunction")
    .bindingOnly()
    .member("itemRenderer")
    .type("IFactory")
    .method("scrollToIndex", &ListBase::scrollToIndex)
    .method("itemToLabel", &ListBase::itemToLabel)
    .style("borderSkin", StyleType::Class, Border::staticClass())
    .style("borderStyle", StyleType::Text, "solid")
    .style("borderThickness", StyleType::Number, 1)
    .style("borderColor", StyleType::Color)
    .style("cornerRadius", StyleType::Number, 0)
    .style("backgroundColor", StyleType::Color, 0xFFFFFF)
    .style("backgroundAlpha", StyleType::Number, 1)
    .style("dropShadowEnabled", StyleType::Boolean, false)
    .style("selectionColor", StyleType::Color, 0xB8E0FF)
    .style("selectionDisabledColor", StyleType::Color, 0xDDDDDD)
    .style("rollOverColor", StyleType::Color, 0xE3F3FF)
    .style("alternatingItemColors", StyleType::List)
    .style("useRollOver", StyleType::Boolean, true)
    .style("paddingLeft", StyleType::Number, 2)
    .style("paddingRight", StyleType::Number, 0)
    .style("paddingTop", StyleType::Number, 2)
    .style("paddingBottom", StyleType::Number, 2)
    .event("change")
    .event("valueCommit")
    .event("itemClick")
    .event("itemDoubleClick")
    .event("itemRollOver")
    .event("itemRollOut")
    .event("itemEditBegin")
    .event("itemEditEnd")
    .event("scroll");

// The lambda puts off the call of makeSuccessor() until the selection needs it. By then the
// derived part exists, so an override is found; a call from here would reach the one of this
// class.
ListBase::ListBase()
    : selection_([this] { return makeSuccessor(); }),
      lockedArea_(make<ListArea>()),
      scrollingArea_(make<ListArea>()) {
  addChrome(scrollingArea_);
  addChrome(lockedArea_);
  showItems(make<ObservableList>());
  setTabEnabled(true);
  listenToUser();
}

ListBase::~ListBase() = default;

void ListBase::setEnabled(bool enabled) {
  Component::setEnabled(enabled);
  // The text colors depend on being enabled, see textColorOf().
  looksAreStale_ = true;
  invalidateDisplay();
}

void ListBase::styleChanged(Name name) {
  Component::styleChanged(name);
  border_.hostStyleChanged(*this, name);
  looksAreStale_ = true;
  invalidateProperties();
  invalidateLayout();
}

void ListBase::commitProperties() {
  Component::commitProperties();
  border_.show(*this, Border::isWanted(*this) ? getStyle("borderSkin"_n) : Value(), QStringLiteral("border"));
  // Several changes to the items before this pass are settled together, and listeners hear of the
  // outcome once.
  settleSelection();
}

// --- items ---

QString labelOf(const Value& item, const QString& field) {
  const Object* object = item.object();
  const Value member = object && !field.isEmpty() ? object->get(field) : Value();
  // A member that is there but null gives an empty label; one that is undefined gives the text of
  // the item itself.
  const Value& shown = member.isUndefined() ? item : member;
  return shown.isNone() ? QStringLiteral("") : shown.toText();
}

void ListBase::setDataProvider(const Value& items) {
  // Converted before it is stored, so dataProvider() hands out the list that is shown and not the
  // value that was passed in.
  const Value list = items.isNone() ? Value(nullptr) : Value(toObservableList(items));
  assign(dataProvider_, list, "dataProvider"_n, [this] { dataProviderChanged(); });
}

void ListBase::dataProviderChanged() {
  showItems(toObservableList(dataProvider_));
}

void ListBase::showItems(Ref<ObservableList> items) {
  // Comes before items_ is replaced, as it needs the old list to take the listener from.
  moveListeners(items_, items, {{"collectionChange"_n, {this, &ListBase::itemsChanged}}});
  items_ = std::move(items);
  selection_.setList(items_);
  // The open edit belongs to an old item. Accepting it here would write its text into whatever the
  // new list has at that index.
  endEdit(false);
  // No pass may come that lets go of the old items, and these may hold the list.
  if (!stage() && initialized() && itemCount() == 0) {
    discardRows();
    settleSelection();
  }
  invalidateProperties();
  refreshRows();
}

void ListBase::itemsChanged(CollectionEvent& event) {
  using Kind = CollectionEvent::Kind;
  // An update changes no positions, so selection, heights and an open edit are left alone.
  if (event.kind() == Kind::Update) return noteUpdate(event);
  if (event.kind() == Kind::None) return refreshRows();
  selection_.follow(event);
  const int count = int(event.items().size());
  // The heights are kept by index and move with their items: three items added at 5 call shift(5,
  // 3), and removing them shift(5, -3).
  if (event.position() >= 0 && event.kind() == Kind::Add) heights_.shift(event.position(), count);
  if (event.position() >= 0 && event.kind() == Kind::Remove) heights_.shift(event.position(), -count);
  // The row still holds the item it was filled with, while itemAt() already sees the new order.
  // With row 4 in edit and an item added at 2, another item now stands at 4, and the edit is
  // dropped rather than written to it.
  const ListRow* edited = editor_ ? rowAt(editedIndex_) : nullptr;
  if (edited && !same(edited->item(), itemAt(editedIndex_))) endEdit(false);
  invalidateProperties();
  refreshRows();
}

void ListBase::noteUpdate(const CollectionEvent& event) {
  for (const Value& update : event.items()) {
    const auto* change = update.as<PropertyChangeEvent>();
    for (const Ref<ListRow>& row : rows_) {
      // An update that names its source refills the rows of that object; one without a source
      // refills all rows in view.
      if (change && change->source() && change->source() != row->item().object()) continue;
      row->isFilled_ = false;
      invalidateDisplay();
    }
  }
}

Value ListBase::itemAt(int index) const {
  return index >= 0 && index < itemCount() ? items_->getItemAt(index) : nullptr;
}

QString ListBase::itemToLabel(const Value& item) const {
  // What the function returns goes through labelOf() too, so that null becomes an empty text.
  return labelFunction_ ? labelOf(labelFunction_->invoke({item}), {}) : labelOf(item, labelField_);
}

Value ListBase::itemToIcon(const Value& item) const {
  if (iconFunction_) return iconFunction_->invoke({item});
  return item.isObject() && !iconField_.isEmpty() ? item.object()->get(iconField_) : Value();
}

QString ListBase::itemToDataTip(const Value& item) const {
  if (dataTipFunction_) return labelOf(dataTipFunction_->invoke({item}), {});
  const bool hasTip = item.isObject() && item.object()->hasMember(dataTipField_);
  return hasTip ? labelOf(item, dataTipField_) : itemToLabel(item);
}

// --- selection ---

int ListBase::successorOf(const Value& item, int oldIndex) const {
  auto uidOf = [](const Value& item) { return item.isObject() ? item.object()->get("uid"_n) : Value(); };
  const Value uid = uidOf(item);
  if (uid.isNone()) return oldIndex;
  // The old place is asked first: an item that has not moved needs no search, and one whose "uid"
  // occurs twice stays where it is. An item that went from 7 to 2 is found by the loop.
  if (same(uidOf(itemAt(oldIndex)), uid)) return oldIndex;
  for (int index = 0; index < itemCount(); ++index)
    if (same(uidOf(itemAt(index)), uid)) return index;
  return -1;
}

void ListBase::setSelectedIndex(int index) {
  setSelectedIndices(make<List>(std::vector<Value>{index}));
}

void ListBase::setSelectedItem(const Value& item) {
  setSelectedItems(make<List>(std::vector<Value>{item}));
}

Ref<List> ListBase::selectedIndices() const {
  auto indices = make<List>();
  for (const auto& entry : selection_.entries()) indices->add(entry.index);
  return indices;
}

void ListBase::setSelectedIndices(const Ref<List>& indices) {
  std::vector<ListSelection::Entry> entries;
  if (indices)
    for (const Value& index : *indices)
      if (index.toNumber() >= 0) entries.push_back({index.toInt(), {}});
  // Negative indices and NaN have been left out by now, so setSelectedIndex(-1) arrives with no
  // entries and clears the selection. Caret and anchor then follow the last one selected, from
  // where keys and ranges go on.
  selection_.select(std::move(entries));
  caret_ = anchor_ = selectedIndex();
  selectionChanged();
}

Ref<List> ListBase::selectedItems() const {
  auto items = make<List>();
  for (const auto& entry : selection_.entries()) items->add(entry.item);
  return items;
}

void ListBase::setSelectedItems(const Ref<List>& items) {
  // The entries carry the index selected so far beside their item, and it is the same for all of
  // them, as the selection does not change before select(). A null item is passed over, which lets
  // setSelectedItem(null) clear the selection.
  std::vector<ListSelection::Entry> entries;
  if (items)
    for (const Value& item : *items)
      if (!item.isNone()) entries.push_back({selectedIndex(), item});
  selection_.select(std::move(entries));
  caret_ = anchor_ = selectedIndex();
  selectionChanged();
}

void ListBase::settleSelection() {
  selection_.settle();
  // Leaves the caret and the anchor alone when nothing is new. Otherwise any commit would take
  // back a caret that the user has moved away from the selection.
  if (announcedIndex_ == selectedIndex() && same(announcedItem_, selectedItem())) return;
  caret_ = anchor_ = selectedIndex();
  selectionChanged();
}

void ListBase::selectionChanged(bool animate) {
  // Listeners may let go of the list while it still works here.
  const Ref<ListBase> kept = this;
  redrawRows(animate);
  // All three are taken over before the first listener runs. If one selects something else, the
  // nested call compares with this state and does not tell of the same change again.
  const size_t oldCount = std::exchange(announcedCount_, selection_.entries().size());
  const int oldIndex = std::exchange(announcedIndex_, selectedIndex());
  const Value oldItem = std::exchange(announcedItem_, selectedItem());
  const bool hasOtherIndex = oldIndex != announcedIndex_, hasOtherItem = !same(oldItem, announcedItem_);
  if (hasOtherIndex) announce("selectedIndex"_n, oldIndex, selectedIndex());
  if (hasOtherItem) announce("selectedItem"_n, oldItem, selectedItem());
  // With 2 and 5 selected, the last one being 5, taking out 2 leaves index and item as they were.
  // Only the count goes from 2 to 1, and this event alone is sent.
  if (hasOtherIndex || hasOtherItem || oldCount != announcedCount_) dispatch("valueCommit"_n);
}

uint32_t ListBase::textColorOf(int index, const IStyleClient& styles) const {
  // The order decides: a selected row under the pointer keeps textSelectedColor, and in a disabled
  // list neither state counts.
  if (!isEnabledWithParents(this)) return styles.color("disabledColor"_n);
  if (isSelected(index)) return styles.color("textSelectedColor"_n);
  return styles.color(isHighlighted(index) ? "textRollOverColor"_n : "color"_n);
}

}  // namespace sarvik
