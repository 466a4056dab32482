#pragma once

#include "toolkit/controls/styled_node.h"
#include "toolkit/grid/data_grid_row.h"
#include "toolkit/input/cursors.h"

namespace sarvik {

class PointerEvent;

// The row of column headers. A click sorts; a header is dragged to another place, its edge to another width.
class DataGridHeader : public DataGridRow {
  KV_OBJECT(DataGridHeader)

 public:
  static constexpr double arrowRoom = 14;

  DataGridHeader();

  double fit(double width);  // places the cells, and returns the height of the highest
  void gridStyleChanged(Name name);
  void dropCells();

 protected:
  void commitProperties() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;
  Value rendererFor(const DataGrid& grid, const DataGridColumn& column) const override;
  bool cutsCells(const DataGrid&) const override { return true; }

  virtual void drawHeaderIndicator(Drawing& drawing, const QRectF& cell);     // under the pointer
  virtual void drawSelectionIndicator(Drawing& drawing, const QRectF& cell);  // pressed

 private:
  using Place = ColumnLayout::Place;

  DataGrid* grid() const;
  std::optional<Place> placeAt(double x) const;
  std::optional<Place> edgeAt(double x) const;  // the column that ends there and can be resized
  void drawMarks(Drawing& drawing, const Place& place, QSizeF size);
  void setMarked(int& mark, int index);

  void pointerMoved();
  void pointerLeft();
  void pressed(PointerEvent& event);
  void clicked();
  void resize(const Place& place);
  void drag(const Place& place);

  StyledNode ground_{Layer::Behind};
  Ref<Shape> marks_ = make<Shape>();
  HeldCursor cursor_;
  int pointedAt_ = -1, pressed_ = -1, dropTarget_ = -1;  // columns
  bool wasDragged_ = false;
};

// In the skinned style a header does not light up.
class KvSkinedDataGridHeader : public DataGridHeader {
  KV_OBJECT(KvSkinedDataGridHeader)

 protected:
  void drawHeaderIndicator(Drawing&, const QRectF&) override {}
  void drawSelectionIndicator(Drawing&, const QRectF&) override {}
};

}  // namespace sarvik
