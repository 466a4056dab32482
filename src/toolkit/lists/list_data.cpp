/*
 * Registers the data that a list gives its renderers, finds an identifier for the item it belongs
 * to, and hands list data and item to a renderer.
 */
#include "toolkit/lists/list_data.h"

#include "core/class_info.h"
#include "toolkit/lists/list_base.h"

namespace sarvik {

KV_REGISTER(ListData, Object, "")
    .property("label", &ListData::label)
    .property("icon", &ListData::icon)
    .property("rowIndex", &ListData::rowIndex)
    .property("columnIndex", &ListData::columnIndex)
    .property("owner", &ListData::owner)
    .property("uid", &ListData::uid);

KV_INTERFACE(IListItemRenderer, "");

ListData::ListData() = default;
ListData::~ListData() = default;

QString ListData::uid() const {
  const Value item = owner ? owner->itemAt(rowIndex) : Value();
  if (!item.isObject()) return item.toText();
  const Value own = item.object()->get("uid"_n);
  // Without a uid of its own, an object is identified by its address in base 36.
  return own.isNone() ? QString::number(quintptr(item.object()), 36) : own.toText();
}

void giveItem(Object& renderer, const Value& item, ListData* listData) {
  // List data goes first because setting the item may trigger listeners that read it.
  if (auto* taker = dynamic_cast<IListItemRenderer*>(&renderer)) taker->setListData(listData);
  if (auto* taker = dynamic_cast<IDataRenderer*>(&renderer))
    taker->setData(item);
  else
    renderer.set("data"_n, item);
}

}  // namespace sarvik
