/*
 * Opens a dialog that edits a chart's series and categories in two panes, each a list with buttons
 * for moving and sorting. Buttons, edits and drops go through to the chart, and the lists are
 * filled or refreshed to match. Setters do the filling: a new series list fills the tree, and a
 * new axis leads to a copy of its categories, which shows or hides their pane. The rows of the
 * tree ask the dialog what a drop would do and hand the drop to it.
 */
#include "dialogs/series/reorder_series_dialog.h"

#include "charts/categories/category_axis.h"
#include "core/listening.h"
#include "dialogs/series/bg_text_input.h"
#include "dialogs/series/rs_tree_item_renderer.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "inspector/processor/property_rules.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/property_commit.h"
#include "toolkit/charts/pie/pie_chart.h"
#include "toolkit/charts/radar/radar_chart.h"
#include "toolkit/controls/rule.h"
#include "toolkit/input/data_drag.h"
#include "toolkit/pop_ups.h"
#include "toolkit/skinned/kv_skined_list.h"
#include "toolkit/stage.h"
#include "trees/base/kv_skined_tree.h"

namespace sarvik {

KV_REGISTER(ReorderSeriesDialog, TitleWindow, "com.tolvane.sarvik.components")
    .property("chart", &ReorderSeriesDialog::chart, &ReorderSeriesDialog::setChart)
    .property("useNodeName", &ReorderSeriesDialog::useNodeName)
    .property("ST_ASCENDING", &ReorderSeriesDialog::ascendingText, &ReorderSeriesDialog::setAscendingText)
    .property("ST_DESCENDING", &ReorderSeriesDialog::descendingText, &ReorderSeriesDialog::setDescendingText)
    .method("selectItem", &ReorderSeriesDialog::selectItem)
    .method("ensureVisible", &ReorderSeriesDialog::ensureVisible)
    .method("updateButtons", &ReorderSeriesDialog::updateButtons);

namespace {

constexpr double dialogSide = 400, categoryPaneHeight = 200;
constexpr double reselectDelay = 300;  // milliseconds

// Dresses the tree of series and the list of categories alike. A blank name gets a label in
// brackets, for the row would otherwise show nothing.
template <class Base>
class ListOfNames : public Base {
 public:
  ListOfNames() {
    Design::dressList(*this);
    this->setStyle("isKvSkinedStyle"_n, false);
    this->setLabelField("displayName");
    this->setWordWrap(true);  // scrolling sideways would take the grips out of reach
    this->setEditable(true);
  }

  QString itemToLabel(const Value& item) const override {
    const QString name = Base::itemToLabel(item);
    return name.trimmed().isEmpty() ? "(no name)" : name;
  }
  // Also below the rows, where things are dropped.
  bool containsPoint(QPointF local) const override { return QRectF({}, this->ownSize()).contains(local); }

 protected:
  Ref<TextInput> makeItemEditor(int) const override { return make<BGTextInput>(); }
};

// Only a StackedSeries opens as a folder; for other items the children are null.
class SetsAsFolders : public TreeDataDescriptor {
 public:
  Value getChildren(const Value& item) const override {
    return isBranch(item) ? Value(item.as<StackedSeries>()->series()) : nullptr;
  }
  bool isBranch(const Value& item) const override { return item.as<StackedSeries>(); }
};

// The new name of an edit, which the list must not write by itself. None when it is the old one, which may
// come from a template that would be lost.
std::optional<QString> takeNewName(ListEvent& event) {
  event.preventDefault();
  if (!event.item.isObject() || event.text == labelOf(event.item, "displayName")) return {};
  return event.text;
}

// Initialising this constant registers the rule. The commit's target may be the chart itself; the
// cast then gives null, and selectItem leaves the selection alone.
const bool reorderRule =
    commitRule<Object>(CommitStep::ReorderSeries, {"reorderSeries"}, [](Object& target, const Edit& edit) {
      auto* chart = dynamic_cast<ChartBase*>(edit.widget());
      if (!chart) return;
      reorderSeriesPublic(*chart).selectItem(dynamic_cast<Series*>(&target));
    });

}  // namespace

ReorderSeriesDialog& reorderSeriesPublic(ChartBase& chart) {
  if (auto* former = dynamic_cast<ReorderSeriesDialog*>(PopUps::topmostModal())) former->close();
  const auto dialog = make<ReorderSeriesDialog>();
  dialog->setChart(&chart);
  dialog->show();
  return *dialog;
}

// --- the window ---

ReorderSeriesDialog::ReorderSeriesDialog() : Dialog("Reorder/Rename"), panes_(add(make<DividedBox>())) {
  setWidth(dialogSide);
  setHeight(dialogSide);
  setResizable(true);
  Design::pad(*this, {Design::gap, Design::gap, Design::gap, Design::gap});
  panes_->setPercentWidth(100);
  panes_->setPercentHeight(100);
  for (const Name gap : {"horizontalGap"_n, "verticalGap"_n}) panes_->setStyle(gap, Design::gap);
  // Both panes must exist before the sort tips and the buttons are updated, since those calls
  // reach into both. Only the series pane is put in here; the other joins when there are
  // categories.
  makeSeriesPane();
  makeCategoryPane();
  panes_->addChild(seriesPane_.row);
  addButton("Close", Listener(this, [this](Event&) { dispatch("close"_n); }), Glyph::Close);
  showSortTips();
  updateButtons();
}

void ReorderSeriesDialog::setChart(ChartBase* chart) {
  moveListeners(chart_, chart, {{"removedFromStage"_n, {this, &ReorderSeriesDialog::close}}});
  assign(chart_, chart, "chart"_n);
  showSeries();
  setCategoryAxis(chart ? findCategoryAxisNoneValue(*chart) : nullptr);
  // Setting the axis copies the categories only when the axis differs. Going from one pie to
  // another leaves it null both times, and the copy here still brings in the new items.
  copyCategories();
}

bool ReorderSeriesDialog::useNodeName() const {
  return dynamic_cast<const RadarChart*>(chart_.get());
}

void ReorderSeriesDialog::close() {
  // Closing may drop the last reference from outside, so this one keeps the dialog alive until the
  // method ends. Open editors are ended before that, while the window still stands.
  const Ref<Dialog> kept = this;
  tree_->endEdit(true);
  categories_->endEdit(true);
  Dialog::close();
  PropertyInspectorAdapter::instance().reselectObject();
}

// Builds what the two panes share: the list beside a column of tools. The move and sort methods
// come in as member pointers, so one body serves both; the arrows pass a step of -1 or 1.
ReorderSeriesDialog::Pane ReorderSeriesDialog::makePane(ListBase& list,
                                                        void (ReorderSeriesDialog::*move)(int),
                                                        void (ReorderSeriesDialog::*sort)()) {
  const auto row = make<HBox>();
  row->setPercentWidth(100);
  row->setPercentHeight(100);
  row->addChild(&list);
  list.addEventListener("valueCommit"_n, {this, &ReorderSeriesDialog::updateButtons});
  list.addEventListener("itemEditBegin"_n, {this, &ReorderSeriesDialog::editRequested});

  Pane pane;
  pane.row = row;
  pane.tools = row->add(make<VBox>());
  pane.tools->setStyle("verticalGap"_n, 0);
  pane.up = pane.tools->add(
      Design::toolButton(Glyph::Up, "Move up", Listener(this, [=, this](Event&) { (this->*move)(-1); })));
  pane.down = pane.tools->add(
      Design::toolButton(Glyph::Down, "Move down", Listener(this, [=, this](Event&) { (this->*move)(1); })));
  Rule* rule = pane.tools->add(make<Rule>());
  rule->setWidth(Design::fingerSize);
  rule->setHeight(5);
  rule->setStyle("strokeWidth"_n, 1);
  rule->setStyle("strokeColor"_n, Design::hairline);
  pane.sort = pane.tools->add(Design::toolButton(Glyph::Sort, {}, {this, sort}));
  return pane;
}

void ReorderSeriesDialog::renameDirection(QString& direction, const QString& text, Name property) {
  // The next direction is kept and compared as text. Renaming "Sort (ascending)" to "A-Z"
  // therefore changes sort1type_ and sort2type_ where they hold the old text, and must do so
  // before the assignment overwrites it; otherwise neither would equal ascendingText_ and the next
  // sort would run descending.
  if (sort1type_ == direction) setSort1type(text);
  if (sort2type_ == direction) setSort2type(text);
  assign(direction, text, property);
}

QString ReorderSeriesDialog::otherDirection(const QString& direction) const {
  return direction == ascendingText_ ? descendingText_ : ascendingText_;
}

void ReorderSeriesDialog::showSortTips() {
  seriesPane_.sort->setToolTip(sort1type_);
  categoryPane_.sort->setToolTip(sort2type_);
}

void ReorderSeriesDialog::makeSeriesPane() {
  tree_ = make<ListOfNames<KvSkinedTree>>();
  tree_->setItemRenderer(RSTreeItemRenderer::staticClass());
  tree_->setDataDescriptor(make<SetsAsFolders>());
  tree_->setDragEnabled(true);
  tree_->setStyle("indentation"_n, Design::margin);
  tree_->setToolTip("Reorder series, use dragging with 'shift' key to create a group");
  seriesPane_ = makePane(*tree_, &ReorderSeriesDialog::moveSelectedSeries, &ReorderSeriesDialog::sortSeries);
  groupSwitch_ = Design::toolButton(
      Glyph::Group, "Group by dragging", Listener(this, [this](Event&) {
        groupSwitch_->setStyleName(groupSwitch_->selected() ? "blueButton" : "quietButton");
      }));
  // As a toggle the button keeps its state between drags; operationOf reads it in place of the
  // shift key, and the style only shows it.
  groupSwitch_->setToggle(true);
  seriesPane_.tools->addChild(groupSwitch_);
  tree_->addEventListener("itemEditEnd"_n, {this, &ReorderSeriesDialog::seriesEdited});
  tree_->addEventListener("dragEnter"_n, {this, &ReorderSeriesDialog::draggedOverTree});
  tree_->addEventListener("dragOver"_n, {this, &ReorderSeriesDialog::draggedOverTree});
  tree_->addEventListener("dragDrop"_n, {this, &ReorderSeriesDialog::droppedBelowRows});
}

void ReorderSeriesDialog::makeCategoryPane() {
  categories_ = make<ListOfNames<KvSkinedList>>();
  categories_->addEventListener("itemEditEnd"_n, {this, &ReorderSeriesDialog::categoryEdited});
  categoryPane_ = makePane(*categories_, &ReorderSeriesDialog::moveSelectedCategory,
                           &ReorderSeriesDialog::sortCategories);
}

void ReorderSeriesDialog::updateButtons() {
  const auto* series = chart_ ? tree_->selectedItem().as<Series>() : nullptr;
  Design::enableTool(*seriesPane_.up, series && canMoveSeries(*chart_, *series, -1));
  Design::enableTool(*seriesPane_.down, series && canMoveSeries(*chart_, *series, 1));
  // With three categories, index 0 allows only down and index 2 only up. Without a selection the
  // index is -1, and both are off.
  const int index = categories_->selectedIndex();
  Design::enableTool(*categoryPane_.up, index > 0);
  Design::enableTool(*categoryPane_.down, index >= 0 && index < categories_->itemCount() - 1);
}

// One press only selects.
void ReorderSeriesDialog::editRequested(ListEvent& event) {
  // An edit is let through only if another one was asked for while the timer still runs; otherwise
  // the timer starts again and the edit is cancelled.
  if (secondPress_->running()) return;
  secondPress_->reset();
  secondPress_->start();
  event.preventDefault();
}

// --- series ---

void ReorderSeriesDialog::fillTree() {
  // A new wrapper each time gives the tree another provider even when the chart's list is the same
  // object, and keeps the tree from working on that list itself.
  tree_->setDataProvider(make<ObservableList>(itemsOf(dataProvider_)));
  updateButtons();
}

// The chart's list may be the same one while a set in it has changed.
void ReorderSeriesDialog::showSeries() {
  const Ref<List> series = chart_ ? chart_->series() : nullptr;
  if (series == dataProvider_) return fillTree();
  setDataProvider(series);
}

void ReorderSeriesDialog::showSeriesAndSoonSelect(Series& series) {
  showSeries();
  // The weak reference does not keep a removed series alive; ensureVisible takes null and does
  // nothing then.
  after(reselectDelay, this, [this, moved = WeakRef<Series>(&series)] { ensureVisible(moved.get()); });
}

void ReorderSeriesDialog::selectItem(Series* series) {
  if (!series || !dataProvider_ || dataProvider_->indexOf(series) < 0) return;
  tree_->setSelectedItem(series);
  tree_->scrollToIndex(tree_->selectedIndex());
  updateButtons();
}

void ReorderSeriesDialog::ensureVisible(Series* series) {
  if (!series || !chart_) return;
  // Climbs from the series to its outermost set and opens each on the way. For a series in set B
  // inside set A, B opens first, then A. This precedes the selection because the scroll needs the
  // index of the series' row.
  for (auto place = SeriesPlace::of(*series, *chart_); place && place->set;
       place = SeriesPlace::of(*place->set, *chart_))
    tree_->expandItem(place->set, true);
  tree_->expandItem(series, true);
  tree_->setSelectedItem(series);
  tree_->scrollToIndex(tree_->selectedIndex());
  updateButtons();
}

void ReorderSeriesDialog::moveSelectedSeries(int step) {
  const Ref<Series> series = tree_->selectedItem().as<Series>();
  if (!series || !chart_) return;
  moveSeries(*chart_, *series, step);
  showSeriesAndSoonSelect(*series);
}

void ReorderSeriesDialog::sortSeries() {
  if (!chart_) return;
  // The tip names what this press does, so the sort reads sort1type_ first and turns it over
  // afterwards. The new list differs from dataProvider_, so showSeries goes through the setter.
  chart_->setSeries(make<List>(sortedByName(chart_->series()->items(), sort1type_ == ascendingText_)));
  setSort1type(otherDirection(sort1type_));
  showSeries();
}

void ReorderSeriesDialog::seriesEdited(ListEvent& event) {
  // Called before the checks, since it must stop the list's own writing even when no name follows.
  const std::optional<QString> name = takeNewName(event);
  const Ref<Series> series = event.item.as<Series>();
  if (!name || !series) return;
  series->setDisplayName(*name);
  commitProperty(*series, event.item.as<StackedSeries>() ? "displayName"_n : "assignedDisplayName"_n, *name);
  tree_->refreshRows();
}

// --- dragging ---

Ref<Series> ReorderSeriesDialog::draggedSeries(const DragEvent& event) const {
  // A drag from elsewhere may carry the same format, so the initiator must be this very tree. Only
  // the first item carried is used.
  if (!chart_ || event.dragInitiator() != tree_.get() || !event.dragSource()) return nullptr;
  return itemAt(event.dragSource()->dataForFormat("treeItems"_n).object(), 0).as<Series>();
}

SeriesDrop ReorderSeriesDialog::operationOf(const DragEvent& event, Series& target) const {
  const Ref<Series> dragged = draggedSeries(event);
  if (!dragged) return SeriesDrop::Refused;
  return detectSeriesDrop(*chart_, *dragged, target, event.modifiers.shift || groupSwitch_->selected());
}

void ReorderSeriesDialog::drop(const DragEvent& event, Series& target) {
  // Worked out again from the event, for the row has already dropped its mark. An answer other
  // than Refused means that there is a chart and that result holds a series.
  const SeriesDrop operation = operationOf(event, target);
  Ref<Series> result = draggedSeries(event);
  if (operation == SeriesDrop::Refused) return;
  if (operation == SeriesDrop::CreateGroup)
    result = groupSeries(*chart_, *result, target);
  else
    moveSeriesOnto(*chart_, *result, target);
  if (result) showSeriesAndSoonSelect(*result);
}

// What a row has refused reaches the tree too, and stays refused.
void ReorderSeriesDialog::draggedOverTree(DragEvent& event) {
  const ListRow* last = tree_->rowAt(tree_->itemCount() - 1);
  // The pointer is measured in the last row's own space: with a row 40 high, a y of 55 lies below
  // it. Null refuses the drop.
  const bool isBelowRows = last && last->globalToLocal(event.stagePoint).y() >= last->height();
  DataDrag::acceptDragDrop(isBelowRows && draggedSeries(event) ? tree_.get() : nullptr);
}

void ReorderSeriesDialog::droppedBelowRows(DragEvent& event) {
  const Ref<Series> dragged = draggedSeries(event);
  if (!dragged) return;
  moveSeriesToEnd(*chart_, *dragged);
  showSeries();
  ensureVisible(dragged);
}

// --- categories ---

// A pie has no axis: its items are its categories.
void ReorderSeriesDialog::copyCategories() {
  Ref<ObservableList> categories = categoryAxis_ ? categoryAxis_->categories() : nullptr;
  if (dynamic_cast<PieChart*>(chart_.get())) categories = categoriesOf(*chart_);
  // The copy lets the dialog swap and sort without touching the axis's own list; reorderCategories
  // passes the order on. Null takes the pane away.
  setDataProvider2(categories ? make<ObservableList>(categories->toArray()) : nullptr);
}

// On a low screen the panes stand side by side.
void ReorderSeriesDialog::fillCategoryPane() {
  categories_->setDataProvider(dataProvider2_);
  updateButtons();
  const bool hasPane = dataProvider2_;
  // Leaves when the pane is already in or out as needed, so a new order of categories does not
  // undo a size the user has given the window.
  if (hasPane == (categoryPane_.row->parent() == panes_.get())) return;
  setCurrentState(hasPane ? "cool" : "");
  if (hasPane)
    panes_->addChild(categoryPane_.row);
  else
    panes_->removeChild(categoryPane_.row);
  const Stage& screen = Stage::instance();
  // With categories, a screen of 800 by 500 is wider than high and lower than 400 + 200, so the
  // window becomes 800 by 400 before scaling. On 1200 by 900 it stays upright at 400 by 600.
  const bool sideBySide =
      screen.width() > screen.height() && screen.height() < dialogSide + categoryPaneHeight;
  panes_->setDirection(sideBySide ? "horizontal" : "vertical");
  setWidth((dialogSide + (hasPane && sideBySide ? dialogSide : 0)) * scaleX());
  setHeight((dialogSide + (hasPane && !sideBySide ? categoryPaneHeight : 0)) * scaleY());
}

void ReorderSeriesDialog::showCategories(const std::vector<Value>& order) {
  setDataProvider2(make<ObservableList>(order));
  categories_->scrollToIndex(categories_->selectedIndex());
  if (chart_) reorderCategories(*chart_, order);
}

void ReorderSeriesDialog::moveSelectedCategory(int step) {
  std::vector<Value> order = categories_->items().toArray();
  const int from = categories_->selectedIndex(), to = from + step;
  if (from < 0 || to < 0 || to >= std::ssize(order)) return;
  std::swap(order[from], order[to]);
  showCategories(order);
}

void ReorderSeriesDialog::sortCategories() {
  showCategories(sortedByName(categories_->items().toArray(), sort2type_ == ascendingText_));
  setSort2type(otherDirection(sort2type_));
}

void ReorderSeriesDialog::categoryEdited(ListEvent& event) {
  const std::optional<QString> name = takeNewName(event);
  if (!name || !chart_) return;
  // A name is returned only for an object, so the item can be dereferenced here.
  renameCategory(*chart_, *event.item.object(), event.rowIndex, *name);
  categories_->refreshRows();
}

}  // namespace sarvik
