/*
 * Turns pointer, key and drag events into selection, highlight, item events, moved items and edits
 * in place. The listeners set up once by listenToUser() find the row an event belongs to and hand
 * it to a step that subclasses can override. Choices of the user end in selectByUser(), which
 * works with the anchor, where ranges begin, and the caret, where keys go on. Editing runs from
 * beginEdit() to endEdit(), with one editor at a time; while it is open, the list ignores keys.
 * Many steps hold a reference to the list, since listeners may let go of it.
 */
#include <QLineF>

#include "toolkit/controls/text/text_input.h"
#include "toolkit/input/data_drag.h"
#include "toolkit/input/key_steps.h"
#include "toolkit/input/pointer.h"
#include "toolkit/lists/list_base.h"
#include "toolkit/stage.h"

// What the user does with a list: pointing, keys, dragging and editing.
namespace sarvik {

void ListBase::listenToUser() {
  auto onRow = [this](Name type, void (ListBase::*step)(ListRow&, PointerEvent&)) {
    addEventListener(type, Listener(this, [this, step](Event& event) {
                       auto* pointer = dynamic_cast<PointerEvent*>(&event);
                       // Held for the whole step, because listeners called in it can make the list
                       // give up its rows.
                       const Ref<ListRow> row = rowOf(event);
                       if (pointer && row) (this->*step)(*row, *pointer);
                     }));
  };
  onRow("mouseDown"_n, &ListBase::rowPressed);
  onRow("click"_n, &ListBase::rowClicked);
  onRow("doubleClick"_n, &ListBase::rowDoubleClicked);
  addEventListener("mouseOver"_n, {this, &ListBase::pointerMoved});
  addEventListener("mouseMove"_n, {this, &ListBase::pointerMoved});
  addEventListener("rollOut"_n, Listener(this, [this](Event&) { setHighlighted(-1); }));
  addEventListener("keyDown"_n, Listener(this, [this](Event& event) {
                     auto* key = dynamic_cast<KeyboardEvent*>(&event);
                     if (key && !editor_ && !key->isDefaultPrevented()) keyPressed(*key);
                   }));
  addEventListener("dragEnter"_n, {this, &ListBase::dragEntered});
  addEventListener("dragDrop"_n, {this, &ListBase::dropped});
}

ListRow* ListBase::rowOf(const Event& event) const {
  const auto* target = dynamic_cast<const Node*>(event.target());
  for (const Ref<ListRow>& row : rows_)
    if (target && row->contains(target) && row->index() < itemCount()) return row;
  return nullptr;
}

bool ListBase::tell(Name type, int index, int column) {
  // Nobody listens, so nobody refuses.
  if (!hasEventListener(type)) return true;
  auto event = make<ListEvent>(type);
  event->rowIndex = index;
  event->columnIndex = column;
  event->item = itemAt(index);
  if (const ListRow* row = rowAt(index)) event->itemRenderer = row->cell(column);
  return dispatchEvent(*event);
}

// --- selecting ---

void ListBase::selectByUser(int index, bool toggles, bool extends) {
  if (index < 0 || index >= itemCount() || !isItemSelectable(itemAt(index))) return;
  const Ref<ListBase> kept = this;
  const std::vector<ListSelection::Entry> before = selection_.entries();
  std::vector<ListSelection::Entry> entries;
  if (extends && allowMultipleSelection_ && anchor_ >= 0 && anchor_ < itemCount()) {
    // Runs from the anchor to the index, both included, and adds the index last, so that it
    // becomes selectedIndex(). From anchor 5 to index 3 it adds 5, 4, 3. The anchor stays for the
    // next range.
    const int step = index < anchor_ ? -1 : 1;
    for (int between = anchor_; between != index + step; between += step) entries.push_back({between, {}});
  } else {
    if (toggles && allowMultipleSelection_) entries = before;
    // Taken out first, then added at the end unless it is being toggled off: with 2 and 5
    // selected, toggling 5 leaves 2, and toggling 7 gives 2, 5, 7. Without toggling, the index is
    // all that remains.
    std::erase_if(entries, [index](const auto& entry) { return entry.index == index; });
    if (!toggles || !isSelected(index)) entries.push_back({index, {}});
    anchor_ = index;
  }
  caret_ = index;
  const auto indexOf = &ListSelection::Entry::index;
  // The same indices in the same order are no new choice: no event is sent, but the caret may have
  // moved and needs drawing.
  if (std::ranges::equal(before, entries, {}, indexOf, indexOf)) return redrawRows();
  selection_.select(std::move(entries));
  selectionChanged(true);
  tell("change"_n, selectedIndex());
}

void ListBase::setHighlighted(int index) {
  const Ref<ListBase> kept = this;
  // pointedAt_ follows the pointer over any row and decides on the events. highlighted_ is set
  // only where a highlight may show, so an item that cannot be selected still gets "itemRollOver".
  // Moves within one row end at the next line.
  const int old = std::exchange(pointedAt_, index);
  if (old == index) return;
  highlighted_ = flag("useRollOver"_n) && isItemSelectable(itemAt(index)) ? index : -1;
  for (const int changed : {old, index})
    if (ListRow* row = rowAt(changed)) drawRow(*row, false);
  if (old >= 0) tell("itemRollOut"_n, old);
  if (index >= 0) tell("itemRollOver"_n, index);
}

// --- the pointer ---

void ListBase::selectByPointer(const ListRow& row, const PointerEvent& event) {
  showsCaret_ = false;
  selectByUser(row.index(), event.modifiers.control, event.modifiers.shift);
}

void ListBase::rowPressed(ListRow& row, PointerEvent& event) {
  // What is selected may be about to be dragged, all of it.
  const bool isFinger = Stage::instance().isPointerAFinger();
  // In these cases rowClicked() selects later. Selecting now would reduce several selected rows to
  // the pressed one before they could be dragged.
  selectsOnClick_ = isFinger || (dragEnabled_ && isSelected(row.index()));
  if (!selectsOnClick_) selectByPointer(row, event);
  if (isFinger) return;
  pressPoint_ = event.stagePoint;
  // Heard from the stage, as the button may be released outside the list.
  Stage::instance().addEventListener("mouseUp"_n, {this, &ListBase::pointerReleased}, true);
}

void ListBase::pointerReleased() {
  Stage::instance().removeEventListener("mouseUp"_n, {this, &ListBase::pointerReleased}, true);
  pressPoint_.reset();
}

void ListBase::pointerMoved(PointerEvent& event) {
  const Ref<ListRow> row = isEnabledWithParents(this) ? rowOf(event) : nullptr;
  setHighlighted(row ? row->index() : -1);
  if (!pressPoint_ || !row) return;
  if (!dragEnabled_) {
    // Extends from the anchor to the row under the pointer. The comparison with the caret keeps
    // moves within one row from selecting again.
    if (allowDragSelection_ && row->index() != caret_) selectByUser(row->index(), false, true);
    return;
  }
  constexpr double dragDistance = 4;
  // A shaky click is no drag: 3 across and 2 down is about 3.6 and too short, 3 and 3 is about 4.2
  // and starts one.
  if (QLineF(*pressPoint_, event.stagePoint).length() < dragDistance || selectedIndex() < 0) return;
  // Forgets the press first, so that further moves do not begin a second drag.
  pointerReleased();
  auto source = make<DragSource>();
  addDragData(*source);
  DataDrag::doDrag(*this, source, event);
}

void ListBase::rowClicked(ListRow& row, PointerEvent& event) {
  // Read before any listener runs, since those can have the row filled with another item.
  const int index = row.index(), column = row.columnAt(event.stagePoint);
  if (std::exchange(selectsOnClick_, false)) selectByPointer(row, event);
  tell("itemClick"_n, index, column);
  if (editsOnClick()) beginEdit(index, column);
}

void ListBase::rowDoubleClicked(ListRow& row, PointerEvent& event) {
  const int index = row.index(), column = row.columnAt(event.stagePoint);
  tell("itemDoubleClick"_n, index, column);
  if (!editsOnClick()) beginEdit(index, column);
}

// --- keys ---

void ListBase::drawFocus(bool shown) {
  Component::drawFocus(shown && !Stage::instance().isFocusedByPointer());
}

int ListBase::indexAfterKey(int keyCode, int index) const {
  // A page is smaller than the view, so that some rows stay visible for orientation: 12 rows with
  // one locked give 9. It is at least 1, else the page keys would stand still in a low list.
  const int page = std::max(1, int(rows_.size()) - lockedRows() - 2);
  return KeySteps{itemCount(), page}.indexAfter(keyCode, index);
}

int ListBase::indexOfInitial(const QString& typed) const {
  if (typed.size() != 1 || !typed.front().isLetterOrNumber()) return -1;
  for (int step = 1; step <= itemCount(); ++step) {
    // Begins behind the caret and comes to the caret's own item last: with 5 items and the caret
    // at 3 the order is 4, 0, 1, 2, 3. Typing a letter again thus goes on to the next match.
    // Without a caret, at -1, it begins at 0.
    const int index = (caret_ + step) % itemCount();
    if (itemToLabel(itemAt(index)).startsWith(typed, Qt::CaseInsensitive)) return index;
  }
  return -1;
}

void ListBase::keyPressed(KeyboardEvent& event) {
  if (itemCount() == 0) return;
  const Modifiers& keys = event.input.modifiers;
  if (event.keyCode() == KeyCode::Space && caret_ >= 0) {
    event.preventDefault();
    return selectByUser(caret_, keys.control, keys.shift);
  }
  int index = indexAfterKey(event.keyCode(), caret_);
  const bool isMove = index >= 0;
  if (!isMove && !keys.control && !keys.alt) index = indexOfInitial(event.input.text);
  if (index < 0) return;
  // Only keys that the list uses get here or to the space key above; others keep their default.
  event.preventDefault();
  scrollToIndex(index);
  caret_ = index;
  // The caret moves alone with control held, and space then toggles the item it is at. It also
  // moves alone to an item that cannot be selected, so that keys can get past it.
  showsCaret_ = (keys.control && allowMultipleSelection_) || !isItemSelectable(itemAt(index));
  if (showsCaret_) return redrawRows();
  // Shift extends for the moving keys only; with a letter it just makes a capital.
  selectByUser(index, false, isMove && keys.shift);
}

// --- dragging ---

void ListBase::addDragData(DragSource& source) {
  source.addData(selectedItems(), "items"_n);
}

void ListBase::dragEntered(DragEvent& event) {
  if (dropEnabled_ && event.dragSource() && event.dragSource()->hasFormat("items"_n))
    DataDrag::acceptDragDrop(this);
}

void ListBase::dropped(DragEvent& event) {
  const Ref<List> carried =
      event.dragSource() ? event.dragSource()->dataForFormat("items"_n).as<List>() : nullptr;
  if (!dropEnabled_ || !carried || event.isDefaultPrevented()) return;
  auto* origin = dynamic_cast<ListBase*>(event.dragInitiator());
  int index = dropIndexAt(event.stagePoint);
  for (const Value& item : *carried) {
    // Stays -1 when the source is no list or does not allow moving; the item is then added and
    // nothing is removed.
    const int old = origin && origin->dragMoveEnabled() ? origin->items().getItemIndex(item) : -1;
    if (old >= 0) origin->items().removeItemAt(old);
    // Removing an item before the drop point moves that point up by one. In A B C D, dropping A at
    // 3 removes it from 0, makes the index 2 and gives B C A D. The index then grows by one for
    // each item, which keeps their order.
    if (old >= 0 && old < index && origin->items_ == items_) --index;
    items_->addItemAt(item, std::min(index++, itemCount()));
  }
}

// --- editing ---

void ListBase::beginEdit(int index, int column) {
  const Ref<ListBase> kept = this;
  endEdit(true);
  // "itemEditBegin" comes last, so it is sent only for a cell that is editable and in view.
  if (!isCellEditable(index, column) || !rowAt(index) || !tell("itemEditBegin"_n, index, column)) return;
  const Ref<TextInput> editor = makeItemEditor(column);
  editor->setText(textToEdit(index, column));
  editor->addEventListener("focusOut"_n, Listener(this, [this](Event&) { endEdit(true); }));
  // These keys end the edit, and not the dialog around the list.
  const Listener keyPressed(this, [this](Event& event) {
    auto* key = dynamic_cast<KeyboardEvent*>(&event);
    const int code = key ? key->keyCode() : 0;
    if (code != KeyCode::Enter && code != KeyCode::Escape && code != KeyCode::Tab) return;
    key->preventDefault();
    key->stopPropagation();
    if (code == KeyCode::Tab) return editNext(key->input.modifiers.shift);
    endEdit(code == KeyCode::Enter);
  });
  editor->addEventListener("keyDown"_n, keyPressed);
  editor_ = addChrome(editor);
  // Set before placeEditor(), which finds the cell by them.
  editedIndex_ = index;
  editedColumn_ = column;
  placeEditor();
  editor->setFocus();
  editor->selectAll();
}

Ref<TextInput> ListBase::makeItemEditor(int) const {
  return make<TextInput>();
}

void ListBase::placeEditor() {
  if (!editor_) return;
  const ListRow* row = rowAt(editedIndex_);
  const Component* cell = row ? row->cell(editedColumn_) : nullptr;
  // The cell has gone out of view or no longer exists, so there is no place for the editor. What
  // was typed is accepted, not lost.
  if (!cell) return endEdit(true);
  // Left edge and width come from the cell, top and height from the row, so the editor fills the
  // row even when the cell is lower. What lies outside the rows is cut off below.
  const QRectF area(globalToLocal(cell->localToGlobal({})).x(), globalToLocal(row->localToGlobal({})).y(),
                    cell->width(), row->height());
  const QRectF shown = area & rowsRect();
  editor_->setActualSize(shown.width(), shown.height());
  editor_->move(shown.x(), shown.y());
}

void ListBase::endEdit(bool accepted) {
  // Cleared before anything else: taking the focus away calls the "focusOut" listener of
  // beginEdit(), which comes back here, finds no editor and returns. The edit is thus written
  // once.
  const Ref<TextInput> editor = std::exchange(editor_, nullptr);
  if (!editor) return;
  const Ref<ListBase> kept = this;
  // Given as if by the pointer, so that drawFocus() shows no focus on the list after an edit.
  if (Stage::instance().focus() == editor) Stage::instance().focusByPointer(this);
  removeChrome(editor);
  if (!accepted || editedIndex_ >= itemCount()) return;
  auto event = make<ListEvent>("itemEditEnd"_n);
  event->rowIndex = editedIndex_;
  event->columnIndex = editedColumn_;
  event->item = itemAt(editedIndex_);
  event->text = editor->text();
  // Listeners may change the row, the column and the text in the event, so these are read back
  // from it. The row is compared again because they may also have shortened the list.
  if (dispatchEvent(*event) && event->rowIndex < itemCount())
    writeEdit(event->rowIndex, event->columnIndex, event->text);
}

// After the last cell the list keeps the keys.
void ListBase::editNext(bool backwards) {
  const Ref<ListBase> kept = this;
  const int columns = cellsOfRow(), way = backwards ? -1 : 1;
  // Cells are counted row by row: with 3 columns, row 2 and column 2 are cell 8, and the next one,
  // 9, is row 3 and column 0.
  int cell = editedIndex_ * columns + editedColumn_ + way;
  endEdit(true);
  // Counted after endEdit(), whose listeners can add or remove items.
  const int cells = itemCount() * columns;
  while (cell >= 0 && cell < cells && !isCellEditable(cell / columns, cell % columns)) cell += way;
  if (cell < 0 || cell >= cells) return;
  const int index = cell / columns;
  if (index != selectedIndex()) selectByUser(index);
  scrollToIndex(index);
  // scrollToIndex() takes effect at the next layout, and beginEdit() refuses a row that is not in
  // view. So the layout is done now.
  validateNow();
  beginEdit(index, cell % columns);
}

QString ListBase::textToEdit(int index, int) const {
  // The plain field and not itemToLabel(): text made by a label function must not be written back
  // into the item.
  return labelOf(itemAt(index), labelField_);
}

void ListBase::writeEdit(int index, int, const QString& text) {
  writeField(index, labelField_, text);
}

void ListBase::writeField(int index, Name field, const QString& text) {
  const Value item = itemAt(index);
  const Value old = item.isObject() ? item.object()->get(field) : item;
  const double number = Value(text).toNumber();
  // With 12 in the field, "15" is stored as the number 15, while "abc" and an empty text are
  // stored as text.
  const Value value = old.isNumber() && !text.isEmpty() && !std::isnan(number) ? Value(number) : Value(text);
  if (same(old, value)) return;
  if (!item.isObject()) {
    items_->setItemAt(value, index);
    return;
  }
  item.object()->set(field, value);
  // Tells the collection what has changed, so that its listeners, this list among them, show the
  // new value.
  items_->itemUpdated(item, field, old, value);
}

}  // namespace sarvik
