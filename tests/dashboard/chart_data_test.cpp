/*
 * Tests two things a chart derives from its series: the data interval of its date axis and the
 * order of its categories. Both are read from a chart whose series and axis renderers are lists of
 * objects with members set by name. The axis or the category list is then inspected for the
 * result.
 */
#include "dashboard/charts/chart_data.h"

#include <gtest/gtest.h>

#include "core/class_info.h"
#include "core/record.h"
#include "dashboard/chart_parts.h"
#include "dashboard/dashboard_parts.h"
#include "kvml/test_components.h"

namespace sarvik {
namespace {

using namespace parts;

Value listOf(std::vector<Value> items) {
  return make<ObservableList>(std::move(items));
}

// Has just the members that these tests set on a chart.
class Chart : public Component {
  KV_OBJECT(Chart)
  KV_MEMBER(Value, series, setSeries)
  KV_MEMBER(Value, horizontalAxisRenderers, setRenderers)
  KV_MEMBER(QString, seriesSortType, setSeriesSortType, "none")
};
KV_REGISTER(Chart, Component, "test");

// Builds a series whose data provider belongs to a history with the given interval in minutes. The
// type of the series matters, as line series are passed over.
template <class Series = KvColumnSeries>
Value history(double minutes) {
  const auto history = make<SarvikValueSeries>();
  history->setInterval(QString::number(minutes));
  return with<Series>({{"dataProvider", history->series()}, {"history", history}});
}

TEST(ChartData, StepsAsItsFinestHistory) {
  auto container = make<Wrapper>();
  auto chart = make<Chart>();
  const auto axis = with<KvDateTimeAxis>({});
  chart->setRenderers(listOf({with({{"axis", axis}})}));
  const auto detect = [&](std::vector<Value> series) {
    chart->setSeries(listOf(std::move(series)));
    doAutodetectDataInterval(*chart, true, [](const QString& key) { return key.toDouble(); });
    // Members that were never set read as "undefined", so an untouched axis gives the word twice.
    return axis->get("sarvikDataInterval").toText() + axis->get("sarvikDataUnits").toText();
  };
  EXPECT_EQ(detect({history(60)}), "undefinedundefined") << "not on a dashboard";
  container->add(chart);
  // 15 is the smallest interval that counts: 0 is no interval, and the 1 belongs to a line series.
  EXPECT_EQ(detect({history(60), history(15), history(0), history<KvLineSeries>(1)}), "15minutes");
  EXPECT_EQ(detect({history(120)}), "2hours");
  // Nothing here yields an interval, so the axis keeps the "2hours" of the previous call.
  EXPECT_EQ(detect({history<KvLineSeries>(1), with<KvColumnSeries>({})}), "2hours") << "none shows a history";
}

TEST(ChartData, SortsCategoriesAfterTheFirstSeries) {
  ManualClock clock;
  auto chart = make<Chart>();
  const auto category = [](const char* ord) { return with({{"absoluteNodeOrd", ord}}); };
  const Value categories = listOf({category("a"), category("b")});
  const auto axis = with<CategoryAxis>({{"categoryField", "place"}, {"dataProvider", categories}});
  chart->setRenderers(listOf({with({{"axis", axis}})}));
  const Value data = listOf(
      {with({{"absoluteNodeOrd", "a"}, {"rawValue", 2}}), with({{"absoluteNodeOrd", "b"}, {"rawValue", 1}})});
  const auto first = with({{"parent", chart}, {"dataProvider", data}}), second = with({{"parent", chart}});
  chart->setSeries(listOf({first, second}));
  const auto order = [&] {
    // The clock moves on first, so that a sort put off for a moment has run before the list is
    // read.
    clock.advance(20);
    return categories.as<ObservableList>()->getItemAt(0).object()->get("absoluteNodeOrd").toText();
  };
  sortCategoriesAfterDataChange(*first);
  EXPECT_EQ(order(), "a") << "nobody asked for an order";
  chart->setSeriesSortType("ascending");
  // Only the first series of the chart may start a sort, so this call leaves the order alone.
  sortCategoriesAfterDataChange(*second);
  EXPECT_EQ(order(), "a");
  sortCategoriesAfterDataChange(*first);
  // The value of b is 1 and that of a is 2, so ascending order puts b first.
  EXPECT_EQ(order(), "b");
  // The series name the chart as their parent and the chart holds them; emptying the member breaks
  // this ring of references.
  chart->setSeries({});
}

}  // namespace
}  // namespace sarvik
