#include "toolkit/controls/scrolling/touch_list.h"

#include "core/class_info.h"
#include "toolkit/controls/scrolling/touch_list_row.h"

namespace sarvik {

KV_REGISTER(TouchList, VBox, "")
    .property("dataProvider", &TouchList::dataProvider, &TouchList::setDataProvider)
    .property("itemRenderer", &TouchList::itemRenderer, &TouchList::setItemRenderer)
    .property("rowHeight", &TouchList::rowHeight, &TouchList::setRowHeight)
    .property("selectedItem", &TouchList::selectedItem, &TouchList::setSelectedItem)
    .style("verticalGap", StyleType::Number, 0)
    .style("backgroundColor", StyleType::Color, 0xFFFFFF)
    .event("itemChosen");

TouchList::TouchList() : itemRenderer_(TouchListRow::staticClass()) {
  setHorizontalScrollPolicy(QStringLiteral("off"));
}

void TouchList::setDataProvider(const Value& items) {
  Ref<ObservableList> list = toObservableList(items);
  if (list == dataProvider_) return;
  const Listener changed(this, &TouchList::itemsChanged);
  if (dataProvider_) dataProvider_->removeEventListener("collectionChange"_n, changed);
  list->addEventListener("collectionChange"_n, changed);
  assign(dataProvider_, list, "dataProvider"_n, [this] { itemsChanged(); });
}

void TouchList::setItemRenderer(const Value& renderer) {
  assign(itemRenderer_, renderer, "itemRenderer"_n, [this] { itemsChanged(); });
}

void TouchList::setRowHeight(double height) {
  assign(rowHeight_, height, "rowHeight"_n, [this] { itemsChanged(); });
}

void TouchList::setSelectedItem(const Value& item) {
  assign(selectedItem_, item, "selectedItem"_n, [this] { markSelectedRow(); });
}

QString TouchList::textOf(const Value& item) const {
  const Object* object = item.object();
  const Value text = object && !labelField().isEmpty() ? object->get(Name::known(labelField())) : item;
  return text.isNone() ? QString() : text.toText();
}

void TouchList::itemsChanged() {
  rowsAreStale_ = true;
  invalidateProperties();
}

void TouchList::commitProperties() {
  VBox::commitProperties();
  if (std::exchange(rowsAreStale_, false)) makeRows();
}

void TouchList::makeRows() {
  removeAllChildren();
  const Ref<IFactory> renderer = toFactory(itemRenderer_);
  const int count = renderer && dataProvider_ ? dataProvider_->length() : 0;
  for (int i = 0; i < count; ++i) {
    const Ref<Object> made = renderer->newInstance();
    auto* row = dynamic_cast<TouchListRow*>(made.get());
    if (!row) continue;
    row->setPercentWidth(100);
    row->setHeight(rowHeight_);
    addChild(row);
    row->setData(dataProvider_->getItemAt(i));
    row->addEventListener("click"_n, Listener(this, &TouchList::rowTapped));
  }
  markSelectedRow();
}

void TouchList::markSelectedRow() {
  for (const Ref<Node>& child : children().content)
    if (auto* row = dynamic_cast<TouchListRow*>(child.get()))
      row->setSelected(same(row->data(), selectedItem_));
}

void TouchList::rowTapped(Event& event) {
  event.stopPropagation();
  auto* row = dynamic_cast<TouchListRow*>(event.currentTarget());
  if (!row) return;
  setSelectedItem(row->data());
  constexpr double moment = 150;
  after(moment, this, [this] { dispatch("itemChosen"_n); });
}

}  // namespace sarvik
