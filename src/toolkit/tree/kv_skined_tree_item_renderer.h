#pragma once

#include "toolkit/controls/text/tool_tip_event.h"
#include "toolkit/tree/tree_item_renderer.h"

namespace sarvik {

// The row of the product's trees. It is skinned when the sheet's entry "Tree" says so at the time that it is
// made; then it shows selection by a box behind its label. Its tool tip lies over the label.
class KvSkinedTreeItemRenderer : public TreeItemRenderer {
  KV_OBJECT(KvSkinedTreeItemRenderer)

 public:
  KvSkinedTreeItemRenderer();

 protected:
  void measure() override;
  void updateDisplay(QSizeF size) override;
  uint32_t labelColor() const override;

 private:
  bool isRowSelected() const;
  bool isRowHighlighted() const;
  void placeToolTip(ToolTipEvent& event);

  double labelPadding_ = 0;
  bool isSkinned_ = false;
};

}  // namespace sarvik
