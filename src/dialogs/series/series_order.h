#pragma once

#include "charts/binders/bound_series.h"

// Changes of the order of a chart's series and categories. Each reaches the chart at once.
namespace sarvik {

// --- series; one that the chart no longer holds is left alone ---
bool canMoveSeries(ChartBase& chart, const Series& series, int step);  // within its own list
void moveSeries(ChartBase& chart, Series& series, int step);
void moveSeriesToEnd(ChartBase& chart, Series& series);  // of the chart's own list

enum class SeriesDrop { Refused, MoveObject, CreateGroup };
SeriesDrop detectSeriesDrop(ChartBase& chart, Series& dragged, Series& target, bool wantsGroup);
void moveSeriesOnto(ChartBase& chart, Series& dragged, Series& target);
Ref<StackedSeries> groupSeries(ChartBase& chart, Series& dragged, Series& target);  // none for other kinds

// --- categories ---
Ref<ObservableList> categoriesOf(const ChartBase& chart);  // a pie's items, or those of the axis; or none
void reorderCategories(ChartBase& chart, const std::vector<Value>& order);  // their values move along
void renameCategory(ChartBase& chart, Object& category, int index, const QString& name);

std::vector<Value> sortedByName(std::vector<Value> items, bool ascending);

}  // namespace sarvik
