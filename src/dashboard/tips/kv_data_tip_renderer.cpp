/*
 * Registers the tip with its default styles and shows each text it is given as HTML.
 */
#include "dashboard/tips/kv_data_tip_renderer.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(KvDataTipRenderer, ToolTip, "com.tolvane.sarvik.components.uiHelpers")
    .style("backgroundColor", StyleType::Color, 0xFFFFFF)
    .style("borderColor", StyleType::Color, 0x3474B0)
    .inheritedStyle("color", StyleType::Color, 0x000000)
    .inheritedStyle("fontSize", StyleType::Number, 10)
    .style("paddingLeft", StyleType::Number, 4)
    .style("paddingRight", StyleType::Number, 4)
    .style("paddingTop", StyleType::Number, 4)
    .style("paddingBottom", StyleType::Number, 4)
    .style("alpha", StyleType::Number, 0.3)
    .style("sticky", StyleType::Boolean, true);

void KvDataTipRenderer::setText(const QString& markup) {
  // The markup is kept beside what the base class makes of it, so that text() gives back exactly
  // what was set.
  markup_ = markup;
  setHtmlText(markup);
}

}  // namespace sarvik
