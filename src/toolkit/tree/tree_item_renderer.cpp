/*
 * Lays out a tree's row and turns a press before its icon into opening or closing. The
 * TreeListData of the row decides the disclosure icon, the indent and whether the row can be
 * toggled at all. commitProperties() makes the icon, insets() reserves its room and
 * updateDisplay() puts it there. The pointer handler measures against the same insets(), so the
 * strip that reacts follows the layout.
 */
#include "toolkit/tree/tree_item_renderer.h"

#include "toolkit/input/input_events.h"
#include "toolkit/stage.h"
#include "toolkit/tree/tree.h"

namespace sarvik {

KV_REGISTER(TreeListData, ListData, "mx.controls.treeClasses")
    .property("item", &TreeListData::item)
    .property("disclosureIcon", &TreeListData::disclosureIcon)
    .property("indent", &TreeListData::indent)
    .property("depth", &TreeListData::depth)
    .property("open", &TreeListData::open)
    .property("hasChildren", &TreeListData::hasChildren);

KV_REGISTER(TreeItemRenderer, ListItemRenderer, "mx.controls.treeClasses")
    .style("verticalAlign", StyleType::Text, "middle");

TreeItemRenderer::TreeItemRenderer() {
  for (const Name type : {"mouseDown"_n, "click"_n, "doubleClick"_n})
    addEventListener(type, {this, &TreeItemRenderer::pointerActed});
}

Tree* TreeItemRenderer::tree() const {
  return dynamic_cast<sarvik::Tree*>(list());
}

void TreeItemRenderer::commitProperties() {
  ListItemRenderer::commitProperties();
  disclosureIcon_.show(*this, treeData() ? treeData()->disclosureIcon : Value(),
                       QStringLiteral("disclosure"));
  // A leaf's icon is hidden, not removed, so insets() still counts its width and the labels of
  // leaves and branches line up.
  if (Node* icon = disclosureIcon()) icon->setVisible(treeData()->hasChildren);
}

Edges TreeItemRenderer::insets() const {
  Edges edges = ListItemRenderer::insets();
  // The left edge of the base class is replaced, not added to: an indent of 17, an icon 10 wide
  // and a gap of 2 give 29.
  edges.left = treeData() ? treeData()->indent : 0;
  if (disclosureIcon()) edges.left += disclosureIcon_.preferredSize().width() + number("horizontalGap"_n);
  return edges;
}

void TreeItemRenderer::updateDisplay(QSizeF size) {
  ListItemRenderer::updateDisplay(size);
  drawing().clear();
  drawing().fillRect({QPointF(), size}, 0, 0);  // for the pointer
  if (!treeData()) return;
  const QSizeF icon = disclosureIcon_.preferredSize();
  disclosureIcon_.place({QPointF(treeData()->indent, std::round((size.height() - icon.height()) / 2)), icon});
  alignVertically(size.height());
}

void TreeItemRenderer::alignVertically(double height) {
  const QString side = text("verticalAlign"_n);
  if (side != u"top" && side != u"bottom") return;
  for (Node* part : {disclosureIcon(), icon_.node()})
    if (part) part->setY(side == u"top" ? 0 : height - part->height());
  textField().setY(side == u"top" ? 0 : height - textField().height() + TextField::margin);
}

// A finger that presses may be about to scroll: its tap counts.
void TreeItemRenderer::pointerActed(PointerEvent& event) {
  if (!treeData() || !treeData()->hasChildren || mouseX() >= insets().left) return;
  event.stopPropagation();
  const bool isPress = event.type() == "mouseDown"_n;
  // A mouse acts on the press and not on the click after it, a finger the other way round. The
  // event has been stopped by then in either case, so the one that does nothing here doesn't reach
  // the list.
  if (isPress != Stage::instance().isPointerAFinger()) disclosureMouseDownHandler(event);
}

void TreeItemRenderer::disclosureMouseDownHandler(PointerEvent& event) {
  if (const Ref<sarvik::Tree> owner = tree()) owner->toggleByUser(data(), &event);
}

}  // namespace sarvik
