/*
 * Shows a text in a row of segment cells and sizes itself to them. Measuring and drawing both take
 * the number of cells from cellCount(), so they agree. A text too long for the "rotate" policy
 * moves on by one cell per interval: updateDisplay() schedules rotate(), which counts up and asks
 * for a redraw, and that schedules the next step.
 */
#include "toolkit/gauges/segments/segment_indicator.h"

#include "core/class_info.h"
#include "core/rest.h"
#include "toolkit/lengths.h"

namespace sarvik {

KV_REGISTER(SegmentIndicator, Component, "")
    .property("text", &SegmentIndicator::text, &SegmentIndicator::setText)
    .style("charHeight", StyleType::Number, 20)
    .style("charGap", StyleType::Number, 2)
    .style("overflowPolicy", StyleType::Text, "auto")
    .style("rotationInterval", StyleType::Number, 1000)
    .style("textHorizontalAlign", StyleType::Text, "left")
    .style("onSegmentColor", StyleType::Color, 0xFF0000u)
    .style("offSegmentColor", StyleType::Color, 0x330000u)
    .style("backgroundColor", StyleType::Color, 0x0B0C0Eu)
    .style("backgroundAlpha", StyleType::Number, 1)
    .style("paddingLeft", StyleType::Number, 5)
    .style("paddingRight", StyleType::Number, 5)
    .style("paddingTop", StyleType::Number, 5)
    .style("paddingBottom", StyleType::Number, 5);

void SegmentIndicator::setText(const QString& text) {
  assign(text_, text, "text"_n, [this] {
    // Kept beside the text, as the number of cells can be smaller than that of the characters when
    // points share a cell.
    spelled_ = cells_.spell(text_);
    contentChanged();
  });
}

double SegmentIndicator::length(Name style) const {
  return std::max(0.0, lengthOrZero(number(style)));
}

// Any policy but "truncate" and "rotate" lets the row grow. With numChars 10, a text of 14 cells
// gets 14 under "auto" and 10 under "truncate". A negative numChars counts as 0.
size_t SegmentIndicator::cellCount() const {
  constexpr size_t mostCells = 256;
  const QString policy = IStyleClient::text("overflowPolicy"_n);
  const size_t asked = size_t(std::max(numChars_, 0));
  const bool grows = policy != u"truncate" && policy != u"rotate";
  return std::min(grows ? std::max(asked, spelled_.size()) : asked, mostCells);
}

bool SegmentIndicator::rotates() const {
  return spelled_.size() > cellCount() && IStyleClient::text("overflowPolicy"_n) == u"rotate";
}

std::vector<SegmentCells::Lit> SegmentIndicator::shownCells() const {
  std::vector<SegmentCells::Lit> shown = spelled_;
  const size_t count = cellCount();
  if (rotates()) {
    shown.push_back(0);  // between the end and the next beginning
    // rotation_ just counts up, and the remainder wraps it. Twelve cells and the blank make 13, so
    // step 13 shows the beginning again.
    std::ranges::rotate(shown, shown.begin() + ptrdiff_t(rotation_ % shown.size()));
  } else if (shown.size() < count) {
    // Four cells in a row of ten get six blanks before them for "right" and three for "center".
    // resize() below adds the blanks after them, or cuts a text that is too long.
    const QString align = IStyleClient::text("textHorizontalAlign"_n);
    if (align == u"right" || align == u"center")
      shown.insert(shown.begin(), (count - shown.size()) / (align == u"right" ? 1 : 2), 0);
  }
  shown.resize(count);
  return shown;
}

// Ten cells of width 0.7 with the default styles take 10 * 0.7 * 20 + 9 * 2 + 10 = 168 by 20 + 10
// = 30.
QSizeF SegmentIndicator::naturalSize() const {
  const auto count = double(cellCount());
  const double height = length("charHeight"_n);
  return {count * cells_.width * height + std::max(count - 1, 0.0) * length("charGap"_n) +
              length("paddingLeft"_n) + length("paddingRight"_n),
          height + length("paddingTop"_n) + length("paddingBottom"_n)};
}

void SegmentIndicator::measure() {
  Component::measure();
  const QSizeF size = naturalSize();
  setMeasured(size.width(), size.height(), size.width(), size.height());
}

void SegmentIndicator::rotate() {
  ++rotation_;
  invalidateDisplay();
}

void SegmentIndicator::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  const double height = length("charHeight"_n), pitch = cells_.width * height + length("charGap"_n);
  QRectF ground(QPointF(), naturalSize());
  // Centred where there is room; otherwise it starts at 0, so that the beginning of the text stays
  // inside.
  ground.moveTo(std::max(0.0, size.width() - ground.width()) / 2,
                std::max(0.0, size.height() - ground.height()) / 2);
  drawing().clear();
  drawing().beginFill(color("backgroundColor"_n), number("backgroundAlpha"_n));
  drawing().roundRect(ground, height * 0.15);
  drawing().endFill();

  const std::vector<SegmentCells::Lit> shown = shownCells();
  const QPointF start = ground.topLeft() + QPointF(length("paddingLeft"_n), length("paddingTop"_n));
  for (size_t cell = 0; cell < shown.size(); ++cell) {
    // Gathers the segments of the cell by state, so that each colour is filled once. The lit ones
    // are drawn last and lie on top.
    QPainterPath unlitAndLit[2];
    for (size_t segment = 0; segment < cells_.segments.size(); ++segment)
      unlitAndLit[shown[cell] >> segment & 1].addPath(cells_.segments[segment]);
    const QTransform toCell(height, 0, 0, height, start.x() + double(cell) * pitch, start.y());
    for (const bool isLit : {false, true}) {
      drawing().beginFill(color(isLit ? "onSegmentColor"_n : "offSegmentColor"_n));
      drawing().path(toCell.map(unlitAndLit[isLit]));
      drawing().endFill();
    }
  }

  // A text that doesn't rotate, or no longer does, goes back to its beginning.
  if (!rotates()) {
    rotation_ = 0;
    nextRotation_.cancel();
  } else if (!nextRotation_.isPending()) {
    // Reached only when no step is pending, so redraws for other reasons don't put the next step
    // off. Frames::interval is the shortest delay, even for a rotationInterval of 0.
    nextRotation_ =
        Rest::after(std::max(Frames::interval, length("rotationInterval"_n)), this, [this] { rotate(); });
  }
}

}  // namespace sarvik
