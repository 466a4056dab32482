#include "gauges/bars/rect_gauge_label_renderer.h"

#include "core/class_info.h"
#include "toolkit/gauges/gauge.h"

namespace sarvik {

KV_REGISTER(RectGaugeLabelRenderer, GaugeLabelRenderer, "com.tolvane.sarvik.components.gauges.renderers");

void RectGaugeLabelRenderer::updateDisplay(QSizeF size) {
  const Component* panel = parent();
  const bool isShown = gauge() && panel && panel->width() >= 1 && panel->height() >= 1 && !size.isEmpty();
  textField().setVisible(isShown);
  if (!isShown) return;
  const QSizeF whole = gauge()->ownSize();
  const QSizeF room = horizontal_
                          ? QSizeF(whole.width() / 4, 0.9 * panel->height())
                          : QSizeF(0.9 * panel->width(), std::min(whole.height() / 4, panel->height()));
  layOutText(size, std::min(room.width() / size.width(), room.height() / size.height()));
}

void useFittingLabel(Gauge& gauge) {
  const auto label = make<RectGaugeLabelRenderer>();
  label->setGauge(&gauge);
  label->setHorizontal(!gauge.isVertical());
  gauge.valueLabel()->setLabelRenderer(label);
}

}  // namespace sarvik
