/*
 * Connects a series with its data, styles and legend. The data is its own dataProvider or else the
 * list given to join(), and follow() moves the listener from the old list to the new one. Later
 * changes of that list arrive in listChanged(), where a subclass may absorb them cheaply;
 * otherwise everything is read again. Styles that are undefined fall back to the palette position,
 * and changes of style are passed on to the chart and its legend.
 */
#include "toolkit/charts/base/series.h"

#include "core/class_info.h"
#include "toolkit/charts/base/chart_base.h"
#include "toolkit/charts/renderers/series_colors.h"
#include "toolkit/charts/series/stacked_series.h"

namespace sarvik {

KV_REGISTER(Series, ChartElement, "mx.charts.chartClasses")
    .property("dataProvider", &Series::dataProvider, &Series::setDataProvider)
    .method("findDataPoints", &Series::listDataPoints)
    .style("fill", StyleType::Object)
    .style("stroke", StyleType::Object)
    .style("itemRenderer", StyleType::Class)
    .style("legendMarkerRenderer", StyleType::Class);

void Series::setDataProvider(const Value& data) {
  assign(dataProvider_, data, "dataProvider"_n, [this] {
    // Clearing the provider returns the series to the list it inherited, if that still exists.
    follow(dataProvider_.isNone() ? Ref(inheritedData_.get()) : toObservableList(dataProvider_));
  });
}

void Series::join(ObservableList* inheritedData) {
  // Remembered even while the series has its own provider, so that it is at hand once that is
  // cleared. Joining again with the list already followed does nothing more, which spares a full
  // new reading at each update of the chart.
  inheritedData_ = inheritedData;
  if (dataProvider_.isNone() && data_ != inheritedData) follow(inheritedData);
}

void Series::follow(Ref<ObservableList> data) {
  const Listener listener(this, &Series::listChanged);
  if (data_) data_->removeEventListener("collectionChange"_n, listener);
  data_ = std::move(data);
  if (data_) data_->addEventListener("collectionChange"_n, listener);
  invalidateData();
  dataChanged();
}

void Series::listChanged(CollectionEvent& event) {
  // Suits data that moves through a window, where items leave at the front and arrive at the end.
  // Removal elsewhere, and other kinds of change, always invalidate. For an addition the subclass
  // gets the position and decides: false means that it could not keep up.
  const bool hasFollowed = event.kind() == CollectionEvent::Kind::Remove
                               ? event.position() == 0 && firstItemRemoved()
                               : event.kind() == CollectionEvent::Kind::Add && itemAppended(event.position());
  if (!hasFollowed) invalidateData();
  dataChanged();
}

void Series::dataChanged() {
  motion_.dataChanged();
}

void Series::parentChanged(Component* parent) {
  ChartElement::parentChanged(parent);
  // Without a parent the inherited list no longer applies. A series with its own provider goes on
  // following that.
  if (!parent) join(nullptr);
}

void Series::setVisible(bool visible) {
  if (visible == this->visible()) return;
  ChartElement::setVisible(visible);
  // The chart lays out its series anew, since showing or hiding one can change the slots and
  // stacks of the others.
  if (ChartBase* holder = chart()) holder->updateSeries();
}

void Series::setPalettePosition(int position, const QString& styleName) {
  if (palettePosition_ == position && paletteStyleName_ == styleName) return;
  palettePosition_ = position;
  paletteStyleName_ = styleName;
  invalidateRendering();
}

Value Series::getStyle(Name name) const {
  const Value value = ChartElement::getStyle(name);
  // The default position of -1 stands for a series without a palette, whose undefined styles stay
  // undefined.
  return value.isUndefined() && palettePosition_ >= 0 ? paletteStyle(name) : value;
}

Value Series::paletteStyle(Name name) const {
  // A declared palette style comes before the built-in colors, name by name: one that declares
  // only "fill" still gets its "lineStroke" from seriesColor().
  if (!paletteStyleName_.isEmpty())
    if (const StyleDeclaration* styles = StyleSheet::instance().find(u'.' + paletteStyleName_))
      if (const Value* value = styles->find(name)) return *value;
  const uint32_t color = seriesColor(palettePosition_);
  if (name == "fill"_n) return make<SolidColor>(color);
  if (name == "areaFill"_n) return make<SolidColor>(color, 0.45);
  if (name == "lineStroke"_n) return make<Stroke>(color, 2);
  if (name == "areaStroke"_n) return make<Stroke>(color, 1.5);
  return {};
}

void Series::styleChanged(Name name) {
  ChartElement::styleChanged(name);
  invalidateChart();
  // The two effects change how data moves, not how the legend looks, so the legend is left alone.
  if (name != "showDataEffect"_n && name != "hideDataEffect"_n) legendDataChanged();
}

uint32_t Series::mainColor() const {
  return colorOf(fill("fill"_n), seriesColor(palettePosition_));
}

Value Series::itemRendererStyle() const {
  const Value style = getStyle("itemRenderer"_n);
  return style.isUndefined() ? Value(standardItemRenderer()) : style;
}

Ref<Component> Series::copyItemRenderer(ChartItem& item) {
  const Ref<Component> copy = renderers_.create();
  if (!copy) return nullptr;
  if (auto* renderer = dynamic_cast<IDataRenderer*>(copy.get())) renderer->setData(&item);
  copy->move(item.bounds().x(), item.bounds().y());
  copy->setWidth(item.bounds().width());
  copy->setHeight(item.bounds().height());
  return copy;
}

Ref<List> Series::listDataPoints(double x, double y, double sensitivity) {
  // One test covers all three: a NaN or an infinity in any of them makes the sum NaN or infinite.
  if (!std::isfinite(x + y + sensitivity)) return make<List>();
  return listOf(findDataPoints(x, y, sensitivity));
}

Ref<HitData> Series::hitOn(Ref<ChartItem> item, double distance) const {
  auto hit = make<HitData>();
  hit->setChartItem(item);
  hit->setDistance(distance);
  hit->setX(item->x());
  hit->setY(item->y());
  hit->setContextColor(colorOf(item->fill(), mainColor()));
  return hit;
}

// Not by the style "itemRenderer": whole components make no sense at the size of a marker.
Ref<Component> Series::createLegendMarker() {
  return createRenderer(standardItemRenderer() ? *standardItemRenderer() : BoxItemRenderer::staticClass(),
                        *this);
}

std::vector<Ref<LegendData>> Series::legendData() {
  auto entry = make<LegendData>();
  entry->setLabel(displayName_);
  entry->setElement(this);
  entry->setFill(make<SolidColor>(mainColor()));
  // Runs when a marker is wanted, so it reads the style as it is then. The weak reference keeps
  // the factory from holding the series alive, and it returns none once the series is gone.
  entry->setMarker(factoryOf([series = WeakRef(this)]() -> Ref<Object> {
    if (!series) return nullptr;
    const Ref<Component> own = createRenderer(series->getStyle("legendMarkerRenderer"_n), *series);
    return own ? own : series->createLegendMarker();
  }));
  return {entry};
}

void Series::legendDataChanged() {
  if (ChartBase* holder = chart()) holder->refreshLegend();
}

// Sets within sets are opened too, in order: A, a set of B and C, then D gives A, B, C, D. Entries
// that are no series arrive as null and are dropped.
static void addFlattened(std::vector<Ref<Series>>& flat, const Ref<Series>& series) {
  if (auto* set = dynamic_cast<StackedSeries*>(series.get()))
    for (const Ref<Series>& member : set->members()) addFlattened(flat, member);
  else if (series)
    flat.push_back(series);
}

std::vector<Ref<Series>> flattenSeries(const List* series) {
  std::vector<Ref<Series>> flat;
  if (series)
    for (const Value& entry : *series) addFlattened(flat, entry.as<Series>());
  return flat;
}

}  // namespace sarvik
