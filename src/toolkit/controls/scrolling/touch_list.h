#pragma once

#include "core/factory.h"
#include "core/observable_list.h"
#include "toolkit/container.h"
#include "toolkit/controls/scrolling/touch_list_row.h"

namespace sarvik {

class KeyboardEvent;

// A list made for fingers: high rows that are dragged with a swing. A tap chooses a row's item, also the one
// that is selected, and is passed on as "itemChosen" a moment later, so that the user sees what was hit.
// Arrow keys move the selection and Enter chooses it. Only the items in view have rows.
class TouchList : public Container {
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
  void selectIndex(int index);              // the nearest one that there is, and brings it into view
  QString textOf(const Value& item) const;  // its label field, else its own text

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
  QRectF scrollableArea() const override;

 private:
  void itemsChanged();
  int itemCount() const { return dataProvider_ ? dataProvider_->length() : 0; }
  void makeRows(int count);
  void placeRows();
  void keyPressed(KeyboardEvent& event);
  void markSelectedRow();
  void rowTapped(Event& event);

  Ref<ObservableList> dataProvider_;
  Value itemRenderer_;
  Value selectedItem_;
  double rowHeight_ = 48;
  struct Slot {
    Ref<TouchListRow> row;
    int index = -1;  // of the item that it shows
  };
  std::vector<Slot> slots_;  // item i stands in slot i modulo their number
  PendingCall choice_;
};

}  // namespace sarvik
