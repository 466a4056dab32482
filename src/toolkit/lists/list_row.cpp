/*
 * Keeps one renderer for each column of a row, made anew only when its source changes, and hangs
 * it in the row itself or in an area that clips it. useCell fills the table of cells, makes the
 * renderer and sets its parent; dropCell takes it out of whichever parent it has by then. cell and
 * columnAt only read the table.
 */
#include "toolkit/lists/list_row.h"

#include "core/class_info.h"
#include "core/factory.h"

namespace sarvik {

KV_REGISTER(ListArea, Component, "");
KV_REGISTER(ListRow, Component, "");

void ListArea::take(Node* node) {
  NodeList& nodes = children_.content;
  const auto place = std::find(nodes.begin(), nodes.end(), node);
  if (place != nodes.end()) takeChild(nodes, int(place - nodes.begin()));
}

// The children are clipped to this size, so a new size changes how much of them shows, even where
// they have not changed themselves.
void ListArea::place(const QRectF& rect) {
  if (rect.size() != ownSize()) damageTree();
  setActualSize(rect.width(), rect.height());
  move(rect.x(), rect.y());
}

ListRow::ListRow() : selectionIndicator_(make<Shape>()) {
  selectionIndicator_->setMouseEnabled(false);
  addChrome(selectionIndicator_, Layer::Behind);
}

Component* ListRow::useCell(int column, const Value& source, ListArea* holder) {
  if (column >= cellCount()) cells_.resize(column + 1);
  if (!same(cells_[column].source, source)) {
    dropCell(column);
    const Ref<IFactory> factory = toFactory(source);
    if (!factory) return nullptr;
    const Ref<Object> made = factory->newInstance();
    auto* renderer = dynamic_cast<Component*>(made.get());
    // A source that makes no usable component is stored with an empty renderer, so that asking
    // again with the same source does not run the factory again.
    cells_[column] = {source, renderer && canHold(*renderer) ? renderer : nullptr};
  }
  const Ref<Component> renderer = cells_[column].renderer;
  if (!renderer) return nullptr;
  if (holder && renderer->parent() != holder) holder->add(renderer);
  if (!holder && renderer->parent() != this) addChrome(renderer);
  return renderer;
}

void ListRow::dropCell(int column) {
  if (column < 0 || column >= cellCount()) return;
  const Ref<Component> renderer = std::exchange(cells_[column], {}).renderer;
  if (!renderer) return;
  if (auto* holder = dynamic_cast<ListArea*>(renderer->parent()))
    holder->take(renderer);
  else
    removeChrome(renderer);
}

Component* ListRow::cell(int column) const {
  return column >= 0 && column < cellCount() ? cells_[column].renderer.get() : nullptr;
}

// Compares only x, in each renderer's own coordinates, so a point above or below a cell still
// finds its column.
int ListRow::columnAt(QPointF stagePoint) const {
  for (int column = 0; column < cellCount(); ++column) {
    const Component* renderer = cell(column);
    if (!renderer || !renderer->visible()) continue;
    const double x = renderer->globalToLocal(stagePoint).x();
    if (x >= 0 && x < renderer->ownSize().width()) return column;
  }
  return 0;
}

}  // namespace sarvik
