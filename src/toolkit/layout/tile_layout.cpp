/*
 * Measures and fills a grid of equal cells that runs in rows or, with its sizes turned, in
 * columns. Both passes take the cell from the largest preferred sizes among the children in
 * layout, so one child can change the whole grid. measure() picks how many cells go on a line and
 * reports the block; update() breaks the lines anew by the content it is given, places the
 * children in their cells and then shifts them together.
 */
#include "toolkit/layout/tile_layout.h"

#include "toolkit/container.h"

namespace sarvik {

// Below, the width of a turned size runs along a line of cells, its height from line to line.

namespace {

QSizeF cellSize(const std::vector<Component*>& children) {
  QSizeF cell(0, 0);
  for (const Component* child : children)
    cell = cell.expandedTo({child->preferredWidth(), child->preferredHeight()});
  return cell;
}

QSizeF gaps(const Container& container) {
  return {container.number("horizontalGap"_n), container.number("verticalGap"_n)};
}

// Percentages count against the cell, and nothing grows beyond it: 150 percent of a cell of 80
// gives 80. Without a percentage above 0 the preferred size holds.
double sizeInCell(double cell, double percent, double preferred) {
  return std::min(cell, percent > 0 ? cell * percent / 100 : preferred);
}

// Moves the children by the room that they leave together, so that they stay in their places to each other.
void alignBlock(const Container& container, const std::vector<Component*>& children, QSizeF content) {
  QRectF block;
  for (const Component* child : children)
    block |= QRectF(child->x(), child->y(), child->width(), child->height());
  // Truncated twice to move by whole pixels: 25.7 free gives 25, and half of that 12. A block
  // larger than the content is not moved.
  auto shift = [](const QString& align, const char* start, double free) {
    if (align == QLatin1String(start)) return 0.0;
    const bool toTheEnd = align == QLatin1String("right") || align == QLatin1String("bottom");
    return std::max(0.0, std::trunc(std::trunc(free) * (toTheEnd ? 1 : 0.5)));
  };
  const QPointF way(shift(container.text("tileHorizAlign"_n, QStringLiteral("left")), "left",
                          content.width() - block.width()),
                    shift(container.text("tileVertAlign"_n, QStringLiteral("top")), "top",
                          content.height() - block.height()));
  if (way.isNull()) return;
  for (Component* child : children) child->move(child->x() + way.x(), child->y() + way.y());
}

}  // namespace

Layout::Measure TileLayout::measure(const Container& container) const {
  const auto children = inLayout(container);
  const QSizeF cell = cellSize(children);
  if (children.empty()) return {cell, cell};
  const QSizeF step = turned(cell + gaps(container)), gap = turned(gaps(container));
  const double count = double(children.size());
  const double given = rowWise_ ? container.explicitWidth() / std::abs(container.scaleX())
                                : container.explicitHeight() / std::abs(container.scaleY());
  // The last cell has no gap behind it, so one gap is added first: 170 given, cells of 50 and gaps
  // of 10 make 180 / 60 = 3. When this is no finite number, as with an unset length, the grid
  // becomes nearly square: 7 children go 3 to a line.
  const double fitting = std::floor((given + gap.width()) / step.width());
  const double perLine = std::max(1.0, std::isfinite(fitting) ? fitting : std::ceil(std::sqrt(count)));
  const double lines = std::ceil(count / perLine);
  const QSizeF block(perLine * step.width() - gap.width(), lines * step.height() - gap.height());
  auto roundedUp = [](QSizeF size) { return QSizeF(std::ceil(size.width()), std::ceil(size.height())); };
  return {roundedUp(turned(block)), roundedUp(cell)};
}

void TileLayout::update(Container& container, QSizeF content) const {
  const auto children = inLayout(container);
  const QSizeF cell = cellSize(children);
  const QSizeF extent = turned(cell), step = turned(cell + gaps(container));
  const double room = std::ceil(turned(content).width());
  const QPointF origin(container.number("paddingLeft"_n), container.number("paddingTop"_n));
  const QString across = container.text("horizontalAlign"_n), down = container.text("verticalAlign"_n);
  QPointF at;
  for (Component* child : children) {
    // The first cell of a line stays there even when it is wider than the room; else an empty line
    // would come before it.
    if (at.x() > 0 && at.x() + extent.width() > room) at = {0, at.y() + step.height()};
    const double width = sizeInCell(cell.width(), child->percentWidth(), child->preferredWidth());
    const double height = sizeInCell(cell.height(), child->percentHeight(), child->preferredHeight());
    const QPointF corner = origin + turned(at);
    child->setActualSize(width, height);
    child->move(corner.x() + std::floor(aligned(across, cell.width() - width)),
                corner.y() + std::floor(aligned(down, cell.height() - height)));
    at.rx() += step.width();
  }
  alignBlock(container, children, content);
}

}  // namespace sarvik
