#pragma once

#include "live/values/value_collection.h"
#include "live/values/value_series.h"
#include "toolkit/charts/cartesian/axis_chart.h"
#include "toolkit/charts/series/stacked_series.h"

// How the series of a dashboard's charts hang on their data and their axes: by bindings, which documents
// keep.
namespace sarvik {

// --- data ---
Object* sourceOf(const Series& series);  // of the binding of its `dataProvider`; none without one
SarvikValueCollection* collectionOf(const Series& series);
SarvikValueSeries* boundHistoryOf(const Series& series);
SarvikValue* firstValueOf(const Series& series);  // of its collection
void showSource(Series& series, Object& source);  // a history or a collection, in place of what it showed
void releaseSource(Series& series);
Series* findSeries(const List* series, const Object* source);  // the first that shows it, also within sets

std::vector<Ref<SarvikValue>> valuesIn(const ObservableList* list);
std::vector<Ref<SarvikValueCollection>> collectionsIn(const ObservableList* providers);
// Many leave in one go, which the list announces as a reset.
void removeEntries(ObservableList& list, const std::function<bool(const Value&)>& leaves);

// --- places ---
struct SeriesPlace {
  Ref<ChartBase> chart;
  Ref<StackedSeries> set;  // none: the chart's own list
  size_t index;

  static std::optional<SeriesPlace> of(const Series& series, ChartBase& chart);
  std::vector<Value> entries() const;  // of the list that the series stands in
  void setEntries(std::vector<Value> entries) const;
  void replaceBy(Series* other) const;  // none takes the series out
};
void appendSeries(ChartBase& chart, Series& series);
std::vector<Ref<CartesianSeries>> cartesianSeriesOf(const ChartBase& chart);  // with members for sets

// --- axes ---
Name axisProperty(Dimension dimension);
Axis* heldAxis(const CartesianSeries& series, Dimension dimension);  // its own, not its set's or chart's
// Its own, else the chart's.
Axis* shownAxis(const AxisChart& chart, const CartesianSeries& series, Dimension dimension);
void shareAxis(CartesianSeries& series, Dimension dimension, Axis& axis);
void unbindAxes(Series& series);  // the horizontal and the vertical one

}  // namespace sarvik
