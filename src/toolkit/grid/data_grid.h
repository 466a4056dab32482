#pragma once

#include "toolkit/grid/data_grid_header.h"
#include "toolkit/lists/list_base.h"

namespace sarvik {

// "headerShift": the user has dragged a column, which stands at its new place already.
class HeaderShiftEvent : public Event {
  KV_OBJECT(HeaderShiftEvent)

 public:
  explicit HeaderShiftEvent(int oldIndex = 0, int newIndex = 0)
      : Event("headerShift"_n), oldIndex(oldIndex), newIndex(newIndex) {}
  Ref<Event> clone() const override { return make<HeaderShiftEvent>(oldIndex, newIndex); }

  int oldIndex;
  int newIndex;
};

// A list whose rows have a cell for each column, under a row of headers. Without columns it makes one for
// each field of its first row. A click on a header ("headerRelease" can refuse it) sorts the data provider
// itself, and those that take its place.
class DataGrid : public ListBase {
  KV_OBJECT(DataGrid)
  KV_MEMBER_THEN(bool, showHeaders, setShowHeaders, invalidateHeader, true)
  KV_MEMBER_THEN(double, headerHeight, setHeaderHeight, invalidateHeader, unset)  // unset: as its texts need
  KV_MEMBER_THEN(int, lockedColumnCount, setLockedColumnCount, remakeCells, 0)    // the first do not scroll

 public:
  // --- columns ---
  Ref<List> columns() const { return listOf(columns_); }  // a copy
  virtual void setColumns(const Ref<List>& columns);
  const GridColumns& columnList() const { return columns_; }
  bool hasGeneratedColumns() const { return columnsAreGenerated_; }
  void moveColumn(int from, int to);
  void invalidateColumns();
  void invalidateHeader();
  void columnRenderersChanged(DataGridColumn* column);

  void setEnabled(bool enabled) override;

  // For an owner that makes the rows of something else: documents do not store them.
  bool showsDerivedRows() const { return showsDerivedRows_; }
  void setShowsDerivedRows(bool derived) { showsDerivedRows_ = derived; }

  const ColumnLayout& columnLayout() const { return layout_; }
  std::vector<ColumnLayout::Place> columnsInView() const;
  bool endsLockedPart(const ColumnLayout::Place& place) const;  // others pass under its edge
  DataGridHeader* header() const { return header_; }            // none before it is on the display

  // --- sorting ---
  void sortBy(const DataGridColumn& column, bool descending);
  DataGridColumn* sortedColumn() const;
  bool sortsDescending() const { return sortsDescending_; }

  // --- what the user does with a header ---
  void releaseHeader(int index);
  void shiftColumn(int from, int to);
  void resizeColumn(DataGridColumn& column, double width);

 protected:
  void createChildren() override;
  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;
  virtual Ref<DataGridHeader> makeHeader() const { return make<DataGridHeader>(); }

  void dataProviderChanged() override;
  Ref<ListRow> makeRow() override { return make<DataGridRow>(); }
  void fillRow(ListRow& row) override { static_cast<DataGridRow&>(row).forgetContent(); }
  void layOutRow(ListRow& row) override { static_cast<DataGridRow&>(row).placeCells(*this); }
  void drawRowBackground(Drawing& drawing, const ListRow& row) override;
  double headerRoom() const override;
  double contentWidth() override { return layout_.width(); }
  void prepareLayout() override;

  void rowClicked(ListRow& row, PointerEvent& event) override;
  bool isCellEditable(int index, int column) const override;
  int cellsOfRow() const override { return int(columns_.size()); }
  Ref<TextInput> makeItemEditor(int column) const override;
  QString textToEdit(int index, int column) const override;
  void writeEdit(int index, int column, const QString& text) override;

 private:
  DataGridColumn* columnAt(int index) const;
  void takeColumns(GridColumns columns);
  void generateColumns();
  void remakeCells();
  void applySort(ObservableList& rows) const;

  GridColumns columns_;
  ColumnLayout layout_;
  Ref<DataGridHeader> header_;
  double headerTextHeight_ = 0;
  double headerScrollPosition_ = 0;
  std::optional<Name> sortField_;
  bool sortsDescending_ = false;
  bool columnsAreGenerated_ = false;
  bool showsDerivedRows_ = false;
  bool headerIsStale_ = true;
};

}  // namespace sarvik
