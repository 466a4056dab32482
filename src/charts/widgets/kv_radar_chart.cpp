/*
 * Sets up the radar chart with its tips and one listed renderer for each kind of axis, and lets
 * linear radial axes read texts as numbers. setRadialAxis gives each linear axis a method bound to
 * this chart.
 */
#include "charts/widgets/kv_radar_chart.h"

#include "charts/binders/kinds/two_axes_chart_binder.h"
#include "charts/tips/data_tips.h"
#include "core/function.h"
#include "core/numbers.h"
#include "toolkit/charts/axes/linear_axis.h"
#include "toolkit/charts/radar/radar_series.h"

namespace sarvik {

// The method is registered under the name by which setRadialAxis binds it, so both must change
// together.
KV_REGISTER(KvRadarChart, RadarChart, "com.tolvane.sarvik.components")
    .include(chartWidget("KvRadarChart", TwoAxesChartBinder::with<RadarLineSeries>()))
    .method("customParseFunction", &KvRadarChart::customParseFunction);

KvRadarChart::KvRadarChart() {
  setDataTipFunction(dataTipsBy(formatRadarDataTip));
  // Only listed renderers can be described, styled and saved.
  setAngularAxisRenderers(make<List>(std::vector<Value>{make<AngularAxisRenderer>()}));
  setRadialAxisRenderers(make<List>(std::vector<Value>{make<AxisRenderer>()}));
}

double KvRadarChart::customParseFunction(const Value& value) const {
  if (value.isText()) return parseFloat(value.toText());
  // What is neither text nor number becomes `unset` and is not converted.
  return value.isNumber() ? value.toNumber() : unset;
}

void KvRadarChart::setRadialAxis(Axis* axis) {
  RadarChart::setRadialAxis(axis);
  // Null or an axis of another kind gets no parse function.
  if (auto* linear = dynamic_cast<LinearAxis*>(axis))
    linear->setParseFunction(make<BoundMethod>(this, "customParseFunction"_n));
}

}  // namespace sarvik
