/*
 * Drives charts that are bound to the rows of a table through queries, and checks what they show
 * after the rows, the columns, the axes or the chart itself have changed. A test builds a widget
 * with showTable, which keeps a table of one sheet in a dynamic property that the queries bind to
 * as {holder.value}. After that, fill replaces the rows and waits, while write stops after one
 * frame so that a test can look into or disturb an update under way. Results are read back as
 * short strings: shown comes from the bound values, categories and itemCounts from the chart.
 */
#include "charts/tables/table_query.h"

#include <ctime>

#include "charts/tables/dynamic_table_query.h"
#include "dashboards/charts/binder_test.h"
#include "toolkit/charts/axes/numeric_axis.h"

namespace sarvik {
namespace {

// The widget shows a table of the columns name, ts, a and b.
struct TableQueries : BinderTest {
  // The query text is pasted in as markup, so several queries can be passed as one string, one
  // after another. Their series then share the table, as with the columns a and b.
  void showTable(const QString& widget, const QString& query, const QString& lines) {
    showChart(widget, QString(R"(<components:dynamicProperties><datatypes:SarvikParentedCollection>
        <dynamicProperty:DynamicProperty id="holder" name="t" type="TableDataEditor" displayType="Table" enumeration="">
          <dynamicProperty:value><datatypes:KvTableData><datatypes:KvTableSheet/></datatypes:KvTableData></dynamicProperty:value>
        </dynamicProperty:DynamicProperty></datatypes:SarvikParentedCollection></components:dynamicProperties>
        <components:sarvikQueries><mx:ArrayCollection>%1</mx:ArrayCollection></components:sarvikQueries>)")
                          .arg(query));
    // The rows come after the chart, so they reach the queries as a change of a table that was
    // empty when it was bound.
    fill(lines);
  }
  static QString rowQuery(const QString& fields = R"(nameField="name" valueField="a")",
                          const QString& x = "CategoryAxis", const QString& y = "LinearAxis") {
    return QString(R"(<datatypes:TableQuery table="{holder.value}" sarvikComponentContainer="{box}" %1
                      xAxisType="%2" yAxisType="%3" yAxisName="kW"/>)")
        .arg(fields, x, y);
  }
  // The filter script lets through columns whose name has one letter: of name, a, b and ts these
  // are a and b, so two series are expected where a row query gives one.
  static QString columnQuery(const QString& element, const QString& sample) {
    return QString(
               R"(<datatypes:%1 queryId="q" sheetid="0" table="{holder.value}" sarvikComponentContainer="{box}"
                      columnsFilterScript="column.name.length == 1"><datatypes:sampleDataItem>%2</datatypes:sampleDataItem></datatypes:%1>)")
        .arg(element, sample);
  }
  // Looked up by its path at each call and not kept, so that it belongs to the widget shown at
  // that moment.
  KvTableSheet& sheet() const { return find<KvTableSheet>("box.dynamicProperties.0.value.0"); }
  // "A,1,2 B,3,4"
  void fill(const QString& lines, const QStringList& columns = {"name", "a", "b", "ts"}) {
    write(lines, columns);
    // The wait goes by characters, not rows: 200 rows such as "a0,1,2 " make 1400 characters and
    // get one second, 1600 rows make 11200 and get five.
    wait(lines.size() > 5000 ? 5000 : 1000);
  }
  // Spaces part the rows and commas the cells, so a cell cannot hold either. A row may have fewer
  // cells than there are columns, but not more, because the place of a cell is the index into
  // columns. An empty cell between commas keeps its place as an empty text: "A,,,x" puts x into
  // the fourth column.
  void write(const QString& lines, const QStringList& columns = {"name", "a"}) {
    std::vector<Value> rows;
    for (const QString& line : lines.split(u' ', Qt::SkipEmptyParts)) {
      const auto row = make<Record>();
      const QStringList cells = line.split(u',');
      for (int place = 0; place < cells.size(); ++place) row->set(columns[place], cells[place]);
      rows.emplace_back(row);
    }
    sheet().assign(make<List>(std::move(rows)), KvTableColumn::listOf(columns));
    frame();  // the table tells of it
  }
  // Names count from 0 whatever first is, and only the values are shifted: crowd("a", 3, 7) gives
  // "a0,7 a1,8 a2,9 ", with a space at the end that comparisons have to allow for.
  static QString crowd(const char* prefix, int count, int first = 0) {
    QString lines;
    for (int i = 0; i < count; ++i) lines += QString("%1%2,%3 ").arg(prefix).arg(i).arg(first + i);
    return lines;
  }
  // Charts keep their values in collections, of which this reads the first, so with two queries it
  // speaks for the first series. Where there is no collection, as with needles or labels, the
  // values are taken from the providers themselves.
  std::vector<Ref<SarvikValue>> values() const {
    const auto collections = collectionsIn(box().sarvikDataProviders());
    return valuesIn(collections.empty() ? box().sarvikDataProviders().get() : collections[0].get());
  }
  // The order is that of the bound values, which need not be that of the rows, since a value that
  // outlives a change stays ahead of the new ones.
  QString shown() const {
    QStringList texts;
    for (const Ref<SarvikValue>& value : values()) texts += textOf(value, "xValue") + '=' + value->value();
    return texts.join(u' ');
  }
};

TEST_F(TableQueries, RowsAreCategoriesAndAnEmptySheetKeepsTheSeries) {
  for (const char* widget :
       {"KvColumnChart", "KvBarChart", "KvLineChart", "KvAreaChart", "KvRadarChart", "KvColumnChart3D"}) {
    SCOPED_TRACE(widget);
    // A cell need not be a plain number: on counts as 1, x as 0, and further down 2.5kW as 2.5.
    showTable(widget, rowQuery(), "B,1 A,on C,x");
    const Dimension along = widget == QString("KvBarChart") ? Dimension::Vertical : Dimension::Horizontal;
    EXPECT_EQ(shown(), "B=1 A=1 C=0");
    reopen();
    EXPECT_EQ(categories(along), "B,A,C");
    // From here on the axis follows the order of the rows, D before A, while the values stay in
    // their own order, A before D.
    axisOf(0, along)->set("keepDataSort", true);
    // This is the value of A. It has to survive the next fill as the same object and move up to
    // place 0, because B, which stood before it, is gone. The weak reference makes sure that the
    // test does not keep it alive.
    const WeakRef<SarvikValue> kept = values()[1];
    const WeakRef<Series> drawn = &series(0);
    fill("D,4 A,2.5kW");
    EXPECT_EQ(shown(), "A=2.5 D=4");
    EXPECT_EQ(values()[0], kept.get());
    EXPECT_EQ(categories(along), "D,A");
    fill("");
    // Without rows the series is hidden and not removed, which is why the next row can be drawn by
    // the very same object.
    EXPECT_EQ(seriesNames(), "(hidden)");
    EXPECT_EQ(categories(along), "");
    fill("D,3");
    EXPECT_EQ(shown(), "D=3");
    EXPECT_EQ(seriesNames(), "a");
    EXPECT_EQ(categories(along), "D");
    EXPECT_EQ(&series(0), drawn.get());
  }
}

TEST_F(TableQueries, RowsOfOneNameGetACategoryEachWhichASecondSeriesShares) {
  showTable("KvColumnChart", rowQuery() + rowQuery(R"(nameField="name" valueField="b")"),
            "A,1,2 B,3,4 A,5,6 A,7,8");
  // The first round writes the rows again unchanged; the second swaps places, yet the categories
  // stay A,B,A,A because the values found by their names keep theirs.
  for (const char* lines : {"A,1,2 B,3,4 A,5,6 A,7,8", "A,1,2 A,3,4 B,5,6 A,7,8"}) {
    fill(lines);
    EXPECT_EQ(categories(), "A,B,A,A");
    for (const size_t index : {0, 1}) {
      QSet<QString> keys;
      for (const Ref<SarvikValue>& value : valuesIn(collectionOf(series(index)))) keys += value->categoryID();
      // Three of the four rows are named A, so the name alone cannot be the key. Had the second
      // series made its own keys, the axis would list eight categories and not four.
      EXPECT_EQ(keys.size(), 4);
    }
    EXPECT_EQ(itemCounts(), "4,4");
  }
  chart().set("seriesSortType", "descending");
  wait(100);
  EXPECT_EQ(categories(), "A,B,A,A");
  // Sorting reorders the items but not the axis. Column a holds 1, 3, 5 and 7 by now, so the
  // largest, 7, comes first.
  EXPECT_EQ(series(0).itemAt(0)->yValue().toNumber(), 7);
}

// A search for each row would make eight times the rows cost sixty-four times as much.
TEST_F(TableQueries, TakeTimeInProportionToTheirRows) {
  // With 3 names hundreds of rows share one; with INT_MAX the remainder is i itself, so all names
  // differ. A lookup by name can be slow in either case for different reasons.
  for (const int names : {3, INT_MAX}) {
    showTable("KvColumnChart", rowQuery() + rowQuery(R"(nameField="name" valueField="b")"), "A,1,2");
    const auto timeFor = [&](int count) {
      // This is processor time and not time on the wall, since fill waits a fixed while that is
      // longer for the larger count.
      const std::clock_t start = std::clock();
      // The second prefix replaces all the names at once, so no value of the first round can be
      // found again by its name.
      for (const char* prefix : {"a", "b"}) {
        QString lines;
        for (int i = 0; i < count; ++i) lines += QString("%1%2,1,2 ").arg(prefix).arg(i % names);
        fill(lines);
        EXPECT_EQ(itemCounts(), QString("%1,%1").arg(count));
        EXPECT_EQ(categories().count(prefix), count);
      }
      fill("");
      return std::clock() - start;
    };
    const std::clock_t few = timeFor(200);
    // Twenty lies between the eight of a cost in proportion and the sixty-four of a search for
    // each row, which leaves room for noise.
    EXPECT_LT(timeFor(1600), 20 * few);
  }
}

TEST_F(TableQueries, ACrowdOfRowsIsShownAtOnceAndGetsItsValuesLater) {
  for (const char* widget : {"KvColumnChart", "KvLineChart", "KvColumnChart3D"}) {
    showTable(widget, rowQuery(), "");
    // The four steps are a crowd from nothing, the same names with other values and a hundred more
    // rows, a crowd of other names, and a drop to two rows.
    for (const QString& lines :
         {crowd("a", 1200), crowd("a", 1300, 50), crowd("b", 1100, 7), crowd("b", 2)}) {
      write(lines);
      frame();
      // Each row has one comma, so counting commas counts rows.
      EXPECT_EQ(series(0).itemCount(), lines.count(u','));
      const double last = series(0).itemAt(series(0).itemCount() - 1)->yValue().toNumber();
      // The text behind the last comma is the last value, 1199 for the first crowd, so the numbers
      // are right before any value object exists.
      EXPECT_EQ(last, lines.section(u',', -1).toDouble());
      // The item does not point to a value object yet; after the wait below it does.
      EXPECT_FALSE(series(0).itemAt(0)->item().isObject());
      wait(5000);
      // The space makes up for the one that crowd leaves at the end of its text.
      EXPECT_EQ(shown() + u' ', QString(lines).replace(u',', u'='));
      EXPECT_EQ(categories().count(u','), lines.count(u',') - 1);
      EXPECT_EQ(series(0).itemAt(1)->item().object(), values()[1].get());
    }
  }
}

TEST_F(TableQueries, ACrowdMayChangeOrLoseItsChartWhileItsValuesAreMade) {
  for (const char* widget : {"KvColumnChart", "KvPieChart"}) {
    showTable(widget, rowQuery(), "A,1");
    write(crowd("a", 3000));
    frame();
    // Two rows arrive while the 3000 are still being worked on. The long wait gives work left over
    // from the crowd time to show itself, and nothing of it may turn up.
    fill("B,2 C,3");
    wait(10'000);
    EXPECT_EQ(shown(), "B=2 C=3");
    EXPECT_EQ(itemCounts(), "2");

    write(crowd("a", 3000));
    for (int i = 0; i < 4; ++i) frame();
    EXPECT_EQ(clear(), QStringList());
  }
  showTable("KvBubbleChart", rowQuery(R"(nameField="name" valueField="a" rField="a")"), "");
  write(crowd("a", 3000));
  frame();
  // Two frames after a write columns already show all their rows, as tested above, but bubbles
  // show none.
  EXPECT_EQ(itemCounts(), "0") << "a few rows would pass for all";

  showTable("KvColumnChart", rowQuery(), "A,1");
  write(crowd("a", 3000));
  for (int i = 0; i < 4; ++i) frame();
  // Work still under way for the removed series must not bring back a series, an axis or a value;
  // the three texts are joined so that one comparison covers them.
  box().removeDataSeries(&series(0));
  wait(5000);
  EXPECT_EQ(seriesNames() + axes() + shown(), "");
}

// Each event is run twice on the same change, once after a few frames and once after 300, when the
// change has long settled. Both runs must end in the same names, counts, categories and values.
TEST_F(TableQueries, WhatHappensHalfwayThroughACrowdEndsAsIfItHadHappenedAfterwards) {
  Ref<Series> replaced;
  const std::pair<const char*, std::function<void()>> events[] = {
      {"saved", [&] { reopen(); }},
      {"another kind", [&] { (replaced = &series(0))->set("seriesType", "areaSeries"); }},
      {"table gone", [&] { find<TableQuery>("box.sarvikQueries.0").setTable(nullptr); }},
      {"emptied", [&] { box().removeDataSeries("ALL"); }}};
  const QString many = crowd("a", 1100);
  // The frames are those in which rows are bound, and in which categories have lost their values.
  const std::tuple<QString, QString, int> changes[] = {{"", many, 2}, {many, "a7,1", 2}};
  for (const auto& [name, happen] : events)
    for (const auto& [before, after, frames] : changes) {
      const auto outcome = [&](int framesToWait) {
        showTable("KvColumnChart", rowQuery(), before);
        write(after);
        for (int i = 0; i < framesToWait; ++i) frame();
        happen();
        wait(3000);
        replaced = nullptr;
        // Once all series are removed there are no item counts, and then categories are not asked
        // for.
        return seriesNames() + itemCounts() + (itemCounts().isEmpty() ? "" : categories()) + shown();
      };
      // A comparison by EXPECT_EQ would print both texts of up to 1100 rows. The size of before
      // tells the two changes apart, as it is 0 for the growing one.
      EXPECT_TRUE(outcome(frames) == outcome(300)) << name << ", " << before.size();
    }
}

TEST_F(TableQueries, AnswerToTheNamesOfTheirOperations) {
  showTable("KvColumnChart", rowQuery(), "A,1 B,2");
  auto& query = find<Object>("box.sarvikQueries.0");
  query.call("removeValue", {values()[0], collectionOf(series(0))});
  // Two texts are joined here: B=2 from the values and B from the axis.
  EXPECT_EQ(shown() + categories(), "B=2B");
  query.call("removeValue2", {values()[0]});
  EXPECT_EQ(shown(), "");

  showTable("KvColumnChart", rowQuery(), "A,1");
  write("C,3");
  // The result is read right after the call, without a wait, so the operation has to do its work
  // before it returns.
  find<Object>("box.sarvikQueries.0").call("updateDataForColumnChart");
  EXPECT_EQ(shown(), "C=3");
}

TEST_F(TableQueries, BubblesShareOneRadiusAxisAlsoOfAnotherKind) {
  const auto bubbles = [](const QString& column) {
    return rowQuery(QString(R"(nameField="name" valueField="%1" rField="b")").arg(column));
  };
  showTable("KvBubbleChart", bubbles("a") + bubbles("b"), "A,1,10 B,2,1000");
  const auto radiusAxis = [&](size_t index) {
    return heldAxis(dynamic_cast<CartesianSeries&>(series(index)), Dimension::Radius);
  };
  // The kind is changed through the first series alone, and the second has to follow, also after
  // reopening.
  radiusAxis(0)->set("axisType"_n, "logarithmic");
  reopen();
  // Without this, two missing axes would pass as equal in the next line.
  ASSERT_TRUE(radiusAxis(0));
  EXPECT_EQ(radiusAxis(0), radiusAxis(1));
  EXPECT_EQ(textOf(radiusAxis(1), "axisType"_n), "logarithmic");
  EXPECT_EQ(radiusAxis(1)->title(), "b");
  // Column b gives the radius: 1000 for the second bubble against 10 for the first.
  EXPECT_GT(series(1).itemAt(1)->bounds().width(), series(1).itemAt(0)->bounds().width());
}

TEST_F(TableQueries, WhatTheUserHasSetOutlastsTheRows) {
  showTable("KvColumnChart", rowQuery() + rowQuery(R"(nameField="name" valueField="b")"),
            "A,1,2 B,3,4 B,5,6");
  EXPECT_EQ(itemCounts(), "3,3");
  values()[0]->setAssignedDataTip("Mine");
  series(1).setVisible(false);
  // A vanishes, then every row does, then A comes back behind C. Its tip has to be found again by
  // name, and C at place 0 must not inherit it.
  for (const char* lines : {"B,3,4", "", "C,1,1 A,7,8"}) fill(lines);
  // The empty sheet hid both series. The first comes back with the rows, the second stays hidden
  // because the user hid it.
  EXPECT_EQ(seriesNames(), "a,(hidden)");
  EXPECT_NE(values()[0]->assignedDataTip(), "Mine");
  EXPECT_EQ(values()[1]->assignedDataTip(), "Mine");
}

TEST_F(TableQueries, LinesTakeCategoriesFromEitherOrBothColumns) {
  showTable("KvLineChart", rowQuery(R"(nameField="a" valueField="name")", "LinearAxis", "CategoryAxis"),
            "A,1 B,2");
  // The names now run up the vertical axis, yet xValue still holds the name and value the number.
  EXPECT_EQ(shown(), "A=1 B=2");
  EXPECT_EQ(categories(Dimension::Vertical), "A,B");

  showTable("KvLineChart", rowQuery(R"(nameField="ts" valueField="name")", "DateTimeAxis", "CategoryAxis"),
            "A,,,2025-03-01T10:00:00Z B,,,2025-03-03T10:00:00Z");
  // The expected number is the first timestamp in milliseconds since 1970, and 864e5 is one day,
  // which lets the axis begin somewhat before its data.
  EXPECT_NEAR(dynamic_cast<NumericAxis&>(*axisOf(0, Dimension::Horizontal)).minimum(), 1'740'823'200'000,
              864e5);

  showTable("KvBubbleChart",
            rowQuery(R"(nameField="name" valueField="a" rField="b")", "CategoryAxis", "CategoryAxis"),
            "A,low,5");
  // With categories on both axes the cell of column a is a text, so the change must reach
  // secondDisplayName, and the radius with it, on the one value of A.
  fill("A,high,7");
  ASSERT_EQ(values().size(), 1u);
  EXPECT_EQ(values()[0]->secondDisplayName(), "high");
  EXPECT_EQ(values()[0]->get("rValue").toNumber(), 7);
  EXPECT_EQ(seriesNames(), "a");
}

TEST_F(TableQueries, SlicesFollowPlacesAndNeedlesNames) {
  showTable("KvPieChart", rowQuery(), "A,1 B,2 C,3");
  reopen();
  const WeakRef<SarvikValue> first = values()[0];
  // The row is taken out of the list in place, not by a new assignment. The first value then shows
  // B: slices reuse values by place, where columns would have dropped the value of A.
  sheet().rows()->removeItemAt(0);
  wait(100);
  EXPECT_EQ(shown(), "B=2 C=3");
  EXPECT_EQ(values()[0], first.get());
  EXPECT_EQ(itemCounts(), "2");

  showTable("KvBlackCircularGauge", rowQuery(), "A,1 B,2 A,3");
  reopen();
  EXPECT_EQ(shown(), "A=1 B=2 A=3");
  fill("B,4 A,5");
  // Needles go by name: the first A stays ahead and takes 5, although its row is now the second,
  // and the other A is gone.
  EXPECT_EQ(shown(), "A=5 B=4");
  find<TableQuery>("box.sarvikQueries.0").setSarvikComponentContainer(nullptr);
  EXPECT_EQ(shown(), "");
}

TEST_F(TableQueries, AnyOtherWidgetShowsOneValueForTheColumn) {
  showTable("KvBoundLabel", rowQuery(R"(nameField="a")"), "A,3 B,x C,5kW");
  reopen();
  // The cells read 3, 0 for x, and 5. The sum is 8 and the smallest is 0, but the average is 8 / 2
  // = 4, over the two cells that hold a number. A key that is not known gives an empty text.
  const std::pair<const char*, const char*> results[] = {{"first", "3"}, {"sum", "8"},  {"average", "4"},
                                                         {"min", "0"},   {"other", ""}, {"max", "5"}};
  for (const auto& [key, result] : results) {
    find<TableQuery>("box.sarvikQueries.0").setValueField(key);
    wait(100);
    ASSERT_EQ(values().size(), 1u);
    EXPECT_EQ(textOf(box().chart(), "text"), result) << key;
  }
}

TEST_F(TableQueries, DynamicOnesKeepASeriesForEachColumn) {
  const std::pair<QString, QString> kinds[] = {
      {"DynamicTableQuery",
       R"(<datatypes:TableValueSeries xField="ts" yField="a" xAxisType="DateTimeAxis" yAxisType="LinearAxis" yAxisName="kW"/>)"},
      {"CategoryDynamicTableQuery",
       R"(<datatypes:TableQuery nameField="name" valueField="a" xAxisType="CategoryAxis" yAxisType="LinearAxis" yAxisName="kW"/>)"}};
  const QString lines = "A,1,2,2025-03-01T10:00:00Z B,3,4,2025-03-02T10:00:00Z";
  for (const auto& [element, sample] : kinds) {
    SCOPED_TRACE(qPrintable(element));
    showTable("KvLineChart", columnQuery(element, sample), lines);
    reopen();
    EXPECT_EQ(seriesNames(), "a,b");
    const WeakRef<Series> kept = &series(0);
    auto& query = find<DynamicTableQuery>("box.sarvikQueries.0");
    query.setLineForm("step");
    // Form and color are set before column c exists, so its series must take them on when it is
    // made. Its index is 1, hence the color 2.
    query.setStrokeScript("target.color = index + 1");
    // Column b gives way to c while a stays, so the series of a has to remain the same object.
    fill(lines + " C,5,6,2025-03-03T10:00:00Z", {"name", "a", "c", "ts"});
    EXPECT_EQ(seriesNames(), "a,c");
    EXPECT_EQ(itemCounts(), "3,3");
    EXPECT_EQ(&series(0), kept.get());
    EXPECT_EQ(series(1).getStyle("form").toText(), "step");
    EXPECT_EQ(series(1).mainColor(), 2u);
    EXPECT_EQ(axisRenderersOf(&chart(), Dimension::Vertical).size(), 1u);
    // The table has a single sheet, so number 5 finds none and the series go.
    query.setSheetid(5);
    wait(1000);
    EXPECT_EQ(seriesNames(), "");
  }
}

TEST_F(TableQueries, FollowTheirTableInTheWidgetThatReplacesTheirs) {
  const QString rows = R"(nameField="name" valueField="a")";
  const QString sample = "<datatypes:TableQuery " + rows +
                         R"( xAxisType="CategoryAxis" yAxisType="LinearAxis" yAxisName="kW"/>)";
  for (const QString& query : {rowQuery(rows), columnQuery("CategoryDynamicTableQuery", sample)}) {
    SCOPED_TRACE(qPrintable(query));
    showTable("KvLineChart", query, "A,1 B,3");
    const Ref<KvTableSheet> table = &sheet();
    // The table is held by a reference of its own, because the box it was found in is being
    // replaced.
    const Ref<Container> successor = box().replaceChart(ClassInfo::find("KvColumnChart")->qualifiedName());
    wait(1000);
    table->setCell(0, "a", 7);
    wait(1000);
    const auto& wrapper = dynamic_cast<SarvikComponentContainer&>(*successor);
    // Asked of the successor itself, so that the answer cannot come from the old box.
    EXPECT_EQ(valuesIn(collectionsIn(wrapper.sarvikDataProviders()).at(0)).at(0)->value(), "7");
  }
}

TEST_F(TableQueries, TurnIntoSeriesAndBackWithTheKindOfTheirAxis) {
  showTable("KvLineChart", rowQuery(R"(nameField="ts" valueField="a")"),
            "A,1,0,2024-03-04T10:00:00Z B,2,0,2024-03-04T11:00:00Z");
  const struct {
    Dimension axis;
    const char* type;
    const char* axes;
    int queries;
  } steps[] = {{Dimension::Vertical, "logarithmic", "bottom:Category left:kW", 1},
               {Dimension::Horizontal, "datetime", "bottom:DateTime left:kW", 0},
               {Dimension::Horizontal, "category", "bottom:Category left:kW", 1},
               {Dimension::Vertical, "category", "bottom:Category left:Category", 1}};
  for (const auto& [axis, type, expected, queries] : steps) {
    SCOPED_TRACE(type);
    // Taken afresh in each step, after the reopening that ended the one before.
    const WeakRef<Series> drawn = &series(0);
    axisOf(0, axis)->set("axisType", type);
    wait(1000);
    EXPECT_EQ(&series(0), drawn.get());
    EXPECT_EQ(itemCounts(), "2");
    reopen();
    EXPECT_EQ(itemCounts(), "2");
    EXPECT_EQ(axes(), expected);
    EXPECT_EQ(itemCount(box().sarvikQueries()), queries);
  }
}

}  // namespace
}  // namespace sarvik
