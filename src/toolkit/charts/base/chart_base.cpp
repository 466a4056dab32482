/*
 * Keeps the series of a chart, lays them out and gathers tips, legend entries and the selection
 * from them. Changes only mark the series stale, and applySeries does the work once, from
 * commitProperties or updateDisplay, whichever comes first. updateDisplay then settles the data
 * region, puts the planes over it and renders background and series in its coordinates. Loops that
 * call into series or elements run over copies of the lists, as such a call may change the
 * originals.
 */
#include "toolkit/charts/base/chart_base.h"

#include "core/class_info.h"
#include "core/stored_unless.h"
#include "toolkit/charts/base/chart_pointer.h"
#include "toolkit/geometry.h"
#include "toolkit/lengths.h"

namespace sarvik {

KV_REGISTER(ChartBase, Component, "mx.charts.chartClasses")
    .abstract()
    .member("dataTipFunction")
    .bindingOnly()
    .property("series", &ChartBase::series, &ChartBase::setSeries)
    .everyWrite()
    .property("seriesFilters", &ChartBase::seriesFilters, &ChartBase::setSeriesFilters)
    .bindingOnly()
    .property("backgroundElements", &ChartBase::backgroundElements, &ChartBase::setBackgroundElements)
    .everyWrite()
    .property("dragEnabled", &ChartBase::dragEnabled, &ChartBase::setDragEnabled)
    .property("legendData", &ChartBase::legendData)
    .changes("legendDataChanged")
    .property("selectedChartItem", &ChartBase::selectedChartItem)
    .changes("change")
    .property("dataRegion", [](const ChartBase& chart) { return make<Rectangle>(chart.dataRegion()); })
    .silent()
    .method("updateSeries", &ChartBase::updateSeries)
    .method("refreshLegend", &ChartBase::refreshLegend)
    .method("clearSelection", &ChartBase::clearSelection)
    .style("fill", StyleType::Object)
    .style("paddingLeft", StyleType::Number, 0)
    .style("paddingRight", StyleType::Number, 0)
    .style("paddingTop", StyleType::Number, 0)
    .style("paddingBottom", StyleType::Number, 0)
    .event("change")
    .event("itemClick")
    .event("itemDoubleClick")
    .event("itemRollOver")
    .event("itemRollOut")
    .event("legendDataChanged");

// Holds elements, and lets the pointer pass.
class ChartBase::Plane : public Component {
 public:
  Plane* addPlane() {
    const auto plane = make<Plane>();
    insertChild(children_.content, plane, -1);
    return plane;
  }
  bool containsPoint(QPointF) const override { return false; }
  std::optional<QRectF> childrenClip() const override {
    // The clip reaches one pixel beyond the top, right and bottom edges, so lines drawn along them
    // are not cut.
    return clips ? std::optional(QRectF(QPointF(), ownSize()).adjusted(0, -1, 1, 1)) : std::nullopt;
  }

  bool clips = true;
};

// The background plane is added first and so lies beneath the series. Both layers are made from
// seriesArea_, so the header has to declare it before them.
ChartBase::ChartBase()
    : seriesArea_(addChrome(make<Plane>())),
      backgroundLayer_(seriesArea_->addPlane()),
      seriesLayer_(seriesArea_->addPlane()),
      pointer_(make<ChartPointer>(*this)) {}

// Defined here, where ChartPointer is complete; the header only declares it.
ChartBase::~ChartBase() = default;

void ChartBase::clipSeries(bool clip) {
  seriesArea_->clips = clip;
}

void ChartBase::setSeries(const Ref<List>& series) {
  const Ref<ChartBase> self = this;
  const Ref<List> old = std::exchange(series_, series ? series : make<List>());
  const auto isBehind = [](const Value& entry) {
    const auto* one = entry.as<Series>();
    return !one || !one->standsInFront();
  };
  // Drawing order can differ from list order. With A, B where only A stands in front, the layer
  // gets B, A, and shownSeries_ is sorted back to A, B. Entries that are not series are dropped by
  // replaceParts.
  const auto backToFront = make<List>(series_->items());
  std::ranges::stable_partition(backToFront->items(), isBehind);
  shownSeries_ = replaceParts(*seriesLayer_, shownSeries_, backToFront);
  std::ranges::sort(shownSeries_, {}, [this](const Ref<Series>& one) { return series_->indexOf(one); });
  for (const Ref<Series>& one : std::vector(shownSeries_)) one->join(chartData_);
  // Selected items may belong to series that have left. Unlike select, this sends no "change".
  clearSelection();
  updateSeries();
  announce("series"_n, old, series_);
}

std::vector<Ref<Series>> ChartBase::allSeries() const {
  const auto shown = make<List>();
  // A series that has moved to another parent no longer counts, even while shownSeries_ still
  // lists it.
  for (const Ref<Series>& series : shownSeries_)
    if (series->parent() == seriesLayer_) shown->add(series);
  return flattenSeries(shown);
}

void ChartBase::updateSeries() {
  seriesAreStale_ = true;
  invalidateDisplay();
  refreshLegend();
}

void ChartBase::dataProviderChanged() {
  chartData_ = dataProvider_.isNone() ? nullptr : toObservableList(dataProvider_);
  for (const Ref<Series>& series : std::vector(shownSeries_))
    if (series->parent() == seriesLayer_) series->join(chartData_);
  updateSeries();
}

Ref<List> ChartBase::seriesFilters() const {
  return seriesLayer_->filterList();
}

void ChartBase::setSeriesFilters(const Ref<List>& filters) {
  seriesLayer_->setFilterList(filters);
}

void ChartBase::setBackgroundElements(const Ref<List>& elements) {
  const Ref<List> old = std::exchange(backgroundElements_, elements ? elements : make<List>());
  background_ = replaceParts(*backgroundLayer_, background_, backgroundElements_);
  invalidateDisplay();
  announce("backgroundElements"_n, old, backgroundElements_);
}

void ChartBase::applySeries() {
  // The flag is cleared before the work, so a call of updateSeries from within leads to another
  // round and is not lost.
  if (!std::exchange(seriesAreStale_, false)) return;
  std::erase_if(shownSeries_, [this](const Ref<Series>& series) { return series->parent() != seriesLayer_; });
  const std::vector<Value> names = list("chartSeriesStyles"_n);
  int position = 0;
  for (const Ref<Series>& series : allSeries()) {
    // Positions run through the members of sets, and names repeat: with 3 names, position 4 takes
    // names[1].
    series->setPalettePosition(position, names.empty() ? QString() : names[position % names.size()].toText());
    ++position;
  }
  applySeriesSet(std::vector(shownSeries_));
}

// Here a set counts as one, unlike in the palette positions.
void ChartBase::applySeriesSet(const std::vector<Ref<Series>>& series) {
  for (size_t i = 0; i < series.size(); ++i) customizeSeries(*series[i], int(i));
}

void ChartBase::commitProperties() {
  Component::commitProperties();
  applySeries();
  // Follows applySeries, so that listeners who read legendData find the palette positions
  // assigned.
  if (std::exchange(legendIsStale_, false)) dispatch("legendDataChanged"_n);
}

void ChartBase::measure() {
  Component::measure();
  setMeasured(400, 400, 20, 20);
}

void ChartBase::styleChanged(Name name) {
  Component::styleChanged(name);
  // Done for every style, as chartSeriesStyles is among them and is read again only in
  // applySeries.
  updateSeries();
}

void ChartBase::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  applySeries();
  const QRectF whole(QPointF(), size);
  drawing().clear();
  if (const Ref<IFill> ground = fill("fill"_n)) {
    ground->begin(drawing(), whole);
    drawing().sharpRect(whole);
    ground->end(drawing());
  }
  // Each padding is held to half of its side, so opposite ones cannot overlap: at a width of 100,
  // a paddingLeft of 80 becomes 50.
  const auto padding = [&](Name style, double most) {
    return std::clamp(lengthOrZero(number(style)), 0.0, most);
  };
  const double width = std::max(size.width(), 0.0) / 2, height = std::max(size.height(), 0.0) / 2;
  // All that follows takes its place and size from what layOut returns, so this must come before
  // any rendering.
  dataRegion_ =
      layOut(whole.adjusted(padding("paddingLeft"_n, width), padding("paddingTop"_n, height),
                            -padding("paddingRight"_n, width), -padding("paddingBottom"_n, height)));
  seriesArea_->move(dataRegion_.x(), dataRegion_.y());
  seriesArea_->setActualSize(dataRegion_.width(), dataRegion_.height());
  for (const Ref<Component>& part : std::vector(background_)) {
    if (auto* element = dynamic_cast<ChartElement*>(part.get()))
      element->render(dataRegion_.size());
    else
      part->setActualSize(dataRegion_.width(), dataRegion_.height());
  }
  renderSeries();
  // Comes last, once the series have been rendered in their new places.
  pointer_->chartChanged();
}

void ChartBase::renderSeries() {
  for (const Ref<Series>& series : std::vector(shownSeries_))
    if (series->visible()) series->render(dataRegion_.size());
}

bool ChartBase::containsPoint(QPointF local) const {
  return QRectF(QPointF(), ownSize()).contains(local);
}

// Of two that are as near, the one on top.
Ref<HitData> ChartBase::findDataPoint(QPointF local, double sensitivity) {
  // Walks up to the chart, so a series inside a hidden or almost transparent set is not hit
  // either.
  const auto isSeen = [this](const Component* node) {
    for (; node && node != this; node = node->parent())
      if (!node->visible() || node->alpha() < 0.01) return false;
    return true;
  };
  // Series count from the corner of the data region, not from that of the chart.
  const QPointF point = local - dataRegion_.topLeft();
  sensitivity = std::clamp(lengthOrZero(sensitivity), 0.0, 1000.0);
  Ref<HitData> nearest;
  for (const Ref<Series>& series : allSeries())
    if (series->interactive() && isSeen(series))
      for (const Ref<HitData>& hit : series->findDataPoints(point.x(), point.y(), sensitivity))
        if (!nearest || hit->distance() <= nearest->distance()) nearest = hit;
  return nearest;
}

QString ChartBase::dataTipText(HitData& hit) const {
  // Held during the call, in which dataTipFunction may be replaced.
  const Ref<Function> function = dataTipFunction_;
  return function ? fromValue<QString>(function->invoke({&hit})) : hit.displayText();
}

void ChartBase::hideDataTip() {
  pointer_->hideTip();
}

Ref<List> ChartBase::legendData() const {
  const auto entries = make<List>();
  for (const Ref<Series>& series : allSeries())
    for (const Ref<LegendData>& entry : series->legendData()) entries->add(entry);
  return entries;
}

void ChartBase::refreshLegend() {
  legendIsStale_ = true;
  invalidateProperties();
}

// Null clears the selection. Without toggle, a new item replaces the others, while one that is
// selected already changes nothing and leaves the others selected too. With toggle, a selected
// item is removed, and a new one is added in Multiple mode or takes the place of the old one in
// Single mode.
void ChartBase::select(ChartItem* item, bool toggle) {
  if (selectionMode_ == ChartSelectionMode::None) return;
  // Compared with isSameAs and not by address, so another object for the same item counts as
  // selected.
  const auto isIt = [item](const Ref<ChartItem>& other) { return item && other->isSameAs(*item); };
  const bool wasSelected = std::ranges::any_of(selection_, isIt);
  if (item ? wasSelected && !toggle : selection_.empty()) return;
  if (!toggle || selectionMode_ == ChartSelectionMode::Single) selection_.clear();
  std::erase_if(selection_, isIt);
  if (item && !wasSelected) selection_.emplace_back(item);
  const std::vector<Ref<Series>> all = allSeries();
  // Sorted by series, then by index, so selectedChartItem is the last in chart order and not the
  // one picked last. Items whose series is no longer shown go to the end, where find stops.
  std::ranges::sort(selection_, {}, [&](const Ref<ChartItem>& one) {
    return std::pair(std::ranges::find(all, one->element(), &Ref<Series>::get) - all.begin(), one->index());
  });
  dispatch("change"_n);
}

Ref<Component> ChartBase::createDragImage() {
  const auto image = make<Component>();
  // An item without a series, or whose series gives no copy, is left out, so the image can be
  // empty.
  for (const Ref<ChartItem>& item : std::vector(selection_))
    if (const Ref<Component> copy = item->element() ? item->element()->copyItemRenderer(*item) : nullptr)
      image->addChrome(copy)->setActualSize(item->bounds().width(), item->bounds().height());
  return image;
}

}  // namespace sarvik
