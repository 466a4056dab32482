/*
 * Adds a grip to the rows of the series tree and makes each row a drop target. A press on the grip
 * starts a drag with the row's item. While a drag passes over, the row asks the dialog what a drop
 * would do, keeps the answer in operation_ and draws it. A drop clears that mark and goes to the
 * dialog, which changes the chart.
 */
#include "dialogs/series/rs_tree_item_renderer.h"

#include "dashboard/walks/parent_search.h"
#include "dialogs/series/reorder_series_dialog.h"
#include "toolkit/input/data_drag.h"
#include "toolkit/tree/tree.h"

namespace sarvik {

KV_REGISTER(RSTreeItemRenderer, TreeItemRenderer, "com.tolvane.sarvik.components");

constexpr double gripSide = 20;

RSTreeItemRenderer::RSTreeItemRenderer() : grip_(makeGlyph(Glyph::Menu, gripSide)) {
  grip_->setStyle("color"_n, Design::outline);
  grip_->setActualSize(gripSide, gripSide);
  addChrome(grip_);
  addEventListener("mouseDown"_n, {this, &RSTreeItemRenderer::pressed});
  addEventListener("dragEnter"_n, {this, &RSTreeItemRenderer::detectOperation});
  addEventListener("dragOver"_n, {this, &RSTreeItemRenderer::detectOperation});
  addEventListener("dragDrop"_n, {this, &RSTreeItemRenderer::executeDropOperation});
  addEventListener("dragExit"_n, Listener(this, [this](Event&) { offer(SeriesDrop::Refused); }));
}

ReorderSeriesDialog* RSTreeItemRenderer::dialog() const {
  return findParentOfType<ReorderSeriesDialog>(tree());
}

Edges RSTreeItemRenderer::insets() const {
  Edges edges = TreeItemRenderer::insets();
  edges.right += Design::fingerSize;
  return edges;
}

void RSTreeItemRenderer::updateDisplay(QSizeF size) {
  TreeItemRenderer::updateDisplay(size);
  // Centres the grip in the strip that insets keeps free. If fingerSize were 44, a row 300 wide
  // would put it at 300 - 32 = 268, with its middle at 278, between 256 and 300.
  grip_->move(size.width() - (Design::fingerSize + gripSide) / 2, (size.height() - gripSide) / 2);
  const QRectF area({}, size);
  drawing().clear();
  drawing().fillRect(area, Design::accent, operation_ == SeriesDrop::Refused ? 0 : 0.12);
  if (operation_ == SeriesDrop::Refused) return;
  // A bar at the start says "goes here", one at both ends "goes together with this".
  constexpr double bar = 4;
  drawing().fillRect({0, 0, bar, size.height()}, Design::accent);
  if (operation_ == SeriesDrop::CreateGroup)
    drawing().fillRect({size.width() - bar, 0, bar, size.height()}, Design::accent);
}

void RSTreeItemRenderer::pressed(PointerEvent& event) {
  // Presses left of the strip, or in a tree outside the dialog, start no drag.
  if (!dialog() || globalToLocal(event.stagePoint).x() < width() - Design::fingerSize) return;
  event.preventDefault();
  tree()->setSelectedItem(data());
  const auto source = make<DragSource>();
  source->addData(make<List>(std::vector<Value>{data()}), "treeItems"_n);
  const Ref<Label> image = Design::label(label(), "title");
  // The image must be measured before its size can be set, and that size decides where it is
  // placed.
  image->validateNow();
  image->setActualSize(image->measuredWidth(), image->measuredHeight());
  const QPointF besideFinger = event.stagePoint - QPointF(image->width() + Design::margin, image->height());
  DataDrag::doDrag(*tree(), source, event, image, tree()->globalToLocal(besideFinger), 0.7);
}

void RSTreeItemRenderer::offer(SeriesDrop operation) {
  // Only another answer costs a redraw, however often dragOver comes.
  if (std::exchange(operation_, operation) != operation) invalidateDisplay();
}

void RSTreeItemRenderer::detectOperation(DragEvent& event) {
  auto* target = data().as<Series>();
  offer(dialog() && target ? dialog()->operationOf(event, *target) : SeriesDrop::Refused);
  DataDrag::acceptDragDrop(operation_ == SeriesDrop::Refused ? nullptr : this);
}

void RSTreeItemRenderer::executeDropOperation(DragEvent& event) {
  // The mark goes first, and the target is held, because the drop refills the tree this row
  // belongs to.
  offer(SeriesDrop::Refused);
  if (const Ref<Series> target = data().as<Series>(); target && dialog()) dialog()->drop(event, *target);
}

}  // namespace sarvik
