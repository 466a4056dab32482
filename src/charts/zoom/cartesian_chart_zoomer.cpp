/*
 * Lets a drag across a chart narrow one of its axes, with a coloured band drawn meanwhile. A press
 * lays the zoomer over the chart and listens on the stage, moves choose a direction once and then
 * stretch the band, and the release takes the zoomer off again before the band goes to the
 * AxisZoom. Start, direction and length carry the gesture from step to step and are set anew at a
 * press. A release with no length undoes the zoom instead.
 */
#include "charts/zoom/cartesian_chart_zoomer.h"

#include "core/class_info.h"
#include "core/listening.h"
#include "core/weak_table.h"
#include "live/values/value_series.h"
#include "toolkit/input/data_drag.h"
#include "toolkit/input/pointer.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(CartesianChartZoomer, Component, "com.tolvane.sarvik.components.chartHelpers")
    .property("chart", &CartesianChartZoomer::chart, &CartesianChartZoomer::registerChart)
    .method("registerChart", &CartesianChartZoomer::registerChart)
    .style("rectColor", StyleType::Color, 0xA0A0F0)
    .style("rectAlpha", StyleType::Number, 0.5)
    .style("lineColor", StyleType::Color, 0xFF0000);

CartesianChartZoomer::CartesianChartZoomer() {
  setMouseEnabled(false);
}

// The table is created once and never destroyed, and a second call for the same chart changes
// nothing.
void CartesianChartZoomer::attachTo(CartesianChart& chart) {
  static auto& zoomers = *new WeakTable<Ref<CartesianChartZoomer>>;
  if (zoomers.contains(&chart)) return;
  const auto zoomer = make<CartesianChartZoomer>();
  zoomer->registerChart(&chart);
  zoomers[&chart] = zoomer;
}

// A gesture under way ends first, while the zoomer still knows the chart it began on.
void CartesianChartZoomer::registerChart(CartesianChart* chart) {
  cancel();
  moveListeners(chart_, chart,
                {{"mouseDown"_n, {this, &Self::pressed}}, {RESET_EVENT, {this, &Self::reset}}});
  chart_ = chart;
  zoom_.forget();
}

// On the stage, so that the gesture is followed outside of the chart.
std::array<std::pair<Name, Listener>, 4> CartesianChartZoomer::gestureListeners() {
  return {{{"mouseMove"_n, {this, &Self::moved}},
           {"mouseUp"_n, {this, &Self::released}},
           {"keyDown"_n, {this, &Self::keyPressed}},
           {"pointerCancel"_n, {this, &Self::cancel}}}};
}

void CartesianChartZoomer::pressed(PointerEvent& event) {
  if (!chart_ || !chart_->canHold(*this)) return;
  // A finger on a chart that can zoom neither scrolls nor swipes.
  if (AxisZoom::isPossible(*chart_, Dimension::Horizontal) ||
      AxisZoom::isPossible(*chart_, Dimension::Vertical))
    event.preventDefault();
  // The count of children above serves as the index, which puts the zoomer behind the last of
  // them. It has to lie on the chart before globalToLocal is asked for the start, and takes the
  // chart's size so that width() and height() are the limits of the drag.
  chart_->addChromeAt(this, int(chart_->children().above.size()));
  setActualSize(chart_->ownSize().width(), chart_->ownSize().height());
  start_ = globalToLocal(event.stagePoint);
  direction_.reset();
  delta_ = 0;
  drawing().clear();
  for (const auto& [type, listener] : gestureListeners()) Stage::instance().addEventListener(type, listener);
}

void CartesianChartZoomer::moved(PointerEvent& event) {
  if (DataDrag::isDragging() || !chart_ || !stage()) return cancel();
  const QPointF at = globalToLocal(event.stagePoint), way = at - start_;
  // The distance is measured on the stage, not in the chart's own units. A mouse has no such
  // allowance, so its first move already chooses the direction.
  const bool mayBeATap = stage()->isPointerAFinger() &&
                         QLineF(localToGlobal(start_), event.stagePoint).length() < Pointer::tapDistance;
  if (!direction_ && mayBeATap) return;
  if (!direction_ && !chooseDirection(way)) return cancel();
  // Outside of the chart the band keeps its last length, and a release out there zooms to the last
  // point inside.
  if (at.x() < 0 || at.y() < 0 || at.x() >= width() || at.y() >= height()) return;
  delta_ = direction_ == Dimension::Vertical ? way.y() : way.x();
  invalidateDisplay();
}

// The longer way wins and a tie is horizontal: (30, -40) gives vertical, (30, 30) horizontal. The
// choice then holds until the next press.
bool CartesianChartZoomer::chooseDirection(QPointF way) {
  direction_ = std::abs(way.y()) > std::abs(way.x()) ? Dimension::Vertical : Dimension::Horizontal;
  return AxisZoom::isPossible(*chart_, *direction_);
}

void CartesianChartZoomer::keyPressed(KeyboardEvent& event) {
  if (event.keyCode() == KeyCode::Escape) cancel();
}

void CartesianChartZoomer::cancel() {
  // Without a parent no gesture is under way, so calling this at other times does nothing.
  if (!parent()) return;
  for (const auto& [type, listener] : gestureListeners())
    Stage::instance().removeEventListener(type, listener);
  parent()->removeChrome(this);
}

void CartesianChartZoomer::released() {
  const Ref<CartesianChart> chart = chart_.get();
  // Taken while the zoomer still lies on the chart, whose width or height the band spans.
  const QRectF span = band();
  cancel();
  // Only moved() sets a length, and not before there is a direction, so below this line direction_
  // has a value.
  if (delta_ == 0) return reset();
  if (!chart) return;
  zoom_.narrow(*chart, *direction_, span.topLeft(), span.bottomRight());
  for (const Ref<SarvikValueSeries>& history : zoom_.histories())
    history->addEventListener("getTrendReturn"_n, {this, &Self::historyLoaded});
}

// The axes would hide a period that was chosen elsewhere.
void CartesianChartZoomer::historyLoaded() {
  if (zoom_.isOvertaken()) reset();
}

// Dragging backwards gives a negative length, which normalized() turns round: from y 200 with
// delta -50 the band reaches from 150 to 200.
QRectF CartesianChartZoomer::band() const {
  if (direction_ == Dimension::Vertical) return QRectF(0, start_.y(), width(), delta_).normalized();
  return QRectF(start_.x(), 0, delta_, height()).normalized();
}

void CartesianChartZoomer::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  drawing().clear();
  if (!direction_) return;
  const QRectF area = band();
  const bool isVertical = direction_ == Dimension::Vertical;
  const QSizeF line = isVertical ? QSizeF(area.width(), 1) : QSizeF(1, area.height());
  drawing().fillRect(area, color("rectColor"_n), number("rectAlpha"_n));
  for (const QPointF edge : {area.topLeft(), isVertical ? area.bottomLeft() : area.topRight()})
    drawing().fillRect(QRectF(edge, line), color("lineColor"_n));
}

}  // namespace sarvik
