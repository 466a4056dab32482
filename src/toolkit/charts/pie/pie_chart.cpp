/*
 * Splits the radius of a pie into concentric rings, a band for each shown series, and stores in
 * layOut() the pixel radius that is left beside the labels, by which PieSeries then scales its
 * fractions.
 */
#include "toolkit/charts/pie/pie_chart.h"

#include "core/class_info.h"
#include "toolkit/lengths.h"

namespace sarvik {

KV_REGISTER(PieChart, ChartBase, "mx.charts")
    .element("mx", "PieChart")
    .style("innerRadius", StyleType::Number, 0);

void PieChart::customizeSeries(Series& series, int index) {
  auto* ring = dynamic_cast<PieSeries*>(&series);
  if (!ring) return;
  const double inner = std::clamp(lengthOrZero(number("innerRadius"_n)), 0.0, 1.0);
  // With an innerRadius of 0.4 and three shown series the breadth is 0.2, so the rings begin at
  // 0.4, 0.6 and 0.8. The max keeps a chart without shown series from dividing by zero.
  const double breadth = (1 - inner) / double(std::max<size_t>(shownSeries().size(), 1));
  ring->setDefaultStyle("innerRadius"_n, inner + index * breadth);
  if (shownSeries().size() > 1) ring->setOuterRadius(inner + (index + 1) * breadth);
}

double PieChart::radiusWithin(QSizeF room) const {
  return std::min(room.width(), room.height()) / 2;
}

QRectF PieChart::layOut(const QRectF& inner) {
  QSizeF labels(0, 0);
  for (const Ref<Series>& series : allSeries())
    if (auto* ring = dynamic_cast<PieSeries*>(series.get()); ring && ring->visible())
      labels = labels.expandedTo(ring->labelRoom());
  // The room is taken off on both sides, so these limits leave the pie at least 34% of the width
  // and half of the height, however long the labels are.
  labels = labels.boundedTo({inner.width() * 0.33, inner.height() * 0.25});
  fullRadius_ = std::max(radiusWithin(inner.size() - 2 * labels) - 1, 0.0);
  return inner;
}

}  // namespace sarvik
