#include "toolkit/tree/tree.h"

#include <QScopedValueRollback>

#include "toolkit/design/glyph.h"
#include "toolkit/input/data_drag.h"
#include "toolkit/tree/tree_item_renderer.h"

namespace sarvik {

KV_REGISTER(TreeEvent, Event, "mx.events")
    .property("item", &TreeEvent::item)
    .property("opening", &TreeEvent::opening)
    .property("itemRenderer", &TreeEvent::itemRenderer)
    .property("triggerEvent", &TreeEvent::triggerEvent);

KV_REGISTER(Tree, ListView, "mx.controls")
    .member("dataDescriptor")
    .transient()
    .method("expandItem", &Tree::expandItem)
    .method("expandChildrenOf", &Tree::expandChildrenOf)
    .method("isItemOpen", &Tree::isItemOpen)
    .method("getParentItem", &Tree::getParentItem)
    .style("indentation", StyleType::Number, 17)
    .style("depthColors", StyleType::List)
    .style("disclosureOpenIcon", StyleType::Class)
    .style("disclosureClosedIcon", StyleType::Class)
    .style("folderOpenIcon", StyleType::Class)
    .style("folderClosedIcon", StyleType::Class)
    .style("defaultLeafIcon", StyleType::Class)
    .style("loadingIcon", StyleType::Class)
    .event("itemOpening")
    .event("itemOpen")
    .event("itemClose");

constexpr int deepestBranch = 200;

Ref<Event> TreeEvent::clone() const {
  auto copy = make<TreeEvent>(type());
  copy->item = item;
  copy->opening = opening;
  copy->itemRenderer = itemRenderer;
  copy->triggerEvent = triggerEvent;
  return copy;
}

Tree::Tree() : dataDescriptor_(make<TreeDataDescriptor>()) {
  constexpr double iconSide = 16;
  setItemRenderer(TreeItemRenderer::staticClass());
  setDefaultStyle("disclosureOpenIcon"_n, glyphIcon(Glyph::Down, iconSide));
  setDefaultStyle("disclosureClosedIcon"_n, glyphIcon(Glyph::Right, iconSide));
}

// --- the rows ---

void Tree::dataProviderChanged() {
  unfold();
}

void Tree::unfold() {
  if (!dataDescriptor_) dataDescriptor_ = make<TreeDataDescriptor>();
  for (const WeakRef<ObservableList>& list : std::exchange(followed_, {}))
    if (list) list->removeEventListener("collectionChange"_n, {this, &Tree::branchChanged});
  open_.removeIf([](const auto& entry) { return !entry.value(); });
  lines_.clear();

  Value top = dataProvider();
  if (auto* roots = top.as<ObservableList>(); roots && !showRoot_ && roots->length() == 1) {
    follow(*roots);
    top = dataDescriptor_->getChildren(roots->getItemAt(0));
  }
  std::vector<Value> shown;
  unfold(top, -1, shown);
  showItems(make<ObservableList>(std::move(shown)));
}

void Tree::unfold(const Value& children, int parent, std::vector<Value>& shown) {
  const Ref<ObservableList> list = toObservableList(children);
  if (children.object() == list) follow(*list);
  const int depth = parent < 0 ? 1 : lines_[parent].depth + 1;
  const auto isAbove = [&](const Value& item) {
    for (int row = parent; row >= 0; row = lines_[row].parent)
      if (same(shown[row], item)) return true;
    return false;
  };
  for (const Value& item : list->toArray()) {
    shown.push_back(item);
    lines_.push_back({depth, parent});
    if (isItemOpen(item) && depth < deepestBranch && !isAbove(item))
      unfold(dataDescriptor_->getChildren(item), int(shown.size()) - 1, shown);
  }
}

void Tree::follow(ObservableList& list) {
  list.addEventListener("collectionChange"_n, {this, &Tree::branchChanged});
  followed_.emplace_back(&list);
}

void Tree::branchChanged(CollectionEvent& event) {
  const bool isUpdate = event.kind() == CollectionEvent::Kind::Update && !event.items().empty();
  const auto* change = isUpdate ? event.items().front().as<PropertyChangeEvent>() : nullptr;
  if (change && change->property() && change->property() != "children"_n) return refreshRows();
  unfold();
}

int Tree::depthOf(int index) const {
  return index >= 0 && index < std::ssize(lines_) ? lines_[index].depth : 1;
}

Value Tree::getParentItem(const Value& item) const {
  const int index = items().getItemIndex(item);
  return index >= 0 && index < std::ssize(lines_) ? itemAt(lines_[index].parent) : nullptr;
}

// --- opening and closing ---

bool Tree::isItemOpen(const Value& item) const {
  return open_.value(item.object());
}

void Tree::setOpen(const Value& item, bool open) {
  if (open && item.isObject())
    open_.insert(item.object(), item.object());
  else
    open_.remove(item.object());
}

void Tree::expandItem(const Value& item, bool open) {
  if (open == isItemOpen(item)) return;
  setOpen(item, open);
  unfold();
}

void Tree::expandChildrenOf(const Value& item, bool open) {
  QSet<const Object*> seen;
  for (std::vector<Value> due{item}; !due.empty();) {
    const Value next = due.back();
    due.pop_back();
    if (seen.contains(next.object()) || !dataDescriptor_->isBranch(next)) continue;
    seen.insert(next.object());
    setOpen(next, open);
    std::ranges::copy(toObservableList(dataDescriptor_->getChildren(next))->toArray(),
                      std::back_inserter(due));
  }
  unfold();
}

void Tree::toggleByUser(const Value& given, Event* trigger) {
  if (isToggling_ || !enabled()) return;
  const Ref<Tree> kept = this;
  const Value item = given;  // the row that holds it may be given another
  const QScopedValueRollback toggling(isToggling_, true);
  const bool opens = !isItemOpen(item);
  if (!tellOf("itemOpening"_n, item, opens, trigger)) return;
  expandItem(item, opens);
  tellOf(opens ? "itemOpen"_n : "itemClose"_n, item, opens, trigger);
}

bool Tree::tellOf(Name type, const Value& item, bool opening, Event* trigger) {
  const auto event = make<TreeEvent>(type);
  event->item = item;
  event->opening = opening;
  event->itemRenderer = itemToItemRenderer(item);
  event->triggerEvent = trigger;
  return dispatchEvent(*event);
}

// Right opens and goes in, Left closes and goes out.
void Tree::keyPressed(KeyboardEvent& event) {
  const int index = caretIndex();
  const bool goesIn = event.keyCode() == KeyCode::Right;
  if (index < 0 || index >= std::ssize(lines_) || (!goesIn && event.keyCode() != KeyCode::Left))
    return ListView::keyPressed(event);
  event.preventDefault();
  const Value item = itemAt(index);
  if (dataDescriptor_->isBranch(item) && isItemOpen(item) != goesIn) return toggleByUser(item, &event);
  const int next = !goesIn ? lines_[index].parent : depthOf(index + 1) > depthOf(index) ? index + 1 : -1;
  scrollToIndex(next);
  selectByUser(next);
}

void Tree::addDragData(DragSource& source) {
  source.addData(selectedItems(), "treeItems"_n);
}

// --- a row's look ---

Value Tree::itemToIcon(const Value& item) const {
  if (const Value own = ListView::itemToIcon(item); !own.isNone()) return own;
  if (!dataDescriptor_->isBranch(item)) return getStyle("defaultLeafIcon"_n);
  return getStyle(isItemOpen(item) ? "folderOpenIcon"_n : "folderClosedIcon"_n);
}

Ref<ListData> Tree::makeListData(const ListRow& row) {
  auto data = make<TreeListData>();
  data->item = row.item();
  data->label = itemToLabel(row.item());
  data->icon = itemToIcon(row.item());
  data->rowIndex = row.index();
  data->owner = this;
  data->depth = depthOf(row.index());
  data->indent = (data->depth - 1) * number("indentation"_n);
  data->open = isItemOpen(row.item());
  data->hasChildren = dataDescriptor_->isBranch(row.item());
  data->disclosureIcon = getStyle(data->open ? "disclosureOpenIcon"_n : "disclosureClosedIcon"_n);
  return data;
}

void Tree::drawRowBackground(Drawing& drawing, const ListRow& row) {
  const std::vector<uint32_t> grounds = colors("depthColors"_n);
  if (grounds.empty()) return ListView::drawRowBackground(drawing, row);
  drawing.fillRect({QPointF(), row.ownSize()},
                   grounds[std::min<size_t>(depthOf(row.index()), grounds.size()) - 1]);
}

}  // namespace sarvik
