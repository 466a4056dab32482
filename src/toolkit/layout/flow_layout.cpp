/*
 * Breaks the children of a container into rows and places them row by row. Measuring and placing
 * both build their rows with rowsOf, so they break alike when given the same width. Since the
 * height depends on the width, measure assumes unlimited room until a width is known, and update
 * asks for a new measurement when the rows need another height than the measured one.
 */
#include "toolkit/layout/flow_layout.h"

#include <limits>

#include "toolkit/container.h"

namespace sarvik {

namespace {

struct Row {
  std::vector<Component*> children;
  QSizeF size{0, 0};
};

// A percentage counts only in finite room: 50 in 400 pixels gives 200, held between the minimum
// and maximum. The maximum is raised to the minimum where it is smaller, since std::clamp requires
// ordered bounds.
double widthOf(const Component& child, double room) {
  const bool isShare = child.percentWidth() > 0 && std::isfinite(room);
  return isShare ? std::clamp(room * std::min(child.percentWidth(), 100.0) / 100, child.minWidth(),
                              std::max(child.minWidth(), child.maxWidth()))
                 : child.preferredWidth();
}

std::vector<Row> rowsOf(const Container& container, double room) {
  const double gap = container.number("horizontalGap"_n);
  std::vector<Row> rows;
  for (Component* child : inLayout(container)) {
    const double width = widthOf(*child, room);
    // With room 200 and gap 10, widths 90, 90 and 50 give a row of 190, then a new one, as 190 +
    // 10 + 50 exceeds 200. A child wider than the room gets a row to itself.
    if (rows.empty() || rows.back().size.width() + gap + width > room) rows.emplace_back();
    Row& row = rows.back();
    const double before = row.children.empty() ? 0 : row.size.width() + gap;
    row.size = {before + width, std::max(row.size.height(), child->preferredHeight())};
    row.children.push_back(child);
  }
  return rows;
}

QSizeF extentOf(const std::vector<Row>& rows, double gap) {
  // Starting at minus one gap cancels the gap that the loop adds before the first row: heights 20
  // and 30 with gap 5 make 55.
  QSizeF extent(0, rows.empty() ? 0 : -gap);
  for (const Row& row : rows)
    extent = {std::max(extent.width(), row.size.width()), extent.height() + gap + row.size.height()};
  return extent;
}

// The height follows from the width once somebody has given one; until then everything is one row.
bool hasGivenWidth(const Container& container) {
  const bool isStretched =
      !std::isnan(container.number("left"_n, unset)) && !std::isnan(container.number("right"_n, unset));
  return !std::isnan(container.explicitWidth()) ||
         ((isStretched || container.percentWidth() > 0) && container.width() > 0);
}

}  // namespace

Layout::Measure FlowLayout::measure(const Container& container) const {
  const double room =
      hasGivenWidth(container) ? container.contentSize().width() : std::numeric_limits<double>::infinity();
  const QSizeF extent = extentOf(rowsOf(container, room), container.number("verticalGap"_n));
  double widest = 0;
  for (const Component* child : inLayout(container)) widest = std::max(widest, child->minWidth());
  return {extent, {widest, extent.height()}};
}

void FlowLayout::update(Container& container, QSizeF content) const {
  const double horizontalGap = container.number("horizontalGap"_n), gap = container.number("verticalGap"_n);
  const QString across = container.text("horizontalAlign"_n), down = container.text("verticalAlign"_n);
  const auto rows = rowsOf(container, content.width());
  double y = container.number("paddingTop"_n);
  for (const Row& row : rows) {
    double x = container.number("paddingLeft"_n) +
               std::max(0.0, aligned(across, content.width() - row.size.width()));
    for (Component* child : row.children) {
      child->setActualSize(widthOf(*child, content.width()), child->preferredHeight());
      child->move(x, y + aligned(down, row.size.height() - child->height()));
      x += child->width() + horizontalGap;
    }
    y += row.size.height() + gap;
  }
  const Edges edges = container.viewMetricsAndPadding();
  // Compared in the container's own unscaled coordinates. Asking only on a difference lets the
  // layout come to rest once the measured height fits.
  const double needed = extentOf(rows, gap).height() + edges.top + edges.bottom;
  if (hasGivenWidth(container) && needed != container.measuredHeight() / std::abs(container.scaleY()))
    container.invalidateSize();
}

}  // namespace sarvik
