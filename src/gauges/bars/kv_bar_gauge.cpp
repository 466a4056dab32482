#include "gauges/bars/kv_bar_gauge.h"

#include "canvas/widgets/widget_chooser_helper.h"
#include "gauges/bars/rect_gauge_label_renderer.h"
#include "gauges/parts/circular_form.h"
#include "gauges/parts/gauge_features.h"

namespace sarvik {

static void startAsPlacedBar(Component& widget) {
  widget.setStyle("backgroundColor"_n, "#0");
  widget.setStyle("onlyMinMaxLabels"_n, false);
  if (ScaleRenderer* scale = static_cast<Gauge&>(widget).scaleRenderer()) {
    scale->setMajorTickWidth(10);
    scale->setMinorTickWidth(5);
  }
}

KV_REGISTER(KvBlackRectangleSkin, Skin, "com.tolvane.sarvik.components.gauges");

KV_REGISTER(KvBarGauge, BarGauge, "com.tolvane.sarvik.components.gauges")
    .include(CircularForm::addMembers<KvBarGauge>)
    .feature(InitialStyles{startAsPlacedBar});

KV_REGISTER(KvBlackVerticalGauge, KvBarGauge, "com.tolvane.sarvik.components.gauges")
    .element("components", "KvBlackVerticalGauge")
    .include(takesOneNumber);

KV_REGISTER(KvBlackHorizontalGauge, KvBarGauge, "com.tolvane.sarvik.components.gauges")
    .element("components", "KvBlackHorizontalGauge")
    .include(takesOneNumber);

void KvBlackRectangleSkin::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  drawing().clear();
  drawing().fillRect({QPointF(), size}, 0);
}

KvBarGauge::KvBarGauge(Qt::Orientation orientation) : BarGauge(orientation) {
  useFittingLabel(*this);
}

Value KvBarGauge::getStyle(Name name) const {
  if (name == "backgroundSkin"_n && !useDefaultBorder_) return KvBlackRectangleSkin::staticClass();
  return BarGauge::getStyle(name);
}

void KvBarGauge::styleChanged(Name name) {
  BarGauge::styleChanged(name);
  if (name == "barFill"_n && !getStyle(name).toBoolean()) applySkinColor();
}

}  // namespace sarvik
