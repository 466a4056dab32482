#pragma once

#include "core/factory.h"
#include "core/function.h"
#include "toolkit/controls/scrolling/scroll_bars.h"
#include "toolkit/controls/styled_node.h"
#include "toolkit/lists/list_data.h"
#include "toolkit/lists/list_event.h"
#include "toolkit/lists/list_row.h"
#include "toolkit/lists/list_selection.h"
#include "toolkit/lists/row_heights.h"

namespace sarvik {

class DragEvent;
class DragSource;
class KeyboardEvent;
class PointerEvent;
class TextInput;

// What lists, tile lists, grids and trees are made of: items in rows that scroll and can be selected. Only
// the items in view have a row, and rows are used again. When the items are replaced, the scroll position and
// the selection stay.
//
// The mouse selects when it presses, a finger when it has tapped: one that scrolls selects nothing. "change"
// tells of the user's choice, "valueCommit" of any.
class ListBase : public Component {
  KV_OBJECT(ListBase)
  KV_MEMBER_THEN(QString, labelField, setLabelField, refreshRows, "label")
  KV_MEMBER_THEN(Ref<Function>, labelFunction, setLabelFunction, refreshRows)
  KV_MEMBER_THEN(QString, iconField, setIconField, refreshRows, "icon")
  KV_MEMBER_THEN(Ref<Function>, iconFunction, setIconFunction, refreshRows)
  KV_MEMBER_THEN(Value, itemRenderer, setItemRenderer, remakeRows)       // a class or factory
  KV_MEMBER_THEN(double, rowHeight, setRowHeight, refreshRows, unset)    // unset: by the font
  KV_MEMBER_THEN(int, rowCount, setRowCount, invalidateSize, -1)         // to measure; -1: all
  KV_MEMBER_THEN(int, lockedRowCount, setLockedRowCount, remakeRows, 0)  // the first rows do not scroll
  KV_MEMBER_THEN(bool, variableRowHeight, setVariableRowHeight, refreshRows, false)
  KV_MEMBER_THEN(bool, wordWrap, setWordWrap, refreshRows, false)
  KV_MEMBER(bool, selectable, setSelectable, true)
  KV_MEMBER(bool, allowMultipleSelection, setAllowMultipleSelection, false)
  KV_MEMBER(bool, allowDragSelection, setAllowDragSelection, false)
  KV_MEMBER(bool, editable, setEditable, false)
  KV_MEMBER_THEN(bool, showDataTips, setShowDataTips, refreshRows, false)
  KV_MEMBER_THEN(QString, dataTipField, setDataTipField, refreshRows, "label")
  KV_MEMBER_THEN(Ref<Function>, dataTipFunction, setDataTipFunction, refreshRows)
  KV_MEMBER(bool, dragEnabled, setDragEnabled, false)
  KV_MEMBER(bool, dragMoveEnabled, setDragMoveEnabled, false)
  KV_MEMBER(bool, dropEnabled, setDropEnabled, false)
  KV_MEMBER_THEN(QString, horizontalScrollPolicy, setHorizontalScrollPolicy, invalidateDisplay, "off")
  KV_MEMBER_THEN(QString, verticalScrollPolicy, setVerticalScrollPolicy, invalidateDisplay, "auto")

 public:
  ListBase();
  ~ListBase() override;

  // --- items ---
  Value dataProvider() const { return dataProvider_; }  // an ObservableList, or none
  virtual void setDataProvider(const Value& items);     // what toObservableList takes
  ObservableList& items() const { return *items_; }     // one for each row; see showItems()
  int itemCount() const { return items_->length(); }
  Value itemAt(int index) const;  // none outside
  virtual QString itemToLabel(const Value& item) const;
  virtual Value itemToIcon(const Value& item) const;
  virtual QString itemToDataTip(const Value& item) const;

  // --- selection ---
  int selectedIndex() const { return selection_.index(); }  // the one selected last; -1 without any
  void setSelectedIndex(int index);
  Value selectedItem() const { return selection_.item(); }
  void setSelectedItem(const Value& item);
  Ref<List> selectedIndices() const;
  void setSelectedIndices(const Ref<List>& indices);
  Ref<List> selectedItems() const;
  void setSelectedItems(const Ref<List>& items);
  bool isSelected(int index) const { return selection_.contains(index); }
  bool isHighlighted(int index) const { return index >= 0 && index == highlighted_; }
  uint32_t textColorOf(int index, const IStyleClient& styles) const;  // by the state of that row

  // --- rows ---
  const std::vector<Ref<ListRow>>& rows() const { return rows_; }  // those in view, by index
  ListRow* rowAt(int index) const;                                 // none while it is not in view
  Component* itemToItemRenderer(const Value& item) const;          // the first cell of its row
  int dropIndexAt(QPointF stagePoint) const;
  void refreshRows();  // the rows are given their items again
  void remakeRows();   // and are made anew
  virtual double usualRowHeight() const;
  virtual double measureWidthOfItems(int index = 0, int count = 0);  // 0: all, within reason
  virtual double measureHeightOfItems(int index = 0, int count = 0);

  // --- scrolling, in pixels ---
  double horizontalScrollPosition() const { return scroll_.x(); }
  double verticalScrollPosition() const { return scroll_.y(); }
  void setHorizontalScrollPosition(double position);
  void setVerticalScrollPosition(double position);
  double maxHorizontalScrollPosition() const { return maxScroll_.x(); }
  double maxVerticalScrollPosition() const { return maxScroll_.y(); }
  ScrollBar* horizontalScrollBar() const { return scrollBars_.horizontal(); }
  ScrollBar* verticalScrollBar() const { return scrollBars_.vertical(); }
  void scrollToIndex(int index);  // by the shortest way into view, at the next layout
  bool scrollBy(QPointF distance) override;
  Edges borderMetrics() const;
  Edges viewMetrics() const;  // border and scroll bars
  QRectF rowsRect() const;    // inside those and below the header; own coordinates

  // --- editing in place ---
  void beginEdit(int index, int column = 0);  // "itemEditBegin" can refuse
  void endEdit(bool accepted);                // "itemEditEnd" can keep the text from being written
  TextInput* itemEditor() const { return editor_; }

  void setEnabled(bool enabled) override;
  void drawFocus(bool shown) override;

 protected:
  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;

  // --- items ---
  virtual void dataProviderChanged();         // shows its items as they are
  void showItems(Ref<ObservableList> items);  // a tree shows a list of its own making
  virtual void itemsChanged(CollectionEvent& event);
  // Where a selected item is that the new items do not hold: at the item with its "uid" if it has one, else
  // at its old place. -1 drops it.
  virtual int successorOf(const Value& item, int oldIndex) const;
  // The same for all selected items of one refill.
  virtual ListSelection::Successor makeSuccessor() const {
    return std::bind_front(&ListBase::successorOf, this);
  }

  // --- the making of a row ---
  virtual Ref<ListRow> makeRow();
  virtual void fillRow(ListRow& row);  // gives it cells, and those the row's item
  virtual Ref<ListData> makeListData(const ListRow& row);
  // Places the cells; the row has its size. Rows do not move sideways: the cells do, by the scroll position.
  virtual void layOutRow(ListRow& row);
  virtual double measureRow(ListRow& row);  // for variable heights: the highest cell at its width

  // --- the drawing of a row; indicators come cleared ---
  virtual void drawRow(ListRow& row, bool animate);
  virtual void drawRowBackground(Drawing& drawing, const ListRow& row);
  virtual void drawSelectionIndicator(Drawing& drawing, const ListRow& row);
  virtual void drawHighlightIndicator(Drawing& drawing, const ListRow& row);
  virtual void drawCaretIndicator(Drawing& drawing, const ListRow& row);

  // --- where things are ---
  virtual double headerRoom() const { return 0; }  // kept free above the rows
  virtual double contentWidth() { return 0; }      // what is more than rowsRect() scrolls sideways
  virtual void prepareLayout() {}                  // rowsRect() is known; again when scroll bars come or go
  virtual QSizeF contentExtent();                  // of all that scrolls
  virtual QRectF itemRect(int index) const;        // within that
  virtual std::pair<int, int> itemsWithin(const QRectF& view) const;  // the first, and one past the last
  virtual QPointF rowOffset() const { return {0, scroll_.y()}; }      // what rows are moved by
  virtual int indexAfterKey(int keyCode, int index) const;            // -1: the key moves nothing

  // --- the user ---
  virtual void rowPressed(ListRow& row, PointerEvent& event);
  virtual void rowClicked(ListRow& row, PointerEvent& event);
  virtual void rowDoubleClicked(ListRow& row, PointerEvent& event);
  virtual void keyPressed(KeyboardEvent& event);
  virtual bool isItemSelectable(const Value&) const { return selectable_; }
  void selectByUser(int index, bool toggles = false, bool extends = false);
  void setHighlighted(int index);  // -1: none
  int caretIndex() const { return caret_; }
  bool tell(Name type, int index, int column = 0);  // a ListEvent; false when it was refused
  virtual void addDragData(DragSource& source);

  virtual bool editsOnClick() const { return true; }  // else on a double click
  virtual bool isCellEditable(int /*index*/, int /*column*/) const { return editable_; }
  virtual int cellsOfRow() const { return 1; }
  virtual Ref<TextInput> makeItemEditor(int column) const;
  virtual QString textToEdit(int index, int column) const;
  virtual void writeEdit(int index, int column, const QString& text);
  void writeField(int index, Name field, const QString& text);  // keeps a number a number

 private:
  void selectionChanged(bool animate = false);
  void settleSelection();
  void noteUpdate(const CollectionEvent& event);

  int lockedRows() const;
  double lockedHeight() const;
  QRectF scrollingRect() const;
  bool fitScrollBars(bool mayRemove);
  void reveal(int index);
  QPointF withinRange(QPointF position) const;
  void scrollTo(QPointF position);
  void announceScrolling(QPointF before);
  bool arrangeRows();  // whether a row turned out to have another height
  Ref<ListRow> takeRow(int index);
  void dropRow(Ref<ListRow> row);
  void discardRows();
  bool placeRow(ListRow& row);
  bool takeMeasuredHeight(ListRow& row, double top);
  void redrawRows(bool animate = false);

  void listenToUser();
  ListRow* rowOf(const Event& event) const;
  void pointerMoved(PointerEvent& event);
  void pointerReleased();
  void selectByPointer(const ListRow& row, const PointerEvent& event);
  int indexOfInitial(const QString& typed) const;
  void dragEntered(DragEvent& event);
  void dropped(DragEvent& event);
  void placeEditor();
  void editNext(bool backwards);

  Value dataProvider_ = nullptr;
  Ref<ObservableList> items_;
  ListSelection selection_;
  int announcedIndex_ = -1;
  size_t announcedCount_ = 0;
  Value announcedItem_ = nullptr;
  int pointedAt_ = -1, highlighted_ = -1, caret_ = -1, anchor_ = -1;
  bool showsCaret_ = false;

  StyledNode border_{Layer::Behind};
  ScrollBars scrollBars_{*this};
  Ref<ListArea> lockedArea_, scrollingArea_;
  std::vector<Ref<ListRow>> rows_, spareRows_;
  RowHeights heights_;
  QPointF scroll_, maxScroll_;
  int toReveal_ = -1;
  double laidOutAt_ = 0;  // the horizontal position that the cells stand for
  bool looksAreStale_ = true;
  bool rowsAreStale_ = false;

  std::optional<QPointF> pressPoint_;  // while the mouse is held on a row
  bool selectsOnClick_ = false;
  Ref<TextInput> editor_;
  int editedIndex_ = -1, editedColumn_ = 0;
};

// A member of an item as text; an item without it, or one that is no object, is its own text.
QString labelOf(const Value& item, const QString& field);

}  // namespace sarvik
