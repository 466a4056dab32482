/*
 * Turns pointer events on a chart into item events, selection, drags and a data tip. Each handler
 * looks up the item under the pointer with hitAt() and passes the hit on to roll(), showTip() or
 * the chart. point_ remembers where the tip was asked for, so that chartChanged() can look there
 * again. The tip and its dot are made together in showTip() and removed together in hideTip(), so
 * tip_ alone tells whether both exist. After a finger's tap the tip is pinned, and a timer watches
 * it.
 */
#include "toolkit/charts/base/chart_pointer.h"

#include "toolkit/charts/base/chart_base.h"
#include "toolkit/design/design.h"
#include "toolkit/input/data_drag.h"
#include "toolkit/lengths.h"
#include "toolkit/stage.h"
#include "toolkit/visibility.h"

namespace sarvik {

namespace {

constexpr double timeBetweenChecks = 500, longestPin = 30'000;  // milliseconds that a finger's tip stays

Ref<ToolTip> createDataTip() {
  auto tip = make<ToolTip>();
  tip->setName(QStringLiteral("dataTip"));
  tip->setStyle("backgroundColor"_n, Design::surface);
  tip->setStyle("color"_n, Design::ink);
  tip->setStyle("fontSize"_n, 13);
  tip->setStyle("leading"_n, 2);
  tip->setStyle("cornerRadius"_n, 5);
  Design::pad(*tip, {7, 5, 7, 5});
  return tip;
}

}  // namespace

ChartPointer::ChartPointer(ChartBase& chart) : chart_(&chart) {
  chart.addEventListener("mouseMove"_n, {this, &ChartPointer::moved});
  chart.addEventListener("mouseDown"_n, {this, &ChartPointer::pressed});
  chart.addEventListener("click"_n, {this, &ChartPointer::clicked});
  chart.addEventListener("doubleClick"_n, {this, &ChartPointer::clicked});
  chart.addEventListener("rollOut"_n, {this, &ChartPointer::left});
  chart.addEventListener("removedFromStage"_n, {this, &ChartPointer::hideTip});
}

ChartPointer::~ChartPointer() {
  hideTip();
}

Ref<HitData> ChartPointer::hitAt(QPointF stagePoint) const {
  const Ref<ChartBase> chart = chart_.get();
  if (!chart) return nullptr;
  const QPointF local = chart->globalToLocal(stagePoint);
  double reach = chart->mouseSensitivity();
  // The finger's reach is measured by converting a second stage point, which puts it in the
  // chart's own coordinates. In a chart shown at double scale, 20 on the stage become 10 here. A
  // larger mouseSensitivity still wins.
  if (Stage::instance().isPointerAFinger())
    reach = std::max(
        reach, QLineF(local, chart->globalToLocal(stagePoint + QPointF(Design::fingerSize / 2, 0))).length());
  return chart->findDataPoint(local, reach);
}

void ChartPointer::moved(PointerEvent& event) {
  // Listeners called from here may drop the chart and this object with it; the reference keeps it
  // alive until the method returns.
  const Ref<ChartPointer> self = this;
  constexpr double dragDistance = 5;
  // A button released outside the chart may leave dragStart_ set. Without this, a later move with
  // no button down would start a drag.
  if (!event.buttonDown) dragStart_.reset();
  if (dragStart_ && QLineF(*dragStart_, event.stagePoint).length() > dragDistance) return startDrag(event);
  point_ = event.stagePoint;
  isPinned_ = false;
  const Ref<HitData> hit = hitAt(point_);
  roll(hit, event);
  showTip(hit);
}

void ChartPointer::roll(const Ref<HitData>& hit, const PointerEvent& event) {
  // over_ is replaced before any event goes out, so a listener that causes another roll() finds
  // the new state. Hits are compared by series and index, not by address, because each lookup
  // makes new ones. chart_ is tested again before the second event, as the first may have ended
  // the chart.
  const Ref<HitData> old = std::exchange(over_, hit);
  if (old && hit && old->chartItem()->isSameAs(*hit->chartItem())) return;
  if (old && chart_) chart_->dispatchEvent(*make<ChartItemEvent>("itemRollOut"_n, old, event));
  if (hit && chart_) chart_->dispatchEvent(*make<ChartItemEvent>("itemRollOver"_n, hit, event));
}

void ChartPointer::pressed(PointerEvent& event) {
  const Ref<ChartPointer> self = this;
  point_ = event.stagePoint;
  const Ref<HitData> hit = hitAt(point_);
  showTip(hit);
  if (chart_) chart_->select(hit ? hit->chartItem() : nullptr, event.modifiers.control);
  dragStart_.reset();
  // Set only after the selection is done, because a drag carries the selected items. A press
  // beside all items selects nothing and starts no drag.
  if (hit && chart_ && chart_->dragEnabled()) dragStart_ = point_;
}

void ChartPointer::startDrag(const PointerEvent& event) {
  dragStart_.reset();
  const Ref<ChartBase> chart = chart_.get();
  if (!chart || chart->selectedChartItems().empty()) return;
  hideTip();
  const auto items = make<List>();
  for (const Ref<ChartItem>& item : chart->selectedChartItems()) items->add(item);
  const auto source = make<DragSource>();
  source->addData(items, "chartitems"_n);
  DataDrag::doDrag(*chart, source, event, chart->createDragImage(), chart->dataRegion().topLeft());
}

void ChartPointer::clicked(PointerEvent& event) {
  const Ref<ChartPointer> self = this;
  if (tip_ && Stage::instance().isPointerAFinger()) {
    isPinned_ = true;
    Stage::instance().addEventListener("mouseDown"_n, {this, &ChartPointer::hideTip}, true);
    // 30,000 / 500 gives 60. The count runs down to 0, one check each half second, and the check
    // that finds 0 hides the tip.
    watchPinnedTip(int(longestPin / timeBetweenChecks));
  }
  const Name type = event.type() == "click"_n ? "itemClick"_n : "itemDoubleClick"_n;
  if (const Ref<HitData> hit = hitAt(event.stagePoint); hit && chart_)
    chart_->dispatchEvent(*make<ChartItemEvent>(type, hit, event));
}

// Nothing tells a chart that something above it was hidden or moved.
void ChartPointer::watchPinnedTip(int checksLeft) {
  // A second click starts the count anew, so the earlier timer must not run on beside the new one.
  watch_.cancel();
  watch_ = after(timeBetweenChecks, this, [this, checksLeft] {
    const Ref<ChartPointer> self = this;
    // A move may have unpinned the tip in the meantime; the chain of checks then ends here and
    // leaves the tip as it is.
    if (!isPinned_) return;
    if (checksLeft == 0 || !chart_ || !isOnView(*chart_)) return hideTip();
    watchPinnedTip(checksLeft - 1);
  });
}

void ChartPointer::left(PointerEvent& event) {
  const Ref<ChartPointer> self = this;
  dragStart_.reset();
  if (!isPinned_) hideTip();
  roll(nullptr, event);
}

void ChartPointer::chartChanged() {
  if (tip_) showTip(hitAt(point_));
}

void ChartPointer::hideTip() {
  if (!tip_) return;
  isPinned_ = false;
  Stage::instance().removeEventListener("mouseDown"_n, {this, &ChartPointer::hideTip}, true);
  Component& layer = Stage::instance().layer(Stage::Layer::ToolTips);
  // tip_ is already null while the layer removes it, so a call that comes back here during the
  // removal returns at the top.
  layer.removeChrome(std::exchange(tip_, nullptr));
  layer.removeChrome(std::exchange(dot_, nullptr));
  tipText_.clear();
}

void ChartPointer::showTip(const Ref<HitData>& hit) {
  const Ref<ChartBase> chart = chart_.get();
  const Ref<Series> series = hit ? hit->element() : nullptr;
  const QString text =
      series && chart && chart->showDataTips() ? chart->dataTipText(*hit).trimmed() : QString();
  // Text is only there when series and chart are too, so the code below uses both without another
  // test. A missing hit, tips turned off and a blank text all end here and hide the tip.
  if (text.isEmpty() || !chart->stage()) return hideTip();

  if (!tip_) {
    Component& layer = Stage::instance().layer(Stage::Layer::ToolTips);
    dot_ = layer.addChrome(make<Shape>());
    dot_->setMouseEnabled(false);
    tip_ = layer.addChrome(createDataTip());
  }
  const uint32_t color = toColorNumber(hit->contextColor(), Design::outline);
  if (!dot_->hasDrawing() || tip_->color("borderColor"_n) != color) {
    tip_->setStyle("borderColor"_n, color);
    dot_->drawing().clear();
    dot_->drawing().lineStyle(2, Design::surface);
    dot_->drawing().beginFill(color);
    dot_->drawing().roundRect({-5, -5, 10, 10}, 5);
  }
  if (std::exchange(tipText_, text) != text) tip_->setHtmlText(text);
  // An item beyond the series still gets its tip at the edge: x = 320 in a series 300 wide points
  // at 300. The absolute size keeps the upper bound from falling below 0, which std::clamp
  // requires.
  placeTip(series->localToGlobal({std::clamp(lengthOrZero(hit->x()), 0.0, std::abs(series->width())),
                                  std::clamp(lengthOrZero(hit->y()), 0.0, std::abs(series->height()))}));
}

// Above the item, where no hand covers it; beside it where there is no room; always within the window.
void ChartPointer::placeTip(QPointF anchor) {
  constexpr double edge = 4;
  const Ref<ToolTip> tip = tip_;
  dot_->setX(std::round(anchor.x()));
  dot_->setY(std::round(anchor.y()));
  // The preferred size is that of the new text only after validation, and the placing below
  // depends on it.
  tip->validateNow();
  const QSizeF size(tip->preferredWidth(), tip->preferredHeight()), room = Stage::instance().ownSize();
  const double gap = Stage::instance().isPointerAFinger() ? 26 : 12;
  QPointF place(anchor.x() - size.width() / 2, anchor.y() - gap - size.height());
  // With a mouse, a tip of 80 by 30 for an anchor at (100, 40) would begin at y = 40 - 12 - 30 =
  // -2, above the edge of 4. It goes to the left instead, at x = 100 - 12 - 80 = 8 and y = 25.
  if (place.y() < edge) {
    const bool fitsLeft = anchor.x() - gap - size.width() >= edge;
    place = {fitsLeft ? anchor.x() - gap - size.width() : anchor.x() + gap, anchor.y() - size.height() / 2};
  }
  tip->setActualSize(size.width(), size.height());
  // The max comes last, so a tip larger than the window keeps its left and top edges in view.
  tip->move(std::round(std::max(edge, std::min(place.x(), room.width() - edge - size.width()))),
            std::round(std::max(edge, std::min(place.y(), room.height() - edge - size.height()))));
}

}  // namespace sarvik
