/*
 * Registers the pies and labels their wedges through a function that turns a live value and a
 * number into text. The flat pie also installs its own wedge renderer, and a switch of showLabels
 * waits for commitProperties() before it reaches the style.
 */
#include "charts/series/kv_pie_series.h"

#include "charts/renderers/kv_renderers.h"
#include "charts/tips/value_texts.h"
#include "core/class_info.h"
#include "core/function.h"
#include "toolkit/painting/compositing.h"

namespace sarvik {

KV_REGISTER(KvPieSeries, PieSeries, "com.tolvane.sarvik.components.chartHelpers")
    .element("charthelpers", "KvPieSeries")
    .include([](auto& builder) { KvPieSeries::registerEffects(builder); })
    .method("getRenderData", &KvPieSeries::wedges)
    .style("reduceOuterRadius", StyleType::Boolean)
    .feature(MxExcludeProperty{{"itemRenderer", "filters"}});

KV_REGISTER(KvPieSeries3D, PieSeries3D, "com.tolvane.sarvik.components.chartHelpers")
    .element("charthelpers", "KvPieSeries3D");

static Ref<Function> namesOfLiveValues() {
  return make<Function>([](const Arguments& arguments) -> Value {
    // The label needs the first and the fourth argument; a call with another count gets an empty
    // text instead of reading past the end.
    return arguments.size() == 4 ? pieLabelfunction(arguments[0], arguments[3].toNumber())
                                 : QStringLiteral("");
  });
}

KvPieSeries::KvPieSeries() {
  interpolateByDefault();
  invalidateEffects();
}

void KvPieSeries::createChildren() {
  // The base goes first, so that the settings below hold over those it may make.
  PieSeries::createChildren();
  setLabelFunction(namesOfLiveValues());
  setStyle("itemRenderer"_n, KvWedgeItemRenderer::staticClass());
  setFilters({});
}

void KvPieSeries::labelsSwitched() {
  labelsAreStale_ = true;
  invalidateProperties();
}

void KvPieSeries::commitProperties() {
  WithDataEffects::commitProperties();
  if (!std::exchange(labelsAreStale_, false)) return;
  // Showing turns only "none" into "callout", so a position such as "inside" survives.
  if (!showLabels_)
    setStyle("labelPosition"_n, "none");
  else if (text("labelPosition"_n) == u"none")
    setStyle("labelPosition"_n, "callout");
}

KvPieSeries3D::KvPieSeries3D() {
  setLabelFunction(namesOfLiveValues());
}

}  // namespace sarvik
