/*
 * Paints grid column headers and opens the column's tip below a header while the pointer moves
 * over it. The tip text arrives with the column in setData(), and the mouse handlers read it
 * later. The subclass adds the column's own label colour and fill.
 */
#include "tables/columns/header_renderers.h"

#include "tables/columns/tooltip_data_grid_column.h"
#include "toolkit/controls/text/tool_tips.h"
#include "toolkit/grid/data_grid.h"
#include "toolkit/grid/header_background_skins.h"

namespace sarvik {

KV_REGISTER(KvDataGridItemRenderer, DataGridItemRenderer, "com.tolvane.sarvik.components.uiHelpers");
KV_REGISTER(KvDataGridItemRenderer3, KvDataGridItemRenderer, "com.tolvane.sarvik.components.uiHelpers");

KvDataGridItemRenderer::KvDataGridItemRenderer() {
  addEventListener("mouseMove"_n, {this, &KvDataGridItemRenderer::showTip});
  addEventListener("mouseOut"_n, {this, &KvDataGridItemRenderer::hideTip});
  // A header taken off the stage under the pointer may get no "mouseOut", so its tip is closed
  // here too.
  addEventListener("removedFromStage"_n, {this, &KvDataGridItemRenderer::hideTip});
}

void KvDataGridItemRenderer::setData(const Value& data) {
  if (const auto* column = data.as<TooltipDataGridColumn>()) setTooltip(column->tooltip());
  DataGridItemRenderer::setData(data);
}

QString KvDataGridItemRenderer::dataTip(bool isCut) const {
  // A column tooltip silences the base class's data tip, so that one header does not show two.
  return tooltip_.isEmpty() ? DataGridItemRenderer::dataTip(isCut) : QString();
}

void KvDataGridItemRenderer::showTip() {
  // "mouseMove" comes many times in one hover; the tip held here keeps a second one from being
  // made.
  if (tooltip_.isEmpty() || tip_) return;
  const QPointF corner = localToGlobal({0, height()});
  tip_ = ToolTips::instance().create(tooltip_, corner.x(), corner.y());
}

void KvDataGridItemRenderer::hideTip() {
  // Another component may have shown its tip since, and destroy() would then close that one.
  if (tip_ && tip_ == ToolTips::instance().shown()) ToolTips::instance().destroy();
  tip_ = nullptr;
}

// Black stands for no colour of its own.
uint32_t KvDataGridItemRenderer3::labelColor() const {
  const uint32_t own = color("headerTextcolor"_n);
  return own != 0 ? own : KvDataGridItemRenderer::labelColor();
}

void KvDataGridItemRenderer3::updateDisplay(QSizeF size) {
  KvDataGridItemRenderer::updateDisplay(size);
  const Ref<IFill> ground = fill("fill"_n);
  if (!ground || !grid()) return;
  // The comparison is with exactly this class, so a skin derived from it still lets the fill be
  // painted.
  if (grid()->getStyle("headerBackgroundSkin"_n).classInfo() == &DataGridHeaderBackgroundSkin::staticClass())
    return;
  ground->begin(drawing(), {QPointF(), size});
  drawing().rect(0, 0, size.width(), size.height());
  ground->end(drawing());
}

}  // namespace sarvik
