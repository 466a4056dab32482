/*
 * Lays items out in a grid of equal tiles, where a line is a row or, in the vertical direction, a
 * column. prepareLayout() works out the tile size and the number of tiles in a line;
 * contentExtent, itemRect, itemsWithin and indexAfterKey all rely on these two values, so it has
 * to run before them. Rows of the base class serve as tiles, each with a single cell in column 0.
 */
#include "toolkit/lists/tile_list.h"

#include "core/class_info.h"
#include "platform/input.h"
#include "toolkit/lengths.h"
#include "toolkit/lists/list_item_renderer.h"

namespace sarvik {

namespace {

constexpr double usualTileSide = 50;
constexpr int usualTileColumns = 4, mostTilesInLine = 1000;

// The icon over the label.
class TileRenderer : public ListItemRenderer {
 public:
  TileRenderer() { setStyle("textAlign"_n, "center"); }

 protected:
  void updateDisplay(QSizeF size) override {
    const QSizeF icon = icon_.preferredSize();
    const double text = labelSize(size.width()).height();
    // Icon and label are centred as one block: height 50, icon 24 and text 14 give top 6, with the
    // label at 30. When the block is taller than the tile it starts at 0 and runs over at the
    // bottom.
    const double top = std::max(0.0, std::round((size.height() - icon.height() - text) / 2));
    icon_.place({QPointF(std::round((size.width() - icon.width()) / 2), top), icon});
    placeLabel({0, top + icon.height(), size.width(), text});
  }
};

}  // namespace

KV_REGISTER(TileList, ListBase, "").element("mx", "TileList").style("paddingRight", StyleType::Number, 2);

// The factory is made once and kept, so each later fillRow passes the same source and the row
// keeps its renderer.
TileList::TileList() : tileRenderer_(factoryOf([] { return make<TileRenderer>(); })) {
  setHorizontalScrollPolicy(QStringLiteral("auto"));
}

double TileList::usualRowHeight() const {
  return rowHeight() > 0 ? ListBase::usualRowHeight() : usualTileSide;
}

double TileList::usualColumnWidth() const {
  return columnWidth_ > 0 ? std::max(1.0, limitedLength(columnWidth_)) : usualTileSide;
}

void TileList::measure() {
  const int columns = columnCount_ > 0 ? std::min(columnCount_, mostTilesInLine) : usualTileColumns;
  // Rounds up, so 10 items in 4 columns take 3 lines, while no items take none and give a measured
  // height of 0.
  const int lines = rowCount() >= 0 ? rowCount() : (itemCount() + columns - 1) / columns;
  const Edges edges = borderMetrics();
  setMeasured(columns * usualColumnWidth() + edges.left + edges.right,
              lines > 0 ? lines * usualRowHeight() + edges.top + edges.bottom : 0);
}

void TileList::prepareLayout() {
  const QSizeF view = rowsRect().size();
  tile_ = {usualColumnWidth(), usualRowHeight()};
  // A column count without a width divides the view: 210 wide with 4 columns gives tiles of 52.
  // Written as a negation, the test also holds for a width that is not a number.
  if (columnCount_ > 0 && !(columnWidth_ > 0))
    tile_.setWidth(std::max(1.0, std::floor(view.width() / columnCount_)));
  const double fitting = fillsColumns() ? view.height() / tile_.height() : view.width() / tile_.width();
  // At least 1, because the other methods divide by it.
  perLine_ = std::clamp(int(lengthOrZero(fitting)), 1, mostTilesInLine);
  // The column count limits a line only when lines are rows; in the vertical direction a line is a
  // column, and its length follows from the height.
  if (columnCount_ > 0 && !fillsColumns()) perLine_ = std::min(perLine_, columnCount_);
}

void TileList::fillRow(ListRow& row) {
  if (const Ref<Component> cell = row.useCell(0, itemRenderer().isNone() ? tileRenderer_ : itemRenderer()))
    giveItem(*cell, row.item(), makeListData(row));
}

void TileList::layOutRow(ListRow& row) {
  Component* cell = row.cell(0);
  if (!cell) return;
  const double left = number("paddingLeft"_n), top = number("paddingTop"_n);
  cell->setActualSize(std::max(0.0, row.width() - left - number("paddingRight"_n)),
                      std::max(0.0, row.height() - top - number("paddingBottom"_n)));
  cell->move(left, top);
}

QSizeF TileList::contentExtent() {
  const int lines = (itemCount() + perLine_ - 1) / perLine_;
  return fillsColumns() ? QSizeF(lines * tile_.width(), 0) : QSizeF(0, lines * tile_.height());
}

QRectF TileList::itemRect(int index) const {
  const int line = index / perLine_, place = index % perLine_;
  const QPoint cell = fillsColumns() ? QPoint(line, place) : QPoint(place, line);
  return {QPointF(cell.x() * tile_.width(), cell.y() * tile_.height()), tile_};
}

std::pair<int, int> TileList::itemsWithin(const QRectF& view) const {
  const double side = fillsColumns() ? tile_.width() : tile_.height();
  // The limit is applied while the number is still a double, so a far scroll position cannot
  // overflow the int.
  auto firstOf = [&](double line) { return int(std::min(line * perLine_, double(itemCount()))); };
  return {firstOf(std::floor((fillsColumns() ? view.left() : view.top()) / side)),
          firstOf(std::ceil((fillsColumns() ? view.right() : view.bottom()) / side))};
}

// Along a line the step is one item, across lines it is a whole line. Clamping lets Down from item
// 7 of 10, with 4 in a line, land on item 9 although nothing is directly below. With no item yet,
// an arrow key starts at 0.
int TileList::indexAfterKey(int keyCode, int index) const {
  const int sideways = fillsColumns() ? perLine_ : 1, downwards = fillsColumns() ? 1 : perLine_;
  const std::pair<int, int> moves[] = {{KeyCode::Left, -sideways},
                                       {KeyCode::Right, sideways},
                                       {KeyCode::Up, -downwards},
                                       {KeyCode::Down, downwards}};
  for (const auto& [key, step] : moves)
    if (key == keyCode) return index < 0 ? 0 : std::clamp(index + step, 0, itemCount() - 1);
  return ListBase::indexAfterKey(keyCode, index);
}

}  // namespace sarvik
