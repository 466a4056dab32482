/*
 * Makes, places, draws and scrolls the rows of a list, with row objects only for the locked rows
 * and those in view. updateDisplay() settles scroll bars, scroll range and a pending reveal, then
 * arrangeRows() reuses rows through takeRow() and dropRow(), and placeRow() fills, lays out,
 * measures and draws them. The flags isFilled_ and isLaidOut_ on a row decide how much of that is
 * repeated. heights_ turns indexes into offsets, while scroll_ counts from below the locked rows.
 * Scrolling from outside changes scroll_ at once and leaves the rows to the next layout.
 */
#include "toolkit/controls/border.h"
#include "toolkit/effects/tween.h"
#include "toolkit/lengths.h"
#include "toolkit/lists/list_base.h"
#include "toolkit/lists/list_item_renderer.h"
#include "toolkit/text/text_metrics.h"

// The rows of a list: their making, placing, drawing and scrolling.
namespace sarvik {

namespace {

constexpr double lowestRow = 2, highestRow = 10000;
// Limits the locked and the scrolling rows separately, so rows_ holds at most 4000.
constexpr int mostRowsInView = 2000;

}  // namespace

// --- sizes ---

Edges ListBase::borderMetrics() const {
  const auto* border = dynamic_cast<const Border*>(border_.node());
  return border ? border->metrics() : Edges();
}

Edges ListBase::viewMetrics() const {
  return borderMetrics() + scrollBars_.metrics();
}

QRectF ListBase::rowsRect() const {
  const Edges edges = viewMetrics() + Edges{.top = headerRoom()};
  const QSizeF size = ownSize();
  return {edges.left, edges.top, std::max(0.0, size.width() - edges.left - edges.right),
          std::max(0.0, size.height() - edges.top - edges.bottom)};
}

double ListBase::usualRowHeight() const {
  // A set height wins but is still clamped: 1 becomes 2. Zero or less means one line of text plus
  // margins and paddings.
  if (rowHeight_ > 0) return std::clamp(rowHeight_, lowestRow, highestRow);
  const double text = std::ceil(measureLine({}, TextFormat::of(*this)).height) + 2 * TextField::margin;
  return std::clamp(lengthOrZero(text + number("paddingTop"_n) + number("paddingBottom"_n)), lowestRow,
                    highestRow);
}

// Borrows a single row and fills it with one item after another, so measuring many items costs one
// renderer. A count of zero or less stands for at most 200 items: index 5 of 1000 items then gives
// an end of 205.
double ListBase::measureWidthOfItems(int index, int count) {
  constexpr int mostItems = 200;
  constexpr double widthWithoutItems = 200;
  index = std::clamp(index, 0, itemCount());
  const int end = index + std::min(count > 0 ? count : mostItems, itemCount() - index);
  if (index == end || !stage()) return widthWithoutItems;
  const Ref<ListRow> row = takeRow(index);
  double width = 0;
  for (; index < end; ++index) {
    row->index_ = index;
    row->item_ = itemAt(index);
    fillRow(*row);
    if (Component* cell = row->cell(0)) {
      // A reused cell may still have the width that layOutRow() set, which would hide its natural
      // one.
      cell->setWidth(unset);
      cell->validateNow();
      width = std::max(width, cell->preferredWidth());
    }
  }
  dropRow(row);
  return width + number("paddingLeft"_n) + number("paddingRight"_n);
}

double ListBase::measureHeightOfItems(int index, int count) {
  heights_.setUsual(usualRowHeight());
  index = std::clamp(index, 0, itemCount());
  // The count is capped so that index plus count cannot overflow an int. It is not held to
  // itemCount(), so a list may ask for more rows than it has items.
  const int end = count > 0 ? index + std::min(count, std::numeric_limits<int>::max() - index) : itemCount();
  return heights_.topOf(end) - heights_.topOf(index);
}

void ListBase::measure() {
  Component::measure();
  constexpr double width = 200;
  const Edges edges = borderMetrics();
  // A negative rowCount_ means room for every item.
  const int count = rowCount_ < 0 ? itemCount() : rowCount_;
  const double height = headerRoom() + (count > 0 ? measureHeightOfItems(0, count) : 0);
  setMeasured(width + edges.left + edges.right, height > 0 ? height + edges.top + edges.bottom : 0);
}

// --- where things are ---

int ListBase::lockedRows() const {
  return std::clamp(lockedRowCount_, 0, std::min(itemCount(), mostRowsInView));
}

double ListBase::lockedHeight() const {
  return heights_.topOf(lockedRows());
}

QRectF ListBase::scrollingRect() const {
  const QRectF rows = rowsRect();
  // Locked rows taller than the list leave a scrolling area of height zero, not a negative one.
  return rows.adjusted(0, std::min(lockedHeight(), rows.height()), 0, 0);
}

QSizeF ListBase::contentExtent() {
  return {contentWidth(), heights_.topOf(itemCount()) - lockedHeight()};
}

// Locked rows count from the top of their own area, the others from the end of the locked ones,
// before scrolling. With rows of 20 and two locked, row 5 has its top at 100 - 40 = 60.
QRectF ListBase::itemRect(int index) const {
  const double top = heights_.topOf(index) - (index < lockedRows() ? 0 : lockedHeight());
  return {0, top, rowsRect().width(), heights_.heightOf(index)};
}

// The second number is one past the last row touched and may exceed the item count; arrangeRows()
// clamps it. With rows of 20, one locked and a view from 30 to 90, offsets 50 and 110 give rows 2
// to 5, so the pair is {2, 6}.
std::pair<int, int> ListBase::itemsWithin(const QRectF& view) const {
  return {heights_.indexAt(view.top() + lockedHeight()),
          heights_.indexAt(view.bottom() + lockedHeight()) + 1};
}

ListRow* ListBase::rowAt(int index) const {
  const auto found = std::ranges::find(rows_, index, [](const Ref<ListRow>& row) { return row->index(); });
  return found == rows_.end() ? nullptr : found->get();
}

Component* ListBase::itemToItemRenderer(const Value& item) const {
  for (const Ref<ListRow>& row : rows_)
    if (same(row->item(), item)) return row->cell(0);
  return nullptr;
}

// Relies on rows_ being in index order. The first row whose middle lies below the point is the one
// to insert before; past all middles it is after the last row. The item count caps the answer, as
// rows may be older than a change of the items.
int ListBase::dropIndexAt(QPointF stagePoint) const {
  for (const Ref<ListRow>& row : rows_)
    if (row->globalToLocal(stagePoint).y() < row->height() / 2) return std::min(row->index(), itemCount());
  return rows_.empty() ? 0 : std::min(rows_.back()->index() + 1, itemCount());
}

// --- layout ---

void ListBase::refreshRows() {
  // The row objects and heights stay; placeRow() reads the items again.
  for (const Ref<ListRow>& row : rows_) row->isFilled_ = false;
  invalidateLayout();
}

void ListBase::remakeRows() {
  // Unlike refreshRows(), this has the next layout throw away the row objects and the heights
  // measured for them.
  rowsAreStale_ = true;
  invalidateLayout();
}

void ListBase::discardRows() {
  // dropRow() moves locked rows to scrollingArea_ as well, so the next loop can take every spare
  // row from that one parent.
  for (const Ref<ListRow>& row : std::exchange(rows_, {})) dropRow(row);
  for (const Ref<ListRow>& row : std::exchange(spareRows_, {})) scrollingArea_->take(row);
  heights_.forget();
}

void ListBase::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  border_.place(QRectF(QPointF(), size));
  if (std::exchange(rowsAreStale_, false)) discardRows();
  heights_.setUsual(usualRowHeight());
  if (!variableRowHeight_) heights_.forget();
  if (std::exchange(looksAreStale_, false))
    for (const Ref<ListRow>& row : rows_) row->isLaidOut_ = false;

  // Scroll bars take room from the rows, and rows that are measured may call for scroll bars.
  constexpr int rounds = 6;
  // The rounds below move scroll_ directly, so listeners hear of it once, at the end, by
  // comparison with this.
  const QPointF before = scroll_;
  for (int round = 0; round < rounds; ++round) {
    prepareLayout();
    // Changed bars change the room for rows, so the round starts over before any row is placed.
    // Only the first round may remove bars, which keeps them from coming and going between rounds.
    if (fitScrollBars(round == 0)) continue;
    reveal(toReveal_);
    if (!arrangeRows()) break;
    invalidateSize();
  }
  // Cleared only after the rounds, since each one reveals the item again with the heights known by
  // then.
  toReveal_ = -1;
  QRectF inside = rowsRect().adjusted(0, -headerRoom(), 0, 0);
  // A header may not fit.
  inside.setHeight(std::max(0.0, size.height() - viewMetrics().bottom - inside.top()));
  scrollBars_.place(inside);
  scrollBars_.update(scroll_, maxScroll_, scrollingRect().size());
  placeEditor();
  announceScrolling(before);
}

// Returns true as soon as the bars have changed, with the scroll range untouched. Otherwise it
// sets the range to what exceeds the view, 200 for a content of 500 in a view of 300, and pulls
// scroll_ back into it.
bool ListBase::fitScrollBars(bool mayRemove) {
  const QSizeF extent = contentExtent(), view = scrollingRect().size();
  if (scrollBars_.fit(extent, view, {horizontalScrollPolicy_, verticalScrollPolicy_}, mayRemove)) return true;
  auto excess = [](const QString& policy, double length) {
    return policy == QLatin1String("off") ? 0 : std::max(0.0, lengthOrZero(length));
  };
  const QPointF old = std::exchange(maxScroll_, {excess(horizontalScrollPolicy_, (extent - view).width()),
                                                 excess(verticalScrollPolicy_, (extent - view).height())});
  scroll_ = withinRange(scroll_);
  if (old.x() != maxScroll_.x()) {
    for (const Ref<ListRow>& row : rows_) row->isLaidOut_ = false;  // their cells reach that far
    dispatch("maxHorizontalScrollPositionChanged"_n);
  }
  if (old.y() != maxScroll_.y()) dispatch("maxVerticalScrollPositionChanged"_n);
  return false;
}

bool ListBase::arrangeRows() {
  const QRectF rows = rowsRect(), scrolling = scrollingRect();
  lockedArea_->place({rows.topLeft(), scrolling.topRight()});
  scrollingArea_->place(scrolling);
  const int locked = lockedRows();
  auto [first, end] = itemsWithin({scroll_, scrolling.size()});
  // Starting no earlier than the locked rows keeps a row from being shown in both areas.
  first = std::clamp(first, locked, itemCount());
  end = std::clamp(end, first, std::min(itemCount(), first + mostRowsInView));

  // Rows that leave are dropped before new ones are taken, so they serve again in the same pass.
  // Going from rows 0 to 9 to rows 3 to 12 keeps seven and reuses three.
  std::map<int, Ref<ListRow>> staying;
  for (const Ref<ListRow>& row : std::exchange(rows_, {})) {
    const int index = row->index();
    if (index < locked || (index >= first && index < end))
      staying[index] = row;
    else
      dropRow(row);
  }
  for (const auto& [from, to] : {std::pair(0, locked), std::pair(first, end)})
    for (int index = from; index < to; ++index)
      rows_.push_back(staying.contains(index) ? staying[index] : takeRow(index));

  // Sideways scrolling moves the cells inside their rows, so the rows must be laid out again.
  const bool hasMovedSideways = std::exchange(laidOutAt_, scroll_.x()) != scroll_.x();
  bool hasOtherHeights = false;
  // A copy that holds references, because filling a row runs renderer code that might change
  // rows_.
  for (const Ref<ListRow>& row : std::vector(rows_)) {
    if (hasMovedSideways) row->isLaidOut_ = false;
    hasOtherHeights |= placeRow(*row);
  }
  return hasOtherHeights;
}

// Spare rows stay on the display, hidden: coming back costs them no styles.
Ref<ListRow> ListBase::takeRow(int index) {
  Ref<ListRow> row = spareRows_.empty() ? makeRow() : spareRows_.back();
  if (!spareRows_.empty()) spareRows_.pop_back();
  ListArea* area = index < lockedRows() ? lockedArea_ : scrollingArea_;
  if (row->parent() != area) area->add(row);
  row->index_ = index;
  // A spare row still shows its former item and must be filled anew.
  row->isFilled_ = false;
  row->showSilently(true);
  return row;
}

void ListBase::dropRow(Ref<ListRow> row) {
  if (row->parent() != scrollingArea_) scrollingArea_->add(row);
  row->index_ = -1;
  row->showSilently(false);
  spareRows_.push_back(std::move(row));
}

// Does only what is stale: filling leads to layout, layout to drawing, and a row that merely
// scrolled is just moved. The flags are set before the work, so a request made during it is not
// lost.
bool ListBase::placeRow(ListRow& row) {
  const int index = row.index();
  if (!std::exchange(row.isFilled_, true)) {
    row.item_ = itemAt(index);
    row.isLaidOut_ = false;
    fillRow(row);
  }
  QRectF rect = itemRect(index);
  bool hasOtherHeight = false;
  if (!std::exchange(row.isLaidOut_, true) || rect.size() != row.ownSize()) {
    row.setActualSize(rect.width(), rect.height());
    layOutRow(row);
    // Measured after layout, as wrapped text depends on the width. A new height reaches the row in
    // the next round, where itemRect() differs from its size.
    hasOtherHeight = variableRowHeight_ && takeMeasuredHeight(row, rect.top());
    drawRow(row, false);
  }
  if (index >= lockedRows()) rect.translate(-rowOffset());
  row.move(std::round(rect.x()), std::round(rect.y()));
  return hasOtherHeight;
}

bool ListBase::takeMeasuredHeight(ListRow& row, double top) {
  const double height = std::clamp(std::ceil(lengthOrZero(measureRow(row))), lowestRow, highestRow);
  const double growth = height - heights_.heightOf(row.index());
  if (growth == 0) return false;
  heights_.set(row.index(), height);
  // If a row that starts above the view grows from 20 to 32, scroll_ goes down by 12 too. The next
  // round clamps it.
  if (row.index() >= lockedRows() && top < scroll_.y()) scroll_.ry() += growth;  // what is in view stays
  return true;
}

// --- one row ---

Ref<ListRow> ListBase::makeRow() {
  return make<ListRow>();
}

Ref<ListData> ListBase::makeListData(const ListRow& row) {
  auto data = make<ListData>();
  data->label = itemToLabel(row.item());
  data->icon = itemToIcon(row.item());
  data->rowIndex = row.index();
  data->owner = this;
  return data;
}

void ListBase::fillRow(ListRow& row) {
  const Value source = itemRenderer_.isNone() ? Value(ListItemRenderer::staticClass()) : itemRenderer_;
  if (const Ref<Component> cell = row.useCell(0, source)) giveItem(*cell, row.item(), makeListData(row));
}

void ListBase::layOutRow(ListRow& row) {
  Component* cell = row.cell(0);
  if (!cell) return;
  const double left = number("paddingLeft"_n), top = number("paddingTop"_n);
  // The cell spans the whole scrollable width and is shifted left by scroll_: a row of 200 with a
  // range of 50 and paddings of 2 has a cell of 246.
  const double width = std::max(0.0, row.width() + maxScroll_.x() - left - number("paddingRight"_n));
  // An explicit width lets the renderer measure the height of its text as wrapped at that width.
  if (variableRowHeight_) cell->setWidth(width);
  cell->setActualSize(width, std::max(0.0, row.height() - top - number("paddingBottom"_n)));
  cell->move(left - std::round(scroll_.x()), top);
}

double ListBase::measureRow(ListRow& row) {
  row.validateNow();
  double height = 0;
  for (int column = 0; column < row.cellCount(); ++column)
    if (const Component* cell = row.cell(column)) height = std::max(height, cell->preferredHeight());
  return height + number("paddingTop"_n) + number("paddingBottom"_n);
}

// --- drawing ---

void ListBase::redrawRows(bool animate) {
  for (const Ref<ListRow>& row : rows_)
    if (row->isFilled_) drawRow(*row, animate);
}

void ListBase::drawRow(ListRow& row, bool animate) {
  const bool selected = isSelected(row.index());
  row.drawing().clear();
  drawRowBackground(row.drawing(), row);
  if (isHighlighted(row.index())) drawHighlightIndicator(row.drawing(), row);

  // The selection has a shape of its own, so it can fade without the background.
  Shape& indicator = row.selectionIndicator();
  indicator.drawing().clear();
  if (selected) drawSelectionIndicator(indicator.drawing(), row);
  if (showsCaret_ && row.index() == caret_) drawCaretIndicator(indicator.drawing(), row);
  // Only a change of selection restarts the fade; redrawing for a highlight or caret leaves it
  // running.
  if (std::exchange(row.wasSelected_, selected) != selected) {
    constexpr double fadeTime = 120, firstAlpha = 0.4;
    Tween::cancel(&indicator);
    indicator.setAlpha(selected && animate ? firstAlpha : 1);
    if (selected && animate) Tween::start(&indicator, fadeTime, {{"alpha"_n, 1}});
  }
  // The text colour may depend on the row's state, and renderers ask for it when they update their
  // display.
  for (int column = 0; column < row.cellCount(); ++column)
    if (Component* cell = row.cell(column)) cell->invalidateDisplay();
}

void ListBase::drawRowBackground(Drawing& drawing, const ListRow& row) {
  const std::vector<uint32_t> grounds = colors("alternatingItemColors"_n);
  const QRectF area(QPointF(), row.ownSize());
  if (grounds.empty()) return drawing.fillRect(area, 0, 0);
  // Colours repeat by index: with two of them, row 5 takes the second.
  drawing.fillRect(area, grounds[row.index() % grounds.size()], number("backgroundAlpha"_n, 1));
}

void ListBase::drawSelectionIndicator(Drawing& drawing, const ListRow& row) {
  drawing.fillRect({QPointF(), row.ownSize()},
                   color(enabled() ? "selectionColor"_n : "selectionDisabledColor"_n));
}

void ListBase::drawHighlightIndicator(Drawing& drawing, const ListRow& row) {
  drawing.fillRect({QPointF(), row.ownSize()}, color("rollOverColor"_n));
}

void ListBase::drawCaretIndicator(Drawing& drawing, const ListRow& row) {
  drawing.lineStyle(1, color("selectionColor"_n));
  // The half unit of inset keeps a line of width 1 inside the row's edges.
  drawing.rect(0.5, 0.5, row.width() - 1, row.height() - 1);
  drawing.noLine();
}

// --- scrolling ---

QPointF ListBase::withinRange(QPointF position) const {
  return {std::clamp(lengthOrZero(position.x()), 0.0, maxScroll_.x()),
          std::clamp(lengthOrZero(position.y()), 0.0, maxScroll_.y())};
}

void ListBase::scrollToIndex(int index) {
  // Only noted here, because the range and heights are not settled until layout. A later call
  // before then replaces the index.
  toReveal_ = index;
  invalidateDisplay();
}

void ListBase::reveal(int index) {
  if (index < lockedRows() || index >= itemCount()) return;
  const QRectF item = itemRect(index);
  const QSizeF view = scrollingRect().size();
  if (item.width() < view.width())
    scroll_.setX(std::min(std::max(scroll_.x(), item.right() - view.width()), item.left()));
  // Moves as little as needed: in a view of 100 at 0, an item from 150 to 170 gives 70. For an
  // item taller than the view the top wins.
  scroll_.setY(std::min(std::max(scroll_.y(), item.bottom() - view.height()), item.top()));
  scroll_ = withinRange(scroll_);
}

bool ListBase::scrollBy(QPointF distance) {
  const QPointF before = scroll_, after = withinRange(scroll_ + distance);
  scrollTo(after);
  return after != before;
}

void ListBase::scrollTo(QPointF position) {
  if (position == scroll_) return;
  const QPointF before = std::exchange(scroll_, position);
  scrollBars_.setPosition(position);
  invalidateDisplay();
  announceScrolling(before);
}

void ListBase::announceScrolling(QPointF before) {
  // Listeners may release the list, so this reference keeps it alive until the last event is sent.
  const Ref<ListBase> kept = this;
  if (before == scroll_) return;
  if (before.x() != scroll_.x()) announce("horizontalScrollPosition"_n, before.x(), scroll_.x());
  if (before.y() != scroll_.y()) announce("verticalScrollPosition"_n, before.y(), scroll_.y());
  dispatch("scroll"_n);
}

// The next layout keeps them within the range, which may be another one by then.
void ListBase::setHorizontalScrollPosition(double position) {
  scrollTo({std::max(0.0, lengthOrZero(position)), scroll_.y()});
}

void ListBase::setVerticalScrollPosition(double position) {
  scrollTo({scroll_.x(), std::max(0.0, lengthOrZero(position))});
}

}  // namespace sarvik
