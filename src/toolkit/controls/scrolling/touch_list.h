#pragma once

#include "core/factory.h"
#include "core/observable_list.h"
#include "toolkit/controls/containers/box.h"

namespace sarvik {

// A list made for fingers: high rows that are dragged with a swing. A tap chooses a row's item, also the one
// that is selected, and is passed on as "itemChosen" a moment later, so that the user sees what was hit.
class TouchList : public VBox {
  KV_OBJECT(TouchList)
  KV_MEMBER(QString, labelField, setLabelField, "")

 public:
  TouchList();

  ObservableList* dataProvider() const { return dataProvider_; }
  void setDataProvider(const Value& items);  // what toObservableList takes
  const Value& itemRenderer() const { return itemRenderer_; }
  void setItemRenderer(const Value& renderer);  // makes rows, which are TouchListRows
  double rowHeight() const { return rowHeight_; }
  void setRowHeight(double height);
  const Value& selectedItem() const { return selectedItem_; }
  void setSelectedItem(const Value& item);
  QString textOf(const Value& item) const;  // its label field, else its own text

 protected:
  void commitProperties() override;

 private:
  void itemsChanged();
  void makeRows();
  void markSelectedRow();
  void rowTapped(Event& event);

  Ref<ObservableList> dataProvider_;
  Value itemRenderer_;
  Value selectedItem_;
  double rowHeight_ = 48;
  bool rowsAreStale_ = false;
};

}  // namespace sarvik
