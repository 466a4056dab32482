/*
 * Shows a long list with a small set of rows that are reused while it scrolls. Changes of items,
 * renderer or row height mark the slots as stale and ask for a layout; updateDisplay() then makes
 * as many rows as the view can touch, and placeRows() gives them positions and items, again at
 * each scroll event. Taps and keys set the selected item, which markSelectedRow() passes on to the
 * rows.
 */
#include "toolkit/controls/scrolling/touch_list.h"

#include "core/class_info.h"
#include "toolkit/controls/scrolling/touch_list_row.h"
#include "toolkit/input/input_events.h"
#include "toolkit/input/key_steps.h"
#include "toolkit/painting/pixels.h"

namespace sarvik {

KV_REGISTER(TouchList, Container, "")
    .property("dataProvider", &TouchList::dataProvider, &TouchList::setDataProvider)
    .property("itemRenderer", &TouchList::itemRenderer, &TouchList::setItemRenderer)
    .property("rowHeight", &TouchList::rowHeight, &TouchList::setRowHeight)
    .property("selectedItem", &TouchList::selectedItem, &TouchList::setSelectedItem)
    .style("backgroundColor", StyleType::Color, 0xFFFFFF)
    .event("itemChosen");

TouchList::TouchList() : itemRenderer_(TouchListRow::staticClass()) {
  setHorizontalScrollPolicy(QStringLiteral("off"));
  // Rows get their place from placeRows(), by index and not by order among the children.
  setAutoLayout(false);
  setTabEnabled(true);
  addEventListener("scroll"_n, {this, &TouchList::placeRows});
  addEventListener("keyDown"_n, {this, &TouchList::keyPressed});
}

void TouchList::setDataProvider(const Value& items) {
  Ref<ObservableList> list = toObservableList(items);
  if (list == dataProvider_) return;
  const Listener changed(this, &TouchList::itemsChanged);
  // The old list must let go of the listener before it is replaced, or its changes would still
  // reset this one's rows.
  if (dataProvider_) dataProvider_->removeEventListener("collectionChange"_n, changed);
  list->addEventListener("collectionChange"_n, changed);
  assign(dataProvider_, list, "dataProvider"_n, [this] { itemsChanged(); });
}

void TouchList::setItemRenderer(const Value& renderer) {
  assign(itemRenderer_, renderer, "itemRenderer"_n, [this] {
    // Rows from the former renderer cannot be reused, so all go and the next updateDisplay() makes
    // others.
    makeRows(0);
    itemsChanged();
  });
}

void TouchList::setRowHeight(double height) {
  assign(rowHeight_, height, "rowHeight"_n, [this] { itemsChanged(); });
}

void TouchList::setSelectedItem(const Value& item) {
  assign(selectedItem_, item, "selectedItem"_n, [this] { markSelectedRow(); });
}

QString TouchList::textOf(const Value& item) const {
  const Object* object = item.object();
  const Value text = object && !labelField().isEmpty() ? object->get(labelField()) : item;
  return text.isNone() ? QString() : text.toText();
}

void TouchList::selectIndex(int index) {
  if (itemCount() == 0) return;
  index = std::clamp(index, 0, itemCount() - 1);
  setSelectedItem(dataProvider_->getItemAt(index));
  // Scrolls just far enough. In a view of 200 with rows of 48, item 10 has its top at 480, so a
  // position from 328 to 480 shows it whole and is kept. A row higher than the view is aligned at
  // its top.
  const double top = index * rowHeight_, below = std::max(0.0, contentClip().height() - rowHeight_);
  setVerticalScrollPosition(std::clamp(verticalScrollPosition(), top - below, top));
}

void TouchList::itemsChanged() {
  // An equal index does not prove an equal item after a change; -1 makes placeRows() fetch the
  // data again.
  for (Slot& slot : slots_) slot.index = -1;
  invalidateLayout();
}

// --- rows ---

void TouchList::measure() {
  const Edges edges = borderMetrics();
  setMeasured(edges.left + edges.right, itemCount() * rowHeight_ + edges.top + edges.bottom);
}

QRectF TouchList::scrollableArea() const {
  // The height counts all items, with or without a row, so that scrolling reaches the last one.
  // The width of 0 asks for no sideways scrolling.
  return {0, 0, 0, itemCount() * rowHeight_};
}

void TouchList::updateDisplay(QSizeF size) {
  Container::updateDisplay(size);
  // One row more than fills the view, since a scrolled view can cut a row at both edges: 200 with
  // rows of 48 gives 5 + 1 = 6.
  const int inView = rowHeight_ > 0 ? toPixel(std::ceil(contentClip().height() / rowHeight_)) + 1 : 0;
  makeRows(std::min(inView, itemCount()));
  placeRows();
}

void TouchList::makeRows(int count) {
  for (; int(slots_.size()) > count; slots_.pop_back()) removeChild(slots_.back().row);
  const Ref<IFactory> renderer = toFactory(itemRenderer_);
  while (renderer && int(slots_.size()) < count) {
    const Ref<Object> made = renderer->newInstance();
    auto* row = dynamic_cast<TouchListRow*>(made.get());
    // A renderer that makes something else ends the loop, which would otherwise never reach its
    // count.
    if (!row) return;
    addChild(row);
    row->addEventListener("click"_n, Listener(this, &TouchList::rowTapped));
    slots_.push_back({row});
  }
}

void TouchList::placeRows() {
  const int count = int(slots_.size());
  if (count == 0 || count > itemCount()) return;  // the next layout has the right number
  // The last rows bound the first: with 100 items and 6 slots it is at most 94, so no index runs
  // past the end.
  const int first = std::min(int(lengthOrZero(verticalScrollPosition() / rowHeight_)), itemCount() - count);
  for (int index = first; index < first + count; ++index) {
    // An item keeps its slot while it is in view. With 6 slots, going from items 0-5 to 1-6 gives
    // new data to slot 0 alone, which passes from item 0 to item 6.
    Slot& slot = slots_[index % count];
    slot.row->setWidth(contentClip().width());
    slot.row->setHeight(rowHeight_);
    slot.row->move(0, index * rowHeight_);
    if (std::exchange(slot.index, index) != index) slot.row->setData(dataProvider_->getItemAt(index));
  }
  // A reused row still carries the mark of its former item, so the marks are set again after the
  // data.
  markSelectedRow();
}

void TouchList::markSelectedRow() {
  for (const Slot& slot : slots_) slot.row->setSelected(same(slot.row->data(), selectedItem_));
}

// --- choosing ---

void TouchList::rowTapped(Event& event) {
  event.stopPropagation();
  auto* row = dynamic_cast<TouchListRow*>(event.currentTarget());
  if (!row) return;
  setSelectedItem(row->data());
  constexpr double moment = 150;
  // A second tap before the delay is over replaces the first, so that one "itemChosen" follows and
  // not two.
  choice_.cancel();
  choice_ = after(moment, this, [this] { dispatch("itemChosen"_n); });
}

void TouchList::keyPressed(KeyboardEvent& event) {
  if (itemCount() == 0) return;
  // A page is two rows less than there are slots, as those include rows that may be cut: 6 slots
  // give steps of 4.
  const int index = dataProvider_->getItemIndex(selectedItem_), page = std::max(1, int(slots_.size()) - 2);
  if (const int target = KeySteps{itemCount(), page}.indexAfter(event.keyCode(), index); target >= 0) {
    event.preventDefault();
    return selectIndex(target);
  }
  // Enter needs a selected item that is still in the list.
  if (event.keyCode() != KeyCode::Enter || index < 0) return;
  event.preventDefault();
  dispatch("itemChosen"_n);
}

}  // namespace sarvik
