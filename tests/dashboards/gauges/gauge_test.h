/*
 * Puts one gauge on a canvas from markup and reads back its members, pixels and tick labels.
 * showGauge has to run first, because write and tickLabels look the gauge up by its id.
 */
#pragma once

#include "dashboards/dashboard_test.h"
#include "toolkit/gauges/gauge.h"

namespace sarvik {

class GaugeTest : public DashboardTest {
 protected:
  // The element, with the id "g", at the corner of a canvas.
  void showGauge(const QString& element, const QString& attributes = {}, QSize size = {300, 300},
                 const QString& content = {}) {
    // All five texts go in at one pass, so a percent sign in the attributes or content is not
    // taken for a place marker.
    show(document(
        QStringLiteral(
            R"(<mx:Canvas width="100%" height="100%"><%1 id="g" width="%2" height="%3" %4>%5</%1></mx:Canvas>)")
            .arg(element, QString::number(size.width()), QString::number(size.height()), attributes,
                 content)));
  }
  void write(Name member, const Value& value) { ASSERT_TRUE(find("g").set(member, value)); }
  double number(const QString& path) const { return read(path).toNumber(); }
  QString text(const QString& path) const { return read(path).toText(); }
  // The mask drops the alpha byte, so colours compare as plain 0xRRGGBB.
  uint32_t pixel(int x, int y) { return picture().pixel(x, y) & 0xFFFFFF; }

  QString tickLabels(const QString& gauge = "g") const {
    QStringList texts;
    const Ref<List> labels = find<ScaleRenderer>(gauge + ".scaleRenderer").labelList();
    // Hidden labels are skipped, so the result is empty when none shows.
    for (const Value& label : *labels)
      if (label.as<Label>()->visible()) texts << label.as<Label>()->text();
    return texts.join(u' ');
  }
};

}  // namespace sarvik
