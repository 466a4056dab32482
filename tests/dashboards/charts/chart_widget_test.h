/*
 * Puts together the markup of a single chart and finds places and texts in what is drawn. plot()
 * wraps series and two axes into the content that showChart() expects, and series() writes series
 * with fixed rows. The parts are tied by id: series refer to {across} and {up}, the ids that
 * plot() gives its axes. showHistory() joins all this with a data provider, whose samples arrive
 * later. The remaining methods turn samples and shares of the plot into global points for touches
 * and colour checks.
 */
#pragma once

#include "dashboards/dashboard_test.h"
#include "toolkit/charts/base/chart_base.h"
#include "toolkit/charts/cartesian/axis_renderer.h"

namespace sarvik {

// One chart, "plot", in its wrapper, "wrapper", which stands at 40, 30 and is 600 by 400.
class ChartWidgetTest : public DashboardTest {
 protected:
  void showChart(const QString& type, const QString& attributes, const QString& content,
                 const QString& providers = {}) {
    // Without providers the whole element is left out, not written empty.
    const QString data = providers.isEmpty()
                             ? providers
                             : "<components:sarvikDataProviders><datatypes:SarvikParentedCollection>" +
                                   providers +
                                   "</datatypes:SarvikParentedCollection></components:sarvikDataProviders>";
    // The white canvas gives unpainted places a known colour, which tests compare with "#ffffff".
    show(document(QString(R"(<mx:Canvas width="100%" height="100%" backgroundColor="0xFFFFFF">
        <components:SarvikComponentContainer id="wrapper" x="40" y="30" width="600" height="400">%4
          <components:%1 id="plot" width="100%" height="100%" %2>%3</components:%1>
        </components:SarvikComponentContainer></mx:Canvas>)")
                      .arg(type, attributes, content, data)));
    wait(1500);
  }

  // The series, with renderers for the axes "across" and "up", which are given as elements without id.
  static QString plot(const QString& series, QString across, QString up) {
    const auto renderer = [](QString axis, const QString& id) {
      const bool isCategory = axis.contains("KvCategoryAxis");
      // The id goes in at the first space, so an axis must have one after its element name:
      // "<charthelpers:KvLinearAxis />" becomes "<charthelpers:KvLinearAxis id="across" />".
      axis.insert(axis.indexOf(u' '), QString(R"( id="%1")").arg(id));
      // The renderer's id is derived from that of its axis: "across" gives "acrossRenderer", the
      // name to pass to labelsOf().
      return QString(R"(<mx:Array><%1:%2 id="%3Renderer"><%1:axis>%4</%1:axis></%1:%2></mx:Array>)")
          .arg(isCategory ? "charthelpers" : "uiHelpers",
               isCategory ? "KvCategoryAxisRenderer" : "KvAxisRenderer", id, axis);
    };
    return QString(R"(<components:horizontalAxisRenderers>%1</components:horizontalAxisRenderers>
        <components:verticalAxisRenderers>%2</components:verticalAxisRenderers>
        <components:series><mx:Array>%3</mx:Array></components:series>)")
        .arg(renderer(across, "across"), renderer(up, "up"), series);
  }

  // Its rows have 0, 1, 2 and so on as `x`, and these numbers as `y`.
  static QString series(const QString& type, const QString& id, const std::vector<double>& values,
                        const QString& attributes = {}) {
    // The values {1, 3} give the rows x=0 y=1 and x=1 y=3.
    QString rows;
    for (size_t i = 0; i < values.size(); ++i)
      rows += QString(R"(<mx:Object x="%1" y="%2"/>)").arg(i).arg(values[i]);
    // The id serves as display name too, so legends and tips show it. Both axis references need
    // the content to come from plot().
    return QString(
               R"(<charthelpers:%1 id="%2" displayName="%2" xField="x" yField="y" horizontalAxis="{across}"
        verticalAxis="{up}" %3><charthelpers:dataProvider><mx:ArrayCollection>%4</mx:ArrayCollection>
        </charthelpers:dataProvider></charthelpers:%1>)")
        .arg(type, id, attributes, rows);
  }

  // The node "/Meters/Tenant101" with the name "Power" gives the navOrd "slot:/Meters/Tenant101"
  // and the data "slot:/Meters/Tenant101/Power".
  static QString point(const QString& node, const QString& name) {
    return QString(R"(<datatypes:dataDefinition><datatypes:SarvikNumericDataDefinition navOrd="slot:%1"
        data="slot:%1/%2"/></datatypes:dataDefinition>)")
        .arg(node, name);
  }

  // A chart of yesterday's power of the main meter: the series "power" shows the history "history".
  void showHistory(const QString& chartType, const QString& seriesType, const QString& attributes = {}) {
    // The provider "history" goes into the wrapper and the series takes its samples by the binding
    // {history.series}, so tests can reach either one by id.
    showChart(chartType, attributes,
              plot(QString(R"(<charthelpers:%1 id="power" displayName="Power" dataProvider="{history.series}"
                  xField="timestamp" yField="value" horizontalAxis="{across}" verticalAxis="{up}"/>)")
                       .arg(seriesType),
                   "<charthelpers:KvDateTimeAxis />", linear),
              R"(<datatypes:SarvikValueSeries id="history" dateRange="yesterday" interval="twoHours">)" +
                  point("/Meters/Main$20Supply", "Power") + "</datatypes:SarvikValueSeries>");
    // The samples come from the host after the chart is shown. A failed ASSERT leaves just this
    // helper, and the calling test runs on.
    ASSERT_TRUE(waitUntil([&] { return find<Series>("power").itemCount() > 0; }));
    // Gives the chart time to lay out the samples that have just arrived.
    wait(1000);
  }

  QPointF placeOf(const QString& series, int position) {
    // The bounds of an item are in the coordinates of its series, hence the conversion by that
    // series and not by the chart.
    const Ref<ChartItem> item = find<Series>(series).itemAt(position);
    return find(series).localToGlobal(item->bounds().center());
  }
  // A share of the data region's width and height.
  QPointF inPlot(double x, double y) {
    // Counted from the upper left corner: (0, 0) is that corner, and a larger y lies further down,
    // against the direction of a vertical axis.
    const QRectF region = find<ChartBase>("plot").dataRegion();
    return find("plot").localToGlobal(region.topLeft() + QPointF(x * region.width(), y * region.height()));
  }
  QString labelsOf(const QString& renderer) {
    wait(100);
    QStringList texts;
    for (const AxisLabel& label : find<AxisRenderer>(renderer).labelSet().labels) texts << label.text;
    return texts.join(u'|');
  }

  // The space before the slash is needed, as plot() inserts the id there.
  static inline const QString linear = "<charthelpers:KvLinearAxis />";
};

}  // namespace sarvik
