/*
 * Draws a tree row that can take its look from the style sheet's entry "Tree". The constructor
 * reads that entry once, into isSkinned_ and labelPadding_, and measuring, colouring and drawing
 * go by these two afterwards. Whether the row is selected or highlighted is not stored but asked
 * of the list each time.
 */
#include "toolkit/tree/kv_skined_tree_item_renderer.h"

#include "toolkit/input/pointer.h"
#include "toolkit/lengths.h"
#include "toolkit/stage.h"
#include "toolkit/tree/tree.h"

namespace sarvik {

KV_REGISTER(KvSkinedTreeItemRenderer, TreeItemRenderer, "com.tolvane.sarvik.components.skined")
    .style("paddingRight", StyleType::Number, 0);

KvSkinedTreeItemRenderer::KvSkinedTreeItemRenderer() {
  const StyleDeclaration* trees = StyleSheet::instance().find("Tree");
  isSkinned_ = trees && trees->getStyle("isKvSkinedStyle"_n).toBoolean();
  // Gives 0 when unskinned, so measure() then adds nothing, and `trees`, which may be null in that
  // case, is not touched.
  const auto length = [&](Name name) {
    return isSkinned_ ? lengthOrZero(trees->getStyle(name).toNumber()) : 0;
  };
  labelPadding_ = length("labelPadding"_n);
  setDefaultStyle("horizontalGap"_n, length("iconRightGap"_n));
  addEventListener("toolTipShown"_n, {this, &KvSkinedTreeItemRenderer::placeToolTip});
}

// False without a list, and for a row that is disabled, whatever the list has selected.
bool KvSkinedTreeItemRenderer::isRowSelected() const {
  return list() && isEnabledWithParents(this) && list()->isSelected(listData()->rowIndex);
}

bool KvSkinedTreeItemRenderer::isRowHighlighted() const {
  return list() && isEnabledWithParents(this) && list()->isHighlighted(listData()->rowIndex);
}

// Unskinned, the pointer wins over the selection.
uint32_t KvSkinedTreeItemRenderer::labelColor() const {
  if (!isSkinned_ && isRowHighlighted()) return color("textRollOverColor"_n);
  return TreeItemRenderer::labelColor();
}

void KvSkinedTreeItemRenderer::measure() {
  TreeItemRenderer::measure();
  setMeasured(measuredWidth() + 2 * labelPadding_, measuredHeight());
}

void KvSkinedTreeItemRenderer::updateDisplay(QSizeF size) {
  TreeItemRenderer::updateDisplay(size);
  if (!isSkinned_) return;
  setUseHandCursor(isRowHighlighted() && !isRowSelected());
  if (!isRowSelected()) return;
  const QRectF text({textField().x(), textField().y()}, labelSize(textField().width()));
  const QMarginsF padding(labelPadding_, labelPadding_, labelPadding_, labelPadding_);
  // With a padding of 5 the box reaches 4 past the label at the left and right, but 1 above and
  // below.
  drawing().fillRect(text.adjusted(1, 4, -1, -4) + padding, 0x8DB71F);
}

void KvSkinedTreeItemRenderer::placeToolTip(ToolTipEvent& event) {
  ToolTip* tip = event.toolTip();
  if (!tip) return;
  const QPointF corner = localToGlobal({textField().x(), textField().y()});
  // Moved left where it would cross the right edge: on a stage 800 wide, a tip of 200 at a label
  // at 700 goes to 600.
  tip->move(std::min(corner.x(), Stage::instance().width() - tip->width()),
            corner.y() + (height() - tip->height()) / 2);
}

}  // namespace sarvik
