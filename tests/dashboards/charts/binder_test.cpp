/*
 * Checks what happens when points are bound to a chart: which series, axes and categories appear,
 * and what is left when series are removed, renamed, converted or pointed at other nodes. A
 * typical test shows an empty chart, binds current values or histories by path, and compares short
 * text summaries of the series, axes and categories. Many then call reopen and compare again,
 * since a binding has to survive in the document as well as on screen. Data arrives with a delay,
 * so item counts are read after a wait.
 */
#include "dashboards/charts/binder_test.h"
#include "dashboard/relativization/display_names.h"
#include "dashboard/relativization/relativization_helper.h"

#include "charts/binders/cartesian_chart_binder.h"
#include "charts/series/kv_path_series.h"
#include "dashboard/contracts/irepeater_child_renderer.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "live/definitions/enum_data_definition.h"
#include "live/ords/runtime_context_manager.h"
#include "runtime/objects/property_commit.h"
#include "sheets/values/table_value_series.h"

namespace sarvik {
namespace {

using Binders = BinderTest;
using History = SarvikValueSeries;

// Each chart is filled twice, first with three current values, which share one series, then with
// two histories, which get a series each. Round 0 checks the chart as bound and round 1 after
// reopening. Pies have no kind for histories, so their null entry skips the second half.
TEST_F(Binders, GiveEveryChartItsKindOfSeriesAndAllSurviveSaving) {
  const struct {
    const char* chart;
    const char* ofValues;
    const char* ofHistories;
  } cases[] = {{"KvColumnChart", "KvColumnSeries", "KvColumnSeries"},
               {"KvDynamicChart", "KvColumnSeries", "KvLineSeries"},
               {"KvBarChart", "KvBarSeries", "KvLineSeries"},
               {"KvLineChart", "KvColumnSeries", "KvLineSeries"},
               {"KvAreaChart", "KvColumnSeries", "KvAreaSeries"},
               {"KvBubbleChart", "KvColumnSeries", "KvLineSeries"},
               {"KvCartesianChart", "KvColumnSeries", "KvLineSeries"},
               {"KvColumnChart3D", "ColumnSeries3D", "ColumnSeries3D"},
               {"KvBarChart3D", "BarSeries3D", "BarSeries3D"},
               {"KvLineChart3D", "LineSeries3D", "LineSeries3D"},
               {"KvAreaChart3D", "AreaSeries3D", "AreaSeries3D"},
               {"KvRadarChart", "RadarLineSeries", "RadarLineSeries"},
               {"KvPieChart", "KvPieSeries", nullptr},
               {"KvPieChart3D", "KvPieSeries3D", nullptr}};
  host.setValue("/Chillers/Chiller3/Power", "150");
  for (const auto& [element, ofValues, ofHistories] : cases) {
    SCOPED_TRACE(element);
    showChart(element);
    for (const char* chiller : {"1", "2", "3"})
      bind<SarvikValue>(QString("/Chillers/Chiller%1/Power").arg(chiller));
    for (int round = 0; round < 2; ++round) {
      if (round) reopen();
      wait(2000);
      EXPECT_EQ(seriesClasses(), ofValues);
      EXPECT_EQ(itemCounts(), "3");
      // The third item belongs to Chiller3, whose power was set to 150 above, so a value over 80
      // shows that real data arrived.
      EXPECT_GT(itemAt(series(0).data(), 2).as<SarvikValue>()->value().toDouble(), 80);
    }
    EXPECT_EQ(clear(), QStringList());
    if (!ofHistories) continue;

    showChart(element);
    bind<History>("/AHU1/SupplyTemp");
    bind<History>("/AHU1/ReturnTemp");
    for (int round = 0; round < 2; ++round) {
      if (round) reopen();
      wait(2000);
      EXPECT_EQ(seriesClasses(), QString("%1 %1").arg(ofHistories));
      EXPECT_GT(series(1).itemCount(), 20);
      // Both histories are temperatures, so they must share one axis object in each direction, not
      // two equal ones.
      for (Dimension at : {Dimension::Horizontal, Dimension::Vertical})
        EXPECT_EQ(axisOf(0, at), axisOf(1, at));
    }
    EXPECT_EQ(clear(), QStringList());
  }
}

TEST_F(Binders, ShareAxesByTheirIdsAndTakeThemAwayWithTheirLastSeries) {
  showChart("KvDynamicChart");
  const Ref<History> supply = bind<History>("/AHU1/SupplyTemp");
  bind<History>("/AHU1/FanSpeed");
  bind<History>("/AHU1/ReturnTemp");
  bind<SarvikValue>("/Chillers/Chiller1/Power");
  bind<History, SarvikEnumDataDefinition>("/AHU1/Mode");
  wait(2000);
  // The column series for the current value stands last although it was bound fourth. So series(3)
  // is the history of the mode and series(4) the chiller's power.
  EXPECT_EQ(seriesClasses(), "KvLineSeries KvLineSeries KvLineSeries KvLineSeries KvColumnSeries");
  // Vertical axes take sides in turn, left, right, left, right, and ReturnTemp adds none because
  // it joins the °C axis.
  EXPECT_EQ(axes(), "top:DateTime bottom:Category left:°C right:% left:kW right:Operating mode");
  EXPECT_EQ(axisOf(4, Dimension::Vertical)->title(), "kW");
  EXPECT_EQ(series(0).displayName(), "AHU1-Supply air temperature (°C)");
  EXPECT_GT(series(3).itemCount(), 20);

  box().removeDataSeries(&series(0));  // the one that the shared axes were made for
  EXPECT_FALSE(supply->enabled());
  // A series that is not in the chart, or a name that fits none, is an error and not a silent
  // no-op.
  EXPECT_THROW(box().removeDataSeries(make<KvLineSeries>()), Error);
  EXPECT_THROW(box().removeDataSeries("nothing"), Error);
  // After the first removal the fan speed has moved up to index 0. It alone used the % axis, so
  // that axis goes too, and the remaining ones are dealt out to the sides afresh: kW moves from
  // left to right.
  box().removeDataSeries(&series(0));
  EXPECT_EQ(axes(), "top:DateTime bottom:Category left:°C right:kW left:Operating mode");
}

// With automatic removal off, axes outlive their last series until removeUnusedAxes is called. The
// °C axis is still on the left when FanSpeed is bound, which pushes % to the right; once the
// unused axis is dropped, % moves to the left.
TEST_F(Binders, KeepAnAxisThatOnlyBindingsHoldInTheDocument) {
  showChart("KvLineChart", {}, R"(automaticRemovalOfAxes="false")");
  bind<History>("/AHU1/SupplyTemp");
  bind<History>("/AHU1/ReturnTemp");
  box().removeDataSeries(&series(0));
  reopen();
  EXPECT_EQ(axes(), "bottom:DateTime left:°C");
  EXPECT_GT(series(0).itemCount(), 20);

  box().removeDataSeries(&series(0));
  EXPECT_FALSE(box().sarvikDataProviders());
  bind<History>("/AHU1/FanSpeed");
  EXPECT_EQ(axes(), "bottom:DateTime left:°C right:%");
  box().binder()->removeUnusedAxes();
  EXPECT_EQ(axes(), "bottom:DateTime left:%");
  // ALL is a special word that empties the chart, unlike other unknown names, which throw. Binding
  // must still work afterwards.
  box().removeDataSeries("ALL");
  bind<History>("/AHU1/CoolingValve");
  EXPECT_EQ(seriesClasses(), "KvLineSeries");
}

// Points with the same name on different nodes join one series, and each node is one category.
// Three points here give two series and two categories, in the order of binding.
TEST_F(Binders, PutValuesOfOneNameIntoOneSeriesAndShareTheirCategories) {
  showChart("KvColumnChart");
  bind<SarvikValue>("/Chillers/Chiller2/LeavingTemp");
  SarvikValue* leaving = bind<SarvikValue>("/Chillers/Chiller1/LeavingTemp");
  SarvikValue* entering = bind<SarvikValue>("/Chillers/Chiller1/EnteringTemp");
  EXPECT_EQ(seriesNames(), "Leaving water temperature (°C),Entering water temperature (°C)");
  EXPECT_EQ(categories(), "Chiller2,Chiller1");
  EXPECT_EQ(box().binder()->determineDataDefinitionType(), "realTime");

  PropertyInspectorAdapter::instance().registerSarvikComponentContainerForObject(box(), *leaving);
  commitProperty(*leaving, "assignedDisplayName"_n, "Chiller10");
  // Both points belong to the same chiller and so to one category; renaming it through one of them
  // renames it for the other.
  EXPECT_EQ(entering->displayName(), "Chiller10");
  axisOf(0, Dimension::Horizontal)->set("sortType"_n, "descending");
  // As plain text, descending order would put Chiller2 before Chiller10, since 2 comes after 1.
  // The expected order is the other way round.
  EXPECT_EQ(categories(), "Chiller10,Chiller2");
  commitProperty(series(1), "displayName"_n, "Return");
  EXPECT_EQ(readProperty(series(1), "displayName"_n).toText(), "Return");

  box().removeDataSeries(leaving);
  // The renamed category stays while the entering temperature still uses it, and goes with that
  // last point.
  EXPECT_EQ(categories(), "Chiller10,Chiller2");
  box().removeDataSeries(entering);
  EXPECT_EQ(categories(), "Chiller2");
  EXPECT_EQ(seriesNames(), "Leaving water temperature (°C)");
}

// Either property may carry the new name, and both must lead to the same shown name before and
// after reopening.
TEST_F(Binders, KeepTheNameGivenToASeriesOfAnyChart) {
  for (const char* element : {"KvColumnChart", "KvRadarChart", "KvPieChart", "KvColumnChart3D"})
    for (const Name property : {"displayName"_n, "assignedDisplayName"_n}) {
      // The inner brackets matter: element is a char pointer, and adding a space character to it
      // directly would move the pointer by 32 instead of joining text.
      SCOPED_TRACE(qPrintable(element + (' ' + property.text())));
      showChart(element);
      bind<SarvikValue>("/Chillers/Chiller1/Power");
      commitProperty(series(0), property, "Demand");
      EXPECT_EQ(seriesNames(), "Demand");
      reopen();
      EXPECT_EQ(seriesNames(), "Demand");
    }
}

// Power and load of one chiller sit on the same spoke, so the name set on one must appear on the
// other, while the second chiller keeps its own.
TEST_F(Binders, RenameASpokeOfARadarInAllItsSeries) {
  showChart("KvRadarChart");
  SarvikValue* power = bind<SarvikValue>("/Chillers/Chiller1/Power");
  SarvikValue* neighbour = bind<SarvikValue>("/Chillers/Chiller2/Power");
  SarvikValue* load = bind<SarvikValue>("/Chillers/Chiller1/Load");
  PropertyInspectorAdapter::instance().registerSarvikComponentContainerForObject(box(), *power);
  commitProperty(*power, "assignedDisplayName"_n, "North");
  EXPECT_EQ(load->displayName(), "North");
  EXPECT_NE(neighbour->displayName(), "North");
}

TEST_F(Binders, RenameWhatShowsAPointWhoseOrdWasReplaced) {
  showChart("KvColumnChart");
  bind<SarvikValue>("/Chillers/Chiller1/Power");
  bind<SarvikValue>("/Chillers/Chiller2/Power");
  bind<History>("/Chillers/Chiller2/Power");
  auto* canvas = dynamic_cast<Container*>(box().parent());
  // The replacement covers current values and histories. Its result says what changed, and the
  // reset of names needs it, so the two calls must stay in this order.
  const auto changed = RelativizationHelper::findAndReplace(
      canvas, "Chiller2", "Chiller3", FIND_REPLACE_OPERATION_NODE_ORD | FIND_REPLACE_OPERATION_DATA);
  RelativizationHelper::resetDisplayNamesOnFindReplace(canvas, changed);
  wait(3000);
  // A series of current values is named for the quantity and leaves the node to its category; a
  // history carries its node in its own name, so there the series name has to change.
  EXPECT_EQ(seriesNames(), "Electrical power (kW),Chiller3-Electrical power (kW)");
  EXPECT_EQ(categories(), "Chiller1,Chiller3");
  EXPECT_EQ(series(0).itemCount(), 2);
}

// The document is made relative while the context stands on Chiller1, and shown again with the
// context on Chiller2. Both settings must come before the step that uses them: the first decides
// what is cut from the ords, the second what they resolve to. The one point bound to Chiller1 then
// appears as Chiller2's.
TEST_F(Binders, ShowThePointsOfAnotherNodeInARelativeDocument) {
  for (const char* element : {"KvColumnChart", "KvRadarChart", "KvColumnChart3D"}) {
    SCOPED_TRACE(element);
    showChart(element);
    bind<SarvikValue>("/Chillers/Chiller1/Power");
    reopen();
    const Ref<SarvikRuntimeContext> context = SarvikRuntimeContextManager::getContextForObject(&box());
    context->setCurrentFullNavOrd("station:|slot:/Chillers/Chiller1");
    RelativizationHelper::relativize(&stage());
    const QString saved = save();
    EXPECT_EQ(clear(), QStringList());
    context->setCurrentFullNavOrd("station:|slot:/Chillers/Chiller2");
    show(saved);
    wait(3000);
    EXPECT_EQ(categories(), "Chiller2");
    EXPECT_EQ(itemCounts(), "1");
  }
}

TEST_F(Binders, ChangeTheKindOfASeriesOrAnAxisAndKeepTheData) {
  showChart("KvColumnChart");
  bind<History>("/AHU1/SupplyTemp");
  bind<History>("/AHU1/ReturnTemp");
  wait(2000);
  const QString counts = itemCounts(), names = seriesNames();
  series(0).set("seriesType"_n, "areaSeries");
  series(1).set("seriesType"_n, "lineSeries");
  frame();
  // The minimum is set before the axis changes its type, so it has to be carried over to the
  // logarithmic axis. Axes are looked up anew each time and not held across the change.
  axisOf(0, Dimension::Vertical)->set("minimum"_n, 10);
  axisOf(0, Dimension::Vertical)->set("axisType"_n, "logarithmic");
  frame();
  EXPECT_EQ(itemCounts(), counts);
  reopen();
  EXPECT_EQ(seriesClasses(), "KvAreaSeries KvLineSeries");
  EXPECT_EQ(seriesNames(), names);
  EXPECT_GT(series(0).itemCount(), 20);
  EXPECT_EQ(axes(), "bottom:DateTime left:°C");
  EXPECT_EQ(axisOf(0, Dimension::Vertical), axisOf(1, Dimension::Vertical));
  EXPECT_EQ(textOf(axisOf(1, Dimension::Vertical), "axisType"_n), "logarithmic");
  EXPECT_EQ(textOf(axisOf(1, Dimension::Vertical), "minimum"_n), "10");
}

// A wedge can be named by a record with its index or by its value object. Index 0 takes Tenant101,
// and the provider then at index 1 is Tenant103, which leaves Tenant102.
TEST_F(Binders, OfPiesRemoveOnlyTheWedgeThatIsMeant) {
  showChart("KvPieChart");
  for (const char* meter : {"1", "2", "3"}) bind<SarvikValue>(QString("/Meters/Tenant10%1/Power").arg(meter));
  box().removeDataSeries(Record::of({{"index"_n, "0"}}));
  box().removeDataSeries(read("box.sarvikDataProviders.1"));
  // A value that is not in the pie changes nothing here, whereas a foreign series given to a
  // cartesian chart throws.
  box().removeDataSeries(make<SarvikValue>());
  EXPECT_EQ(itemCounts(), "1");
  EXPECT_EQ(read("box.sarvikDataProviders.0.displayName").toText(), "Tenant102");
  box().removeDataSeries(read("box.sarvikDataProviders.0"));
  // The series itself disappears with its last wedge.
  EXPECT_EQ(seriesClasses(), "");
}

TEST_F(Binders, OfferARendererWithTheFieldsOfTheFirstItem) {
  showChart("KvColumnChart");
  bind<SarvikValue>("/AHU1/SupplySetpoint");
  wait(2000);
  const Ref<Object> group = CartesianChartBinder::generateDefaultItemRenderer(series(0));
  QStringList fields;
  // Each property becomes one name=value entry, so the order of the fields is checked as well as
  // their text.
  for (const Value& field : itemsOf(dynamic_cast<IRepeaterChildRenderer&>(*group).queryProperties()))
    fields += textOf(field.object(), "name"_n) + '=' + textOf(field.object(), "value"_n);
  EXPECT_EQ(fields.join(u' '), "value=16.0 formattedValue=16.0 °C noError=true displayName=AHU1");
}

}  // namespace
}  // namespace sarvik
