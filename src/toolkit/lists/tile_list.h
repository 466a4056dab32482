#pragma once

#include "toolkit/lists/list_base.h"

namespace sarvik {

// Items as tiles of one size. "horizontal" fills row after row and scrolls down; "vertical" fills column
// after column and scrolls sideways.
class TileList : public ListBase {
  KV_OBJECT(TileList)
  KV_MEMBER_THEN(QString, direction, setDirection, refreshRows, "horizontal")
  KV_MEMBER_THEN(double, columnWidth, setColumnWidth, refreshRows, unset)
  KV_MEMBER_THEN(int, columnCount, setColumnCount, refreshRows, -1)  // -1: as many as fit

 public:
  TileList();
  double usualRowHeight() const override;

 protected:
  void measure() override;
  void prepareLayout() override;
  void fillRow(ListRow& row) override;
  void layOutRow(ListRow& row) override;
  double measureRow(ListRow&) override { return usualRowHeight(); }
  QSizeF contentExtent() override;
  QRectF itemRect(int index) const override;
  std::pair<int, int> itemsWithin(const QRectF& view) const override;
  QPointF rowOffset() const override { return {horizontalScrollPosition(), verticalScrollPosition()}; }
  int indexAfterKey(int keyCode, int index) const override;

 private:
  bool fillsColumns() const { return direction_ == QLatin1String("vertical"); }
  double usualColumnWidth() const;

  Value tileRenderer_;
  QSizeF tile_{1, 1};
  int perLine_ = 1;
};

}  // namespace sarvik
