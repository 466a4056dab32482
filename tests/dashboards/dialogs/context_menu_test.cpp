/*
 * Opens context menus on charts, docked panels and the dashboard itself, by a held finger or the
 * pointer's menu action, and picks commands by their labels. Results are read from the series and
 * charts on the stage, often again after a save and reload. A test starts on the set-points
 * document that the base fixture opened, unless it opens or shows another. Each pick works on the
 * topmost list, so the order of picks follows the menus as they unfold. The waits give pop-ups,
 * histories and replaced charts time to appear.
 */
#include "canvas/wrapper/component_container.h"
#include "charts/binders/bound_series.h"
#include "dashboard/clipboard/clipboard.h"
#include "dashboard/walks/tree_walk.h"
#include "dashboards/dialogs/dialog_test.h"
#include "dashboards/hosts_are_stations.h"
#include "dialogs/ranges/date_range_options.h"
#include "dialogs/series/reorder_series_dialog.h"
#include "docking/looks/tool_button.h"
#include "docking/panels/closable_panel.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/values/value_series.h"
#include "platform/clipboard.h"
#include "registry/context_menu_registry.h"
#include "rig/export_documents.h"
#include "toolkit/charts/base/chart_base.h"
#include "toolkit/controls/containers/view_stack.h"

namespace sarvik {

namespace {

struct ContextMenus : DialogTest {
  void rightClick(QPointF place) {
    Display::instance().pointer({.action = PointerInput::Action::Menu, .position = place});
    wait(100);
  }
  // Looks the dialog up on each call and throws when none is shown. Don't keep the reference
  // beyond `update`, which closes the dialog.
  SarvikDateRangeOptions& options() { return popUp<SarvikDateRangeOptions>(); }
  void update() {
    touchOn(options().updateButton());
    // The wait lets the histories that the new settings ask for arrive before a test counts their
    // rows.
    wait(1000);
  }
  // Joins the three settings with blanks, as in "lastWeek fifteenMinutes avg", so that one
  // comparison covers them all and a failure shows which part is off.
  QString settingsOf(const QString& id) const {
    const auto& history = find<SarvikValueSeries>(id);
    return history.dateRange() + u' ' + history.interval() + u' ' + history.rollup();
  }
};

TEST_F(ContextMenus, AChartsMenuOpensTheOrderOfItsSeries) {
  hold("air");
  pick("Reorder Series");
  EXPECT_EQ(popUp<ReorderSeriesDialog>().seriesTree().itemCount(), 2);
}

TEST_F(ContextMenus, AChartsRangeIsChangedFromItsMenu) {
  hold("air");
  EXPECT_TRUE(
      labelsOf(popUp<Menu>()).endsWith("||Reorder Series|Date Range (All Series)||Supply air|Outdoor air"));
  pick("Date Range (All Series)");
  pick(*options().timeRangePicker().rangeSelector(), "Last Week");
  update();
  EXPECT_FALSE(shown<Component>());
  EXPECT_EQ(settingsOf("outdoorAir"), "lastWeek fifteenMinutes avg") << "what was not touched stays";
  // A day has 96 quarter hours, so a week makes 672 rows; a few more or less are accepted.
  EXPECT_NEAR(read("supplyAir.series.length").toNumber(), 7 * 96, 5);

  hold("air");
  // Goes into the submenu of one series. Its dialog must open with the range that the change for
  // all series has set, and the new interval and rollup must not reach the outdoor air.
  pick("Supply air");
  pick("Date Range");
  EXPECT_EQ(options().timeRangePicker().value(), "lastWeek");
  pick(options().intervalPicker().selector(), "1 Day");
  pick(options().rollupPicker().selector(), "Maximum");
  update();
  EXPECT_EQ(settingsOf("supplyAir"), "lastWeek oneDay max");
  EXPECT_EQ(settingsOf("outdoorAir"), "lastWeek fifteenMinutes avg");

  tap("saveView");
  wait(10'000);
  // Leaving for another document and coming back makes the settings come from what was saved and
  // not from the objects changed above.
  open("file:!kvml/energy.kvml");
  open("file:!kvml/set-points.kvml");
  EXPECT_EQ(settingsOf("supplyAir"), "lastWeek oneDay max") << "once saved";
}

TEST_F(ContextMenus, DatesArePickedFromACalendarOnAPhone) {
  resize({400, 800});
  host.setTime(1'700'000'000'000);
  // The range is the single day of 8 March, so the calendar opens on that month. Moving the start
  // to the 2nd gives 2 to 8 March, both included: seven days, the 7 * 96 rows expected at the end.
  find<SarvikValueSeries>("supplyAir").setDateRange("2023/3/8");
  make<SarvikDateRangeOptions>(&find<Object>("supplyAir"))->show();
  wait(100);
  TimePicker& start = *options().timeRangePicker().fromTimePicker();
  EXPECT_TRUE(isOnScreen(start));
  touchOn(start.calendarButton());
  EXPECT_TRUE(isOnScreen(*start.dropDown()));
  // Parts of the calendar that are no buttons are passed over. The loop stops at the first 2,
  // because the touch may change the very children it walks through.
  for (const Ref<Node>& part : start.dropDown()->children().content.front()->children().above)
    if (const auto* day = dynamic_cast<Button*>(part.get()); day && day->label() == u"2") {
      touchOn(*day);
      break;
    }
  EXPECT_EQ(start.textInput().text(), "2023-03-02 00:00:00");
  // Escape must close the calendar alone: `update` still needs the dialog behind it and would
  // throw without it.
  press(KeyCode::Escape);
  EXPECT_FALSE(start.dropDown());
  update();
  EXPECT_NEAR(read("supplyAir.series.length").toNumber(), 7 * 96, 5);
}

TEST_F(ContextMenus, ASeriesIsDeleted) {
  rightClick(centerOf(find("air")));
  pick("Outdoor air");
  pick("Delete Series");
  EXPECT_EQ(find<ChartBase>("air").allSeries().size(), 1u);
  rightClick(centerOf(find("air")));
  // With one series left there is nothing to put in order, so the command is gone from the menu.
  EXPECT_FALSE(labelsOf(popUp<Menu>()).contains("Reorder"));
  Menu::closeAllMenus();
}

TEST_F(ContextMenus, ADockedPieOffersItsValuesFromThePanelsButton) {
  show(document(
      R"(<dockable:DockablePanel id="dock" width="100%" height="100%" isMainPanel="true" showMenuButton="true">
    <dockable:DockableTabNavigator width="100%" height="100%">
      <components:SarvikComponentContainer id="box" label="Valves" width="100%" height="100%">
        <components:KvPieChart width="100%" height="100%"/>
      </components:SarvikComponentContainer>
    </dockable:DockableTabNavigator>
    <components:VirtualSarvikContainer id="dashboardPropertyBox" allowContextMenuInViewer="true"/></dockable:DockablePanel>)"));
  for (const QString name : {"Cooling", "Heating"}) {
    const auto point = make<SarvikNumericDataDefinition>();
    point->setHost(host.address());
    point->setNavOrd("slot:/AHU1");
    point->setData("slot:/AHU1/" + name + "Valve");
    const auto value = make<SarvikValue>();
    value->setDataDefinition(point);
    // Gives the point's definition time to load before the value is bound to the chart.
    wait(500);
    find<SarvikComponentContainer>("box").addSarvikValueBinding(value);
    // The menus below find the value under this name.
    value->setAssignedDisplayName(name);
  }
  wait(500);
  const auto openMenu = [this] {
    tap(QPointF(600, 16));  // the buttons come with a touch of the title
    wait(500);
    touchOn(find<ClosablePanel>("dock").menuButton());
  };
  // Walks down from the Series entry to the value and its command. Each pick opens the next list,
  // which is then the topmost one and takes the next label.
  const auto pickOfValue = [&](const char* name, const char* command) {
    openMenu();
    for (const char* label : {"Series", name, command}) pick(label);
  };
  pickOfValue("Heating", "Date Range");
  // The values of this pie are single readings and no histories, so the dialog hides the whole row
  // of the interval picker.
  EXPECT_FALSE(options().intervalPicker().parent()->visible());
  press(KeyCode::Escape);
  pickOfValue("Cooling", "Delete");
  openMenu();
  EXPECT_TRUE(labelsOf(popUp<Menu>()).contains("||Print||Set|Override|Auto|Date Range (All Series)"));
  pick("Series");
  // Cooling was deleted two steps earlier, so its neighbour is the only entry left.
  EXPECT_EQ(labelsOf(popUp<Menu>()), "Heating");
  Menu::closeAllMenus();

  openMenu();
  pick("Replace By");
  pick("Chart - Column");
  wait(1500);
  EXPECT_EQ(traverseAllChildren<ChartBase>(&stage()).at(0)->classInfo().shortName(), "KvColumnChart");
}

TEST_F(ContextMenus, APlacedChartIsReplacedInItsPlace) {
  const Node& wrapper = *find("power").parent();
  // The numbers are copied because the replacement may take the wrapper away, after which the
  // reference above must not be used.
  const QRectF place(wrapper.x(), wrapper.y(), wrapper.width(), wrapper.height());
  hold("power");
  pick("Replace By");
  pick("Chart - Column");
  wait(1500);
  // The page has other charts too, so the new one is found by its class and not by position.
  const auto charts = traverseAllChildren<ChartBase>(&stage());
  const auto columns = std::ranges::find_if(
      charts, [](const auto& chart) { return chart->classInfo().shortName() == u"KvColumnChart"; });
  ASSERT_NE(columns, charts.end());
  const Node& successor = *(*columns)->parent();
  EXPECT_EQ(QRectF(successor.x(), successor.y(), successor.width(), successor.height()), place);
  // The successor must take over the data as well as the place, hence the check for more than 20
  // items.
  EXPECT_GT((*columns)->allSeries().at(0)->itemCount(), 20);
}

TEST_F(ContextMenus, AChartOnThePageOfAStackIsReplacedThere) {
  const QString provider = markup::provider("SarvikValue", "/AHU1/SupplyTemp");
  show(storedDashboard(
      R"(<components:SarvikComponentContainer width="600" height="400"><components:KvTabNavigator id="tabs" width="100%" height="100%">)" +
      markup::wrapper(R"(label="Air" width="100%" height="100%")", provider,
                      R"(<components:KvBlackCircularGauge id="dial" width="100%" height="100%"/>)") +
      markup::wrapper(R"(label="Other" width="100%" height="100%")", provider, "<components:KvBoundLabel/>") +
      "</components:KvTabNavigator></components:SarvikComponentContainer>"));
  // Without this permission a hold opens no menu, as the test that sets it to false shows.
  stage().setAllowContextMenuInViewer(true);
  hold("dial");
  pick("Replace By");
  pick("Chart - Column");
  wait(1000);
  // The page is reached through the stack's selected child, which proves that the new chart sits
  // inside the tab and not on top of it. The label shows that the page itself was kept.
  const auto* page = dynamic_cast<SarvikComponentContainer*>(find<ViewStack>("tabs").selectedChild());
  ASSERT_TRUE(page && page->chart());
  EXPECT_EQ(page->chart()->classInfo().shortName(), "KvColumnChart");
  EXPECT_EQ(page->label(), "Air");
}

TEST_F(ContextMenus, AReplacedChartShowsItsTableAlsoOnceSaved) {
  open("file:!kvml/cost.kvml");
  stage().setAllowContextMenuInViewer(true);
  hold("byHour");
  pick("Replace By");
  EXPECT_FALSE(labelsOf(popUp<Menu>()).contains("Point-List")) << "a list shows points, not rows";
  pick("Chart - Line");
  wait(1500);
  // Everything from here on is read from the reloaded document, so a table that lived only in
  // memory would be missed.
  show(save());
  wait(3000);
  const auto charts = traverseAllChildren<ChartBase>(&stage());
  // Exactly one chart: the old one must not have been saved along with its successor. Its table
  // has a row for each of 24 hours, and the one at index 12 must hold a real amount.
  ASSERT_EQ(charts.size(), 1u);
  const std::vector<Ref<SarvikValue>> hours = valuesIn(collectionOf(*charts[0]->allSeries().at(0)));
  ASSERT_EQ(hours.size(), 24u);
  EXPECT_GT(hours[12]->value().toDouble(), 0);
}

TEST_F(ContextMenus, OpenOnlyWhereAllowedAndWhenTheFingerStays) {
  const QPointF place = centerOf(find("air"));
  touch(TouchPoint::State::Pressed, place);
  // Shorter than the 800 that `hold` waits. The finger then moves by 20, far more than the slight
  // shift in `hold`, and even a further second of rest must not bring up the menu.
  wait(300);
  touch(TouchPoint::State::Moved, place + QPointF(0, 20));
  wait(1000);
  touch(TouchPoint::State::Released, place);
  EXPECT_FALSE(shown<Menu>());

  stage().setAllowContextMenuInViewer(false);
  hold("air");
  EXPECT_FALSE(shown<Menu>());
  // The pointer's menu action is tried as well, since the permission has to cover both ways of
  // opening.
  rightClick(place);
  EXPECT_FALSE(shown<Menu>());
}

TEST_F(ContextMenus, ComeFromTheBuilderThatIsRegisteredForTheClass) {
  ContextMenuRegistry& registry = ContextMenuRegistry::instance();
  const QString name = find("air").classInfo().qualifiedName();
  const IContextMenuBuilder* builder = registry.getContextMenuBuilder(name);
  registry.unregisterMenuBuilder(name);
  hold("air");
  EXPECT_FALSE(shown<Menu>());
  // The registry is shared by the whole process, so the builder has to be put back or later tests
  // would find no menu for this class.
  registry.registerMenuBuilder(name, builder);
  hold("air");
  EXPECT_TRUE(shown<Menu>());
  Menu::closeAllMenus();
}

TEST_F(ContextMenus, ADockedChartIsCopiedIntoANewTab) {
  show(document(R"(<dockable:DockablePanel width="100%" height="100%" isMainPanel="true">
    <dockable:DockableTabNavigator id="tabs" width="100%" height="100%">)" +
                markup::wrapper(R"(id="box" label="Air" toolTip="{note.color}" width="100%" height="100%")",
                                markup::provider("SarvikValueSeries", "/AHU1/SupplyTemp",
                                                 R"(id="air" dateRange="yesterday")"),
                                markup::lineChart("air")) +
                R"(</dockable:DockableTabNavigator>
    <components:VirtualSarvikContainer id="dashboardPropertyBox" allowContextMenuInViewer="true"/>
    <mx:SolidColor id="note" color="5"/></dockable:DockablePanel>)"));
  wait(1000);
  // Both commands go to the same container: the copy is taken from it, and pasting there adds a
  // second tab beside it.
  for (const char* command : {"Copy", "Paste"}) {
    hold("box");
    pick(command);
    wait(1000);
  }
  ASSERT_EQ(find<Container>("tabs").numChildren(), 2);
  const auto charts = traverseAllChildren<ChartBase>(&stage());
  ASSERT_EQ(charts.size(), 2u);
  const SarvikValueSeries* copy = boundHistoryOf(*charts[1]->allSeries().at(0));
  // The copy must be bound to a history of its own; sharing the original's would let a change to
  // one chart alter the other.
  ASSERT_TRUE(copy && copy != &find<SarvikValueSeries>("air"));
  EXPECT_GT(copy->series()->length(), 20);
  // A copy left on the clipboard could outlive the document, which the teardown reports as an
  // error.
  SarvikClipboard::instance().copy(*make<Box>());  // empties it

  // Only the originals change after the paste. The copied tab must keep yesterday and the tool tip
  // 5, both now and after a reload.
  find<SarvikValueSeries>("air").setDateRange("lastWeek");
  find<SolidColor>("note").setColor(7);
  const QString markup = save();
  // Saving must not change anything, so a second save gives the same markup, and so does the save
  // after loading it at the end.
  EXPECT_EQ(save(), markup);
  show(markup);
  wait(1000);
  QStringList ranges;
  // Adds two entries for each chart, its range and then its wrapper's tool tip, so the expected
  // list reads original first, copy second.
  for (const Ref<ChartBase>& chart : traverseAllChildren<ChartBase>(&stage()))
    ranges << boundHistoryOf(*chart->allSeries().at(0))->dateRange()
           << dynamic_cast<Component&>(*chart->parent()).toolTip();
  EXPECT_EQ(ranges, QStringList({"lastWeek", "7", "yesterday", "5"})) << "each its own once saved";
  EXPECT_EQ(save(), markup);
}

// Bases are built in the order they are written, so the hosts count as stations before the rig is
// built and until it is gone.
struct StationMenus : HostsAreStations, ContextMenus {};

TEST_F(StationMenus, ARangeForAllSeriesReachesQueriesAndMaps) {
  open("file:!kvml/tenant-power.kvml");
  stage().setAllowContextMenuInViewer(true);
  wait(5000);  // until all columns stand
  hold("stacked");
  pick("Date Range (All Series)");
  pick(*options().timeRangePicker().rangeSelector(), "Last Week");
  update();
  wait(15'000);  // the histories are asked for one after the other
  // A week shown by the day: each series ends up with about seven rows, one for each day.
  EXPECT_EQ(read("days.interval").toText(), "oneDay");
  for (const Ref<Series>& series : find<ChartBase>("stacked").allSeries())
    EXPECT_NEAR(boundHistoryOf(*series)->series()->length(), 7, 1);

  show(storedDashboard(placedValue("supply", {0, 0, 100, 30}, "/AHU1/SupplyTemp")));
  // The dialog is given the stage and no single series, so the range has to find its way to the
  // history inside the map.
  make<SarvikDateRangeOptions>(&stage())->show();
  wait(100);
  pick(*options().timeRangePicker().rangeSelector(), "Yesterday");
  update();
  EXPECT_EQ(read("supplyMap.sarvikValue.dateRange").toText(), "yesterday");
}

TEST_F(ContextMenus, ADashboardHasItsOwnCommands) {
  // This spot lies off the charts, so the commands are those of the dashboard.
  rightClick({10, 10});
  EXPECT_EQ(labelsOf(popUp<Menu>()),
            "Duplicate dashboard|Reload dashboard|Copy URL link||Close|Close Others|Close All");
  pick("Copy URL link");
  EXPECT_TRUE(clipboardText().contains("set-points")) << clipboardText().toStdString();
  // An unsaved change, made so that the reload has something to undo: the stored document says
  // yesterday.
  find<Object>("day").set("value"_n, "lastYear");
  rightClick({10, 10});
  pick("Reload dashboard");
  wait(1000);
  EXPECT_EQ(read("day.value").toText(), "yesterday");
}

}  // namespace

}  // namespace sarvik
