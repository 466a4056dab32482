#pragma once

#include "toolkit/controls/text/tool_tip.h"
#include "toolkit/grid/data_grid_item_renderer.h"

namespace sarvik {

// A header that shows the tooltip of its column under itself while the pointer is over it.
class KvDataGridItemRenderer : public DataGridItemRenderer {
  KV_OBJECT(KvDataGridItemRenderer)
  KV_MEMBER(QString, tooltip, setTooltip)

 public:
  KvDataGridItemRenderer();

  void setData(const Value& data) override;

 protected:
  QString dataTip(bool isCut) const override;

 private:
  void showTip();
  void hideTip();

  WeakRef<ToolTip> tip_;
};

// The same in the colours of its column: "headerTextcolor" on "fill".
class KvDataGridItemRenderer3 : public KvDataGridItemRenderer {
  KV_OBJECT(KvDataGridItemRenderer3)

 protected:
  uint32_t labelColor() const override;
  void updateDisplay(QSizeF size) override;
};

}  // namespace sarvik
