#pragma once

#include "core/factory.h"

namespace sarvik {

class ListBase;

// What a list tells a renderer besides the item.
class ListData : public Object {
  KV_OBJECT(ListData)

 public:
  ListData();
  ~ListData() override;

  QString label;
  Value icon;
  int rowIndex = -1;  // of the item in the list
  int columnIndex = 0;
  WeakRef<ListBase> owner;

  QString uid() const;  // the same for as long as the list holds the item
};

// A renderer that takes list data; it gets them just before its item.
class IListItemRenderer : public IDataRenderer {
 public:
  static const ClassInfo& staticClass();
  virtual ListData* listData() const = 0;
  virtual void setListData(ListData* listData) = 0;
};

// Any component with a member "data" can show an item.
void giveItem(Object& renderer, const Value& item, ListData* listData);

}  // namespace sarvik
