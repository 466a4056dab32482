/*
 * Shows one chart in a wrapper, binds data points to it as a drop would, and turns the resulting
 * series, axes and categories into short strings that a test can compare. showChart() has to run
 * first, because the other methods look up "box" and "graph" anew in the document on show. bind()
 * then adds a value to the wrapper, and the string methods read what the chart has become without
 * changing it. Series are taken from the flattened list, so the members of a set count one by one.
 */
#pragma once

#include "canvas/wrapper/component_container.h"
#include "charts/axes/kv_category_axis.h"
#include "charts/binders/axis_renderers.h"
#include "charts/binders/bound_series.h"
#include "dashboard/contracts/ilogic_binder.h"
#include "dashboards/dashboard_test.h"
#include "live/definitions/numeric_data_definition.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"

namespace sarvik {

// An empty chart "graph" in its wrapper "box", and what its binder has made of it, in words.
struct BinderTest : DashboardTest {
  // All three texts go in with a single arg() call, so a place marker inside one of them is not
  // filled by the next. What is given as inWrapper stands before the chart in the wrapper.
  void showChart(const QString& element, const QString& inWrapper = {}, const QString& attributes = {}) {
    show(storedDashboard(
        QString(R"(<components:SarvikComponentContainer id="box" x="0" y="0" width="800" height="500">%2
                     <components:%1 id="graph" width="100%" height="100%" %3/>
                   </components:SarvikComponentContainer>)")
            .arg(element, inWrapper, attributes)));
  }
  SarvikComponentContainer& box() const { return find<SarvikComponentContainer>("box"); }
  ChartBase& chart() const { return find<ChartBase>("graph"); }
  // An index past the last series makes at() throw, which fails the test at once.
  Series& series(size_t index) const { return *flattenSeries(chart().series()).at(index); }

  // As if the point had been dropped: "/AHU1/SupplyTemp".
  template <class Kind, class Definition = SarvikNumericDataDefinition>
  Kind* bind(const QString& point) {
    const auto definition = make<Definition>();
    definition->setHost(host.address());
    // Dropping the last section leaves the node: "/AHU1/SupplyTemp" gives the navOrd "slot:/AHU1"
    // and the data "slot:/AHU1/SupplyTemp".
    definition->setNavOrd("slot:" + point.section(u'/', 0, -2));
    definition->setData("slot:" + point);
    const auto value = make<Kind>();
    // The branch is chosen at compile time, so kinds without a range and an interval can be bound
    // too.
    if constexpr (std::is_same_v<Kind, SarvikValueSeries>) {
      value->setDateRange("yesterday");
      value->setInterval("oneHour");
    }
    value->setDataDefinition(definition);
    // The definition must have finished its update before the wrapper sees the value.
    waitUntil([&] { return !definition->updateInProgress(); });
    EXPECT_TRUE(box().addSarvikValueBinding(value));
    frame();
    return value;
  }

  // "KvColumnSet[KvColumnSeries KvColumnSeries] KvLineSeries"
  static QString classesOf(const List& list) {
    // Calls itself for each stacked set and puts the members in brackets, so the nesting can be
    // read from the text.
    QStringList names;
    for (const Value& entry : list) {
      const auto* set = entry.as<StackedSeries>();
      names += entry.object()->classInfo().shortName() + (set ? '[' + classesOf(*set->series()) + ']' : "");
    }
    return names.join(u' ');
  }
  QString seriesClasses() const { return classesOf(*chart().series()); }
  QString seriesNames() const {
    QStringList names;
    for (const Ref<Series>& each : flattenSeries(chart().series()))
      names += each->visible() ? each->displayName() : "(hidden)";
    return names.join(u',');
  }
  // "bottom:DateTime left:°C"
  QString axes() const {
    // Takes what follows the last "(" of the axis ID, without the ")"; an ID with no parenthesis
    // is used whole. Horizontal axes come before vertical ones.
    QStringList names;
    for (Dimension dimension : {Dimension::Horizontal, Dimension::Vertical})
      for (const Ref<AxisRenderer>& renderer : axisRenderersOf(&chart(), dimension))
        names +=
            renderer->placement() + ':' + textOf(renderer->axis(), "axisID"_n).section(u'(', -1).remove(u')');
    return names.join(u' ');
  }
  // The casts are to references, so a chart or series without Cartesian axes throws std::bad_cast.
  Axis* axisOf(size_t index, Dimension dimension) const {
    return shownAxis(dynamic_cast<AxisChart&>(chart()), dynamic_cast<CartesianSeries&>(series(index)),
                     dimension);
  }
  QString categories(Dimension dimension = Dimension::Horizontal) const {
    // This cast is to a pointer and gives null for an axis of another kind.
    const auto* axis = dynamic_cast<CategoryAxis*>(axisOf(0, dimension));
    QStringList names;
    for (const Value& category : itemsOf(axis ? axis->categories() : nullptr))
      names += textOf(category.object(), "displayName"_n);
    return names.join(u',');
  }
  QString itemCounts() const {
    // Hidden series are counted as well, unlike in seriesNames(), which masks them.
    QStringList counts;
    for (const Ref<Series>& each : flattenSeries(chart().series()))
      counts += QString::number(each->itemCount());
    return counts.join(u',');
  }
  void reopen() {
    // The text has to be saved before clear() takes the document away. Widgets are found again
    // afterwards; references from before belong to the old document.
    const QString saved = save();
    EXPECT_EQ(clear(), QStringList());
    show(saved);
    wait(3000);
  }
};

}  // namespace sarvik
