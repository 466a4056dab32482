/*
 * Measures the processor time that column and area charts take from a change of data or width to a
 * settled picture. The rig shows one chart without data; a section then hands it an axis, series
 * or rows inside a lambda, and the rig times that lambda together with the pictures that follow
 * it. The item count of the first series is checked before a time is returned, so a chart that
 * dropped items ends in an error and not in a good figure. In the table section the rows reach the
 * chart through a table sheet and the query bound to it.
 */
#include <numeric>
#include "charts/tables/table_query.h"
#include "dashboard/section.h"
#include "measure.h"
#include "rig/documents.h"
#include "rig/rig.h"
#include "toolkit/charts/axes/category_axis.h"
#include "toolkit/charts/cartesian/cartesian_chart.h"
#include "toolkit/charts/series/column_series.h"
#include "toolkit/charts/series/line_series.h"
#include "toolkit/passes.h"

namespace sarvik {
namespace {

constexpr int categoryCount = 10'000;

// A column chart in its wrapper that fills the screen.
class ColumnRig : public Rig {
 public:
  // The members land beside the chart, inside its wrapper. The percent signs of the widths are
  // followed by a quote and not by a digit, so arg() leaves them alone. Waiting and painting here
  // keeps start-up work out of the first measurement.
  explicit ColumnRig(const QString& wrapperMembers = {}) {
    show(storedDashboard(
        QStringLiteral(R"(<components:SarvikComponentContainer id="box" width="1280" height="800">
                            <components:KvColumnChart id="chart" width="100%" height="100%"/>%1
                          </components:SarvikComponentContainer>)")
            .arg(wrapperMembers)));
    wait(1000);
    picture();
  }

  CartesianChart& chart() const { return find<CartesianChart>("chart"); }
  Ref<ChartItem> lastItem() const { return chart().allSeries().at(0)->itemAt(categoryCount - 1); }

  // Processor time until the change is painted, with `items` in the first series.
  double untilShown(int items, const std::function<void()>& change, int runs = 1) {
    // A change may leave work to later passes, so pictures are taken until none is pending. The
    // first one is taken even if the passes are idle already.
    const auto work = [&] {
      change();
      do picture();
      while (!Passes::instance().isIdle());
    };
    const double time = measure::best(runs, work, measure::processorTime);
    // This is checked once, after the last run, so a change that adds items must pass the count it
    // ends with.
    if (const int shown = chart().allSeries().at(0)->itemCount(); shown != items)
      throw Error(QStringLiteral("The chart shows %1 items").arg(shown));
    if (const QString file = qEnvironmentVariable("SARVIK_PICTURE"); !file.isEmpty()) picture().save(file);
    return time;
  }
};

// The power swings slowly around 50, with a jagged part of 0 to 19 on top. Since 7919 leaves 19
// when divided by 20, index 0 gives 50, index 1 about 69 and index 2 about 68.
Value rowAt(const Value& name, int index) {
  return Record::of({{"name", name}, {"power", 50 + 30 * std::sin(index / 700.0) + index * 7919 % 20}});
}

// The shift moves the numbers along while the names stay, which gives rows that differ only in
// their power.
Ref<ObservableList> namedRows(const QString& prefix, int shift = 0) {
  std::vector<Value> rows;
  for (int i = 0; i < categoryCount; ++i) rows.push_back(rowAt(prefix + QString::number(i), i + shift));
  return make<ObservableList>(std::move(rows));
}

// The caller keeps the list, and several series may share it.
template <class Kind>
Ref<Kind> powerSeries(const Ref<ObservableList>& rows) {
  auto series = make<Kind>();
  series->setXField("name");
  series->setYField("power");
  series->setDataProvider(rows);
  return series;
}

const Section listedCategories("categories", [] {
  std::printf("10,000 categories from a list\n");
  ColumnRig rig;
  const Ref<ObservableList> rows = namedRows("Room ");
  const auto show = [&] {
    const auto axis = make<CategoryAxis>();
    axis->setCategoryField("name");
    axis->setDataProvider(rows);
    rig.chart().setHorizontalAxis(axis);
    rig.chart().setSeries(make<List>(std::vector<Value>{powerSeries<ColumnSeries>(rows)}));
  };
  measure::print("  first picture", rig.untilShown(categoryCount, show), "ms", "16");
  // At another width, since what is drawn as before is not painted.
  const auto repaint = [&] { rig.chart().setWidth(rig.chart().width() - 1); };
  // The width shrinks by one in each of the 20 runs, so no run meets the size of the one before.
  measure::print("  laid out and painted again", rig.untilShown(categoryCount, repaint, 20), "ms", "16");
});

const Section tableCategories("categories-table", [] {
  std::printf("10,000 categories from a table\n");
  ColumnRig rig(R"(
      <components:dynamicProperties><datatypes:SarvikParentedCollection>
        <dynamicProperty:DynamicProperty id="holder" name="t" type="TableDataEditor" displayType="Table" enumeration="">
          <dynamicProperty:value><datatypes:KvTableData><datatypes:KvTableSheet/></datatypes:KvTableData></dynamicProperty:value>
        </dynamicProperty:DynamicProperty>
      </datatypes:SarvikParentedCollection></components:dynamicProperties>
      <components:sarvikQueries><mx:ArrayCollection>
        <datatypes:TableQuery table="{holder.value}" sarvikComponentContainer="{box}" nameField="name"
            valueField="power" xAxisType="CategoryAxis" yAxisType="LinearAxis" yAxisName="kW"/>
      </mx:ArrayCollection></components:sarvikQueries>)");
  // Serves as the shift of the next rows, so that no two fillings carry the same numbers.
  int rowsFilled = 0;
  // The chart shows the rows at once, and gets their live values over the frames that follow.
  const auto fillWith = [&](const char* what, const QString& prefix) {
    const Ref<ObservableList> rows = namedRows(prefix, rowsFilled++);
    const auto fill = [&] {
      rig.find<KvTableSheet>("box.dynamicProperties.0.value.0")
          .assign(rows, KvTableColumn::listOf({"name", "power"}));
      rig.frame();  // the table tells of it, and the query follows on the next one
    };
    const double first = rig.untilShown(categoryCount, fill);
    // The count alone cannot tell new rows from old ones, as there are 10,000 either way. The last
    // power can: its jagged part is 1 in the first filling and 0 in the second.
    if (rig.lastItem()->yValue().toNumber() !=
        rows->getItemAt(categoryCount - 1).object()->get("power").toNumber())
      throw Error(QStringLiteral("The chart shows other rows"));
    // The last item stands for all: once its item is an object, the live values have arrived. An
    // empty change times nothing but the frame itself.
    std::vector<double> frames;
    while (!rig.lastItem()->item().isObject()) frames.push_back(rig.untilShown(categoryCount, [] {}));
    std::printf("  %s\n", what);
    measure::print("    the picture", first, "ms", "16");
    measure::print("    the longest frame after it", std::ranges::max(frames), "ms", "16");
    measure::print("    all of these frames", std::reduce(frames.begin(), frames.end()), "ms");
  };
  fillWith("first rows", "Room ");
  fillWith("the same names with other numbers", "Room ");
  fillWith("all rows replaced", "Desk ");
});

const Section stackedAreas("stacked", [] {
  std::printf("10 stacked areas of 100,000 samples\n");
  ColumnRig rig;
  constexpr int seriesCount = 10;
  int count = 0;
  const auto rows = make<ObservableList>();
  // The number of the row is its name as well, and count stays the index of the next row for the
  // appending below.
  for (; count < 100'000; ++count) rows->addItem(rowAt(count, count));
  const auto show = [&] {
    const auto series = make<List>();
    for (int i = 0; i < seriesCount; ++i) series->add(powerSeries<AreaSeries>(rows));
    rig.chart().setType(StackType::Stacked);
    rig.chart().setSeries(series);
  };
  measure::print("  first picture", rig.untilShown(count, show), "ms");
  const auto append = [&] {
    // All ten series read this one list, so a single added row lengthens each of them.
    rows->addItem(rowAt(count, count));
    ++count;
  };
  constexpr int rounds = 20;
  // The expected count is worked out before the first run: 100,000 plus one row for each of 20
  // runs makes 100,020.
  measure::print("  one sample appended to each", rig.untilShown(count + rounds, append, rounds), "ms");
});

}  // namespace
}  // namespace sarvik
