/*
 * Turns nested data into the flat rows of a list and keeps them in step with it. unfold() walks
 * the open items from the top, fills depths_ with one entry for each row and listens to the child
 * lists it passes. A change in one of these lists ends in branchChanged(), which refreshes the
 * rows, patches a single one or unfolds again. Parents and ends of branches are found from depths_
 * alone, so it must match the rows index for index. User actions go through toggleByUser(), which
 * wraps expandItem() in events.
 */
#include "toolkit/tree/tree.h"

#include <QScopedValueRollback>

#include "core/record.h"
#include "toolkit/design/glyph.h"
#include "toolkit/input/data_drag.h"
#include "toolkit/tree/loading_icon.h"
#include "toolkit/tree/tree_item_renderer.h"

namespace sarvik {

KV_REGISTER(TreeEvent, Event, "mx.events")
    .property("item", &TreeEvent::item)
    .property("opening", &TreeEvent::opening)
    .property("animate", &TreeEvent::animate)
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
    .style("loadingIcon", StyleType::Class, LoadingIcon::staticClass())
    .event("itemOpening")
    .event("itemOpen")
    .event("itemClose");

constexpr int deepestBranch = 200;
constexpr QLatin1String placeholderText("loading...");

// A field that is added to TreeEvent has to be copied here too, or the clone holds its default.
Ref<Event> TreeEvent::clone() const {
  auto copy = make<TreeEvent>(type());
  copy->item = item;
  copy->opening = opening;
  copy->animate = animate;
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

Value Tree::makePlaceholder() {
  return Record::of({{"dis"_n, QString(placeholderText)}});
}

// Known by its text and not by identity, so each call of makePlaceholder() may give a record of
// its own.
bool Tree::isPlaceholder(const Value& item) {
  return item.as<Record>() && same(item.object()->get("dis"_n), Value(QString(placeholderText)));
}

void Tree::unfold() {
  // Setting the descriptor to null brings back the default one; the other methods use it without a
  // check.
  if (!dataDescriptor_) dataDescriptor_ = make<TreeDataDescriptor>();
  // All listeners go before the walk adds them again, since lists that are no longer shown must
  // not call back.
  for (const Branch& branch : std::exchange(followed_, {}))
    if (branch.children)
      branch.children->removeEventListener("collectionChange"_n, {this, &Tree::branchChanged});
  open_.removeIf([](const auto& entry) { return !entry.value(); });
  depths_.clear();

  Value top = dataProvider();
  // With showRoot off, two or more roots are still shown as they are. The list of a hidden root is
  // followed too, because a second root would bring the first one back.
  if (auto* roots = top.as<ObservableList>(); roots && !showRoot_ && roots->length() == 1) {
    follow(*roots, -1);
    top = dataDescriptor_->getChildren(roots->getItemAt(0));
  }
  std::vector<Value> shown, above;
  unfold(top, -1, shown, above);
  showItems(make<ObservableList>(std::move(shown)));
  findSlidingRows();
}

// `above` holds the open items on the way down to `children`, so its size gives the depth; `row`
// is the row of the last of them, or -1.
void Tree::unfold(const Value& children, int row, std::vector<Value>& shown, std::vector<Value>& above) {
  const Ref<ObservableList> list = toObservableList(children);
  // Followed only if it is the data's own list; one made by the conversion would not hear of
  // changes.
  if (children.object() == list) follow(*list, row);
  const int depth = int(above.size()) + 1;
  for (const Value& item : list->toArray()) {
    shown.push_back(item);
    depths_.push_back(depth);
    const auto isIt = [&item](const Value& other) { return same(other, item); };
    // An item that lies below itself gets a row there but is not entered again: if A holds B and B
    // holds A, all open, the rows are A, B, A.
    if (!showsChildrenOf(item) || depth >= deepestBranch || std::ranges::any_of(above, isIt)) continue;
    above.push_back(item);
    unfold(dataDescriptor_->getChildren(item), int(shown.size()) - 1, shown, above);
    above.pop_back();
  }
}

void Tree::follow(ObservableList& list, int row) {
  list.addEventListener("collectionChange"_n, {this, &Tree::branchChanged});
  followed_.push_back({&list, row});
}

// A changed property other than "children" leaves the rows in place, so they are only refreshed.
void Tree::branchChanged(CollectionEvent& event) {
  const bool isUpdate = event.kind() == CollectionEvent::Kind::Update && !event.items().empty();
  const auto* change = isUpdate ? event.items().front().as<PropertyChangeEvent>() : nullptr;
  if (change && change->property() && change->property() != "children"_n) return refreshRows();
  if (!changeOneRow(event)) unfold();
}

// Children often come one by one, and by the thousand. Returns false for what is more than a single row.
bool Tree::changeOneRow(const CollectionEvent& event) {
  using Kind = CollectionEvent::Kind;
  const int change = event.kind() == Kind::Add ? 1 : event.kind() == Kind::Remove ? -1 : 0;
  if (change == 0 || event.position() < 0 || event.items().size() != 1) return false;
  const auto isChanged = [&event](const Branch& branch) { return branch.children.get() == event.target(); };
  // An item that shows its children brings more rows than its own, and a list shown under two
  // items would need a row in both places.
  if (showsChildrenOf(event.items().front()) || std::ranges::count_if(followed_, isChanged) != 1)
    return false;
  const Branch branch = *std::ranges::find_if(followed_, isChanged);
  // While the root may be hidden, a change in the top list can decide whether it is, which takes a
  // full unfold.
  if (!showRoot_ && branch.children.get() == dataProvider().object()) return false;

  // Looks for the row of the direct child at the event's position, in depths that are still the
  // old ones. With depths 1 2 3 2 1, position 1 below row 0 is row 3; position 2 is not found and
  // leaves `row` at the end, 4, to append.
  const int depth = branch.row < 0 ? 1 : depths_[branch.row] + 1, end = endOfBranch(branch.row);
  int row = end, count = 0;
  for (int index = branch.row + 1; index < end; ++index)
    if (depths_[index] == depth && count++ == event.position()) row = index;
  if (count + change != branch.children->length()) return false;  // another listener has changed it again

  // Branches at or below the changed row move with it. Without this the next change in one of them
  // would be looked up under the wrong item.
  for (Branch& other : followed_)
    if (other.row >= row) other.row += change;
  if (change > 0) {
    depths_.insert(depths_.begin() + row, depth);
    items().addItemAt(event.items().front(), row);
  } else {
    depths_.erase(depths_.begin() + row);
    items().removeItemAt(row);
  }
  // A running slide keeps row numbers, which may just have shifted.
  findSlidingRows();
  return true;
}

int Tree::depthOf(int index) const {
  return index >= 0 && index < std::ssize(depths_) ? depths_[index] : 1;
}

// The nearest row above with a smaller depth: with depths 1 2 3 2, row 3 belongs to row 0. The
// search ends because the first row has depth 1.
int Tree::parentOf(int index) const {
  const int depth = depthOf(index);
  if (depth == 1) return -1;
  while (depths_[index] >= depth) --index;
  return index;
}

// For -1 the depth is taken as 0, below that of every row, so the branch is the whole tree.
int Tree::endOfBranch(int index) const {
  const int depth = index < 0 ? 0 : depthOf(index), rows = int(depths_.size());
  int end = index + 1;
  while (end < rows && depths_[end] > depth) ++end;
  return end;
}

Value Tree::getParentItem(const Value& item) const {
  return itemAt(parentOf(items().getItemIndex(item)));
}

// --- opening and closing ---

bool Tree::isItemOpen(const Value& item) const {
  return open_.value(item.object());
}

// Items are kept by address, so a plain value cannot be open.
void Tree::setOpen(const Value& item, bool open) {
  if (open && item.isObject())
    open_.insert(item.object(), item.object());
  else
    open_.remove(item.object());
}

// An item that slides shut is already marked as closed, but its rows must last until the slide is
// over.
bool Tree::showsChildrenOf(const Value& item) const {
  return isItemOpen(item) || (slide_ && slide_->item && slide_->item.get() == item.object());
}

void Tree::expandItem(const Value& given, bool open, bool animate) {
  if (open == isItemOpen(given)) return;
  const Value item = given;  // the row that holds it may be given another
  endSlide();
  setOpen(item, open);
  if (animate && stage())
    startSlide(item);
  else
    unfold();
}

// Closes just the same when `open` is false. `seen` ends the walk where items contain each other,
// and the rows are made once, at the end.
void Tree::expandChildrenOf(const Value& item, bool open) {
  endSlide();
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

// isToggling_ turns away a listener that toggles again from within these events.
void Tree::toggleByUser(const Value& given, Event* trigger) {
  if (isToggling_ || slide_ || !enabled()) return;
  // Listeners may let go of the tree, and `toggling` still writes to it on return.
  const Ref<Tree> kept = this;
  const Value item = given;  // the row that holds it may be given another
  const QScopedValueRollback toggling(isToggling_, true);
  const bool opens = !isItemOpen(item);
  const Ref<TreeEvent> opening = makeEvent("itemOpening"_n, item, opens, trigger);
  if (!dispatchEvent(*opening)) return;
  // `animate` is read after the dispatch, so that a listener's choice counts.
  expandItem(item, opens, opening->animate);
  dispatchEvent(*makeEvent(opens ? "itemOpen"_n : "itemClose"_n, item, opens, trigger));
}

Ref<TreeEvent> Tree::makeEvent(Name type, const Value& item, bool opening, Event* trigger) const {
  auto event = make<TreeEvent>(type);
  event->item = item;
  event->opening = opening;
  event->itemRenderer = itemToItemRenderer(item);
  event->triggerEvent = trigger;
  return event;
}

// Right opens and goes in, Left closes and goes out.
void Tree::keyPressed(KeyboardEvent& event) {
  endSlide();  // no key is lost
  const int index = caretIndex();
  const bool goesIn = event.keyCode() == KeyCode::Right;
  if (index < 0 || index >= itemCount() || (!goesIn && event.keyCode() != KeyCode::Left))
    return ListView::keyPressed(event);
  event.preventDefault();
  const Value item = itemAt(index);
  // The first press opens or closes, the next one moves. toggleByUser() would ignore it during a
  // slide, hence endSlide() above.
  if (dataDescriptor_->isBranch(item) && isItemOpen(item) != goesIn) return toggleByUser(item, &event);
  // Left goes to the parent, Right to the first child, which is the next row if that is deeper. -1
  // means there is none; past the last row depthOf() answers 1, which is never deeper.
  const int next = !goesIn ? parentOf(index) : depthOf(index + 1) > depthOf(index) ? index + 1 : -1;
  scrollToIndex(next);
  selectByUser(next);
}

void Tree::addDragData(DragSource& source) {
  source.addData(selectedItems(), "treeItems"_n);
}

// --- a row's look ---

QString Tree::itemToLabel(const Value& item) const {
  return isPlaceholder(item) ? placeholderText : ListView::itemToLabel(item);
}

// The item's own icon wins over the styles for leaves and folders, but not over the loading icon.
Value Tree::itemToIcon(const Value& item) const {
  if (isPlaceholder(item)) return getStyle("loadingIcon"_n);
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
  // At the default indentation of 17 a row of depth 3 is moved in by 34.
  data->indent = (data->depth - 1) * number("indentation"_n);
  data->open = isItemOpen(row.item());
  data->hasChildren = dataDescriptor_->isBranch(row.item());
  data->disclosureIcon = getStyle(data->open ? "disclosureOpenIcon"_n : "disclosureClosedIcon"_n);
  return data;
}

void Tree::drawRowBackground(Drawing& drawing, const ListRow& row) {
  const std::vector<uint32_t> grounds = colors("depthColors"_n);
  if (grounds.empty()) return ListView::drawRowBackground(drawing, row);
  // Rows deeper than the list of colours take its last one: with 3 colours, depth 5 gets index 2.
  drawing.fillRect({QPointF(), row.ownSize()},
                   grounds[std::min<size_t>(depthOf(row.index()), grounds.size()) - 1]);
}

}  // namespace sarvik
