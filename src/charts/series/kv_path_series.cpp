/*
 * Registers lines and areas and sets their default renderers, which draw the dashes. It also
 * installs their markers: the radius changes at once and the old renderer is cleared, then the new
 * one follows in a later call.
 */
#include "charts/series/kv_path_series.h"

#include "charts/axes/kv_date_time_axis.h"
#include "charts/renderers/kv_renderers.h"
#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(KvLineSeries, LineSeries, "com.tolvane.sarvik.components.chartHelpers")
    .element("charthelpers", "KvLineSeries")
    .include([](auto& builder) {
      KvLineSeries::registerSeries(builder);
      registerStroke(builder, "kvLineStroke", "lineStroke", &KvLineSeries::kvLineStroke);
    })
    .member("kvStroke");  // of the markers; the scripts of queries colour the first stroke

KV_REGISTER(KvAreaSeries, AreaSeries, "com.tolvane.sarvik.components.chartHelpers")
    .element("charthelpers", "KvAreaSeries")
    .include([](auto& builder) {
      KvAreaSeries::registerSeries(builder);
      registerStroke(builder, "kvAreaStroke", "areaStroke", &KvAreaSeries::kvAreaStroke);
    })
    .member("kvStroke");

void installMarkers(Series& series, bool shown) {
  const double radius = series.number("radius"_n);
  // A radius of 0.4 or one that is not a number becomes 1, and 5 stays. Hiding stores 0, so
  // markers that are shown again start from 1.
  series.setStyle("radius"_n, !shown ? 0 : radius >= 1 ? radius : 1);
  series.setStyle("itemRenderer"_n, nullptr);
  // Throws std::bad_cast for a series that does not implement ISeriesRenderers.
  const auto& chosen = dynamic_cast<const ISeriesRenderers&>(series);
  Value renderer = nullptr;
  if (shown && chosen.itemRendererType() == u"default")
    renderer = CircleItemRenderer::staticClass();
  else if (shown)
    renderer = markupRenderers(series, chosen.kvItemRenderer());
  // The renderer is chosen now and only its setting waits, so a change of type or markup after
  // this needs another call.
  series.callLater([&series, renderer] { series.setStyle("itemRenderer"_n, renderer); });
}

KvLineSeries::KvLineSeries() {
  setDefaultStyle("lineSegmentRenderer"_n, DashedLineRenderer::staticClass());
}

KvAreaSeries::KvAreaSeries() {
  setDefaultStyle("areaRenderer"_n, KvAreaRenderer::staticClass());
  setDefaultStyle("legendMarkerRenderer"_n, KvAreaSeriesLegendMarker::staticClass());
}

// Folded periods jump back in time, which would cross the area over itself.
DataFields KvAreaSeries::fields() const {
  DataFields read = AreaSeries::fields();
  // Only a date axis that compares periods asks for sorting; with another axis, or none, the
  // base's choice stands.
  if (const auto* time = dynamic_cast<KvDateTimeAxis*>(read.keyAxis.get()); time && time->isComparing())
    read.sorted = true;
  return read;
}

}  // namespace sarvik
