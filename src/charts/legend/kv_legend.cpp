/*
 * Keeps a legend in step with a chart, a gauge or a plain list of entries. setDataProvider()
 * listens to the source and fills the inner legend through one of the two populate methods; later
 * changes arrive in entriesChanged(), at once for a gauge and after a pause for a chart. Apart
 * from the entries, the bar takes over text styles from the chart and limits its own height by
 * that of its parent, which it therefore watches for resizing.
 */
#include "charts/legend/kv_legend.h"

#include "core/listening.h"
#include "dashboard/metadata/class_features.h"

namespace sarvik {

// Children are not serialized, as the constructor makes the inner legend. The data provider reacts
// to every write, so that setting the same chart again refreshes the entries.
KV_REGISTER(KvLegend, HBox, "com.tolvane.sarvik.components")
    .element("components", "KvLegend")
    .feature(ShouldSerializeChildren{false})
    .property("dataProvider", &KvLegend::dataProvider, &KvLegend::setDataProvider)
    .everyWrite()
    .bindingOnly()
    .property("chart", &KvLegend::chart)
    .property("gauge", &KvLegend::gauge)
    .property("legend", &KvLegend::legend)
    .method("populateLegendData", &KvLegend::populateLegendData)
    .method("populateLegendDataForGauge", &KvLegend::populateLegendDataForGauge)
    .method("getAllSeries", &KvLegend::getAllSeries)
    .style("backgroundAlpha", StyleType::Number, 0)
    .style("verticalAlign", StyleType::Text, "middle");

Ref<Component> IGaugeLegendSource::createLegend() const {
  return make<KvLegend>();
}

KvLegend::KvLegend() {
  setPercentWidth(100);
  legend_->setPercentWidth(100);
  legend_->setDirection(QStringLiteral("horizontal"));
  addChild(legend_);
}

void KvLegend::setDataProvider(const Value& source) {
  // A node that contains this legend is refused as its source.
  if (const auto* holder = source.as<Node>(); holder && holder->contains(this)) return;
  const Listener changed(this, &KvLegend::entriesChanged);
  // chart() and gauge() still speak of the old source here, so its listener must go before the
  // assignment.
  if (chart() || gauge()) dataProvider_.object()->removeEventListener("legendDataChanged"_n, changed);
  // A refill still pending was meant for the old source.
  update_.cancel();
  assign(dataProvider_, source, "dataProvider"_n);
  if (!chart() && !gauge()) return legend_->setDataProvider(dataProvider_);
  dataProvider_.object()->addEventListener("legendDataChanged"_n, changed);
  // Each of the two does nothing if the source is of the other kind.
  populateLegendData();
  populateLegendDataForGauge();
}

void KvLegend::entriesChanged() {
  constexpr double rest = 500;  // milliseconds
  if (gauge()) return populateLegendDataForGauge();
  // Every event restarts the wait: with events at 0, 300 and 600 ms the legend is filled once, at
  // 1100 ms.
  update_.cancel();
  update_ = after(rest, this, [this] { populateLegendData(); });
}

void KvLegend::parentChanged(Component* parent) {
  HBox::parentChanged(parent);
  // The largest height depends on the parent's height, so a resize there calls for a new
  // measurement.
  moveListeners(holder_, parent, {{"resize"_n, {this, &KvLegend::invalidateSize}}});
  holder_ = parent;
}

// Beside its chart, in a place of a given height.
double KvLegend::largestHeight() const {
  constexpr double share = 0.4;
  constexpr double infinite = std::numeric_limits<double>::infinity();
  const auto* shown = dataProvider_.as<Node>();
  // There is a limit only if the parent also holds the chart or gauge and already has a height.
  if (!holder_ || !shown || !holder_->contains(shown) || holder_->height() <= 0) return infinite;
  // A parent sized by its contents sets no limit, since its height would in turn depend on this
  // legend.
  const bool isGiven = !std::isnan(holder_->explicitHeight()) || !std::isnan(holder_->percentHeight());
  const double row = legend_->items().empty() ? 0 : legend_->items().front()->height();
  // A parent 300 high allows 120. One only 40 high would allow 16, but a row of 20 still gets its
  // 20.
  return isGiven ? std::max(std::floor(share * holder_->height()), row) : infinite;
}

void KvLegend::measure() {
  HBox::measure();
  const double most = largestHeight();
  // The minimum is lowered too, or it could keep the bar above the limit.
  if (measuredHeight() > most) setMeasured(measuredWidth(), most, measuredMinWidth(), most);
}

void KvLegend::styleChanged(Name name) {
  HBox::styleChanged(name);
  // A change without a name may concern both styles.
  if (!name || name == "fontSize"_n || name == "color"_n) followChart();
}

void KvLegend::followChart() {
  for (const Name style : {"fontSize"_n, "color"_n}) {
    // The chart's style is copied only while the bar has none of its own. Once it has, or the
    // chart loses its style, the copy is cleared from the inner legend.
    const Value* given = chart() && !styles().given(style) ? chart()->styles().given(style) : nullptr;
    if (given)
      legend_->setStyle(style, *given);
    else if (legend_->styles().given(style))
      legend_->clearStyle(style);
  }
}

Ref<List> KvLegend::getAllSeries(const List* series) const {
  return listOf(flattenSeries(series));
}

void KvLegend::populateLegendData() {
  // This call does the work of a pending one.
  update_.cancel();
  if (!chart()) return;
  followChart();
  const Ref<List> entries = chart()->legendData();
  auto shown = make<List>();
  // Entries of invisible elements are left out. A series hidden by a click has alpha 0 but is
  // still visible in this sense, so its item stays and can bring it back.
  for (const Value& item : *entries)
    if (const auto* entry = item.as<LegendData>();
        entry && (!entry->element() || entry->element()->visible()))
      shown->add(item);
  legend_->setDataProvider(shown);
}

void KvLegend::populateLegendDataForGauge() {
  if (const auto* source = dataProvider_.as<IGaugeLegendSource>())
    legend_->setDataProvider(source->legendData());
}

}  // namespace sarvik
