/*
 * Adds three things to the plain grid: a header for the skinned style, editing on a double click
 * and a gradient behind selected rows. Each falls back to the grid's own way when its style or
 * flag is not set.
 */
#include "toolkit/grid/kv_skined_data_grid.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(KvSkinedDataGrid, DataGrid, "com.tolvane.sarvik.components.skined")
    .style("selectionColors", StyleType::List)
    .style("isKvSkinedStyle", StyleType::Boolean)
    .style("headerColor", StyleType::Color);

Ref<DataGridHeader> KvSkinedDataGrid::makeHeader() const {
  // The style is read when the header is made, and decides its class.
  if (flag("isKvSkinedStyle"_n)) return make<KvSkinedDataGridHeader>();
  return DataGrid::makeHeader();
}

void KvSkinedDataGrid::askForDoubleClicks() {
  if (doubleClickToEditEnable_) setDoubleClickEnabled(true);
}

// A row spans locked and scrolling columns alike, and so does its indicator.
void KvSkinedDataGrid::drawSelectionIndicator(Drawing& drawing, const ListRow& row) {
  const std::vector<uint32_t> shades = colors("selectionColors"_n);
  // A single colour serves as both ends, and of three or more the middle ones are not used.
  if (shades.empty() || !enabled()) return DataGrid::drawSelectionIndicator(drawing, row);
  drawGradientSelectionIndicator(drawing, {QPointF(), row.ownSize()}, {shades.front(), shades.back()});
}

void KvSkinedDataGrid::drawGradientSelectionIndicator(Drawing& drawing, const QRectF& area,
                                                      const std::array<uint32_t, 2>& colors) {
  drawing.roundRect(area, {}, colors, {1, 1});
}

}  // namespace sarvik
