/*
 * Draws a tab as a rounded outline whose fill depends on the state in the skin's name. The shape
 * is worked out once, for a tab above its pages, and a transform turns it to the other sides.
 */
#include "toolkit/controls/tabs/positioned_tab_skin.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(PositionedTabSkin, Skin, "");

namespace {

// From a tab over its pages, whose open side is at the bottom, to one at another side.
QTransform turnedTo(const QString& position, QSizeF size) {
  // Bottom mirrors y, left swaps x and y, right makes a quarter turn. On the right, in a size of
  // 20 by 60, the point (60, 0) goes to (20, 60).
  if (position == QLatin1String("bottom")) return {1, 0, 0, -1, 0, size.height()};
  if (position == QLatin1String("left")) return {0, 1, 1, 0, 0, 0};
  if (position == QLatin1String("right")) return {0, 1, -1, 0, size.width(), 0};
  return {};
}

// The path is left open at `depth`, the side towards the pages, so its stroke draws no line there.
QPainterPath outline(double length, double depth, double radius) {
  QPainterPath path;
  path.moveTo(0, depth);
  path.lineTo(0, radius);
  path.quadTo(0, 0, radius, 0);
  path.lineTo(length - radius, 0);
  path.quadTo(length, 0, length, radius);
  path.lineTo(length, depth);
  return path;
}

}  // namespace

void PositionedTabSkin::measure() {
  // measureAround in the navigator reckons with the same least size.
  constexpr double width = 30, height = 20;
  setMeasured(width, height);
}

void PositionedTabSkin::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  drawing().clear();
  const QString state = name().toLower(), position = text("position"_n);
  const bool isUpright = position == QLatin1String("left") || position == QLatin1String("right");
  // Length along the bar and depth towards the pages, whatever the side.
  const QSizeF turned = isUpright ? size.transposed() : size;
  const QTransform turn = turnedTo(position, size);
  const bool isSelected = state.startsWith(QLatin1String("selected"));
  const bool isDisabled = state.contains(QLatin1String("disabled"));

  // The selected tab is whole; the others stand back a little.
  constexpr double setBack = 2, half = 0.5;
  const double top = isSelected ? 0 : setBack, radius = number("cornerRadius"_n);
  // Half a pixel in, a line of width 1 fills whole pixels. A tab 30 wide has its sides at 0.5 and
  // 29.5; with a gap of -1 the next one starts at 29, and its side falls on the same line.
  const QPainterPath edge =
      turn.map(outline(turned.width() - 1, turned.height() - top, radius).translated(half, top + half));
  const uint32_t theme = color("themeColor"_n), line = color("borderColor"_n);

  constexpr uint32_t ground = 0xEEF1F2;
  constexpr double overLighter = 60, downLighter = 80;
  uint32_t fill = ground;
  // Tested first, so a selected tab keeps the background colour under the pointer too.
  if (isSelected)
    fill = color("backgroundColor"_n);
  else if (state.startsWith(QLatin1String("over")))
    fill = brightness(ground, overLighter);
  else if (state.startsWith(QLatin1String("down")))
    fill = brightness(theme, downLighter);

  drawing().beginFill(fill);
  drawing().path(edge);
  drawing().endFill();
  drawing().lineStyle(1, line, isDisabled ? 0.5 : 1);
  drawing().path(edge);
  drawing().noLine();
  if (!isSelected) {
    const double end = turned.height() - 1;
    drawing().fillRect(turn.mapRect(QRectF(0, end, turned.width(), 1)), line);
    return;
  }
  constexpr double markDepth = 3;
  QPainterPath mark;
  mark.addRect(0, 0, turned.width(), markDepth);
  drawing().beginFill(theme, isDisabled ? 0.4 : 1);
  // Cutting the strip out of the outline makes it follow the rounded corners.
  drawing().path(turn.map(outline(turned.width(), turned.height(), radius).intersected(mark)));
  drawing().endFill();
}

}  // namespace sarvik
