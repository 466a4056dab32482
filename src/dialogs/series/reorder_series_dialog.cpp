#include "dialogs/series/reorder_series_dialog.h"

#include "dialogs/series/bg_text_input.h"
#include "dialogs/series/rs_tree_item_renderer.h"
#include "inspector/processor/property_inspector_adapter.h"
#include "inspector/processor/property_rules.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/property_commit.h"
#include "toolkit/controls/containers/divided_box.h"
#include "toolkit/controls/rule.h"
#include "toolkit/input/data_drag.h"
#include "toolkit/pop_ups.h"
#include "toolkit/skinned/kv_skined_list.h"
#include "toolkit/stage.h"
#include "trees/base/kv_skined_tree.h"

namespace sarvik {

namespace {

constexpr double dialogSide = 400, categoryPaneHeight = 200;
constexpr double reselectDelay = 300;  // milliseconds

template <class Base>
class ListOfNames : public Base {
 public:
  ListOfNames() {
    this->setStyleName("choiceList");
    this->setStyle("isKvSkinedStyle"_n, false);
    this->setStyle("paddingLeft"_n, Design::gap);
    this->setStyle("paddingTop"_n, 0);
    this->setStyle("paddingBottom"_n, 0);
    this->setStyle("selectionColor"_n, 0xCFE2F6);
    this->setStyle("rollOverColor"_n, Design::hairline);
    this->setHorizontalScrollPolicy("off");
    this->setLabelField("displayName");
    this->setRowHeight(Design::fingerSize);
    this->setEditable(true);
    this->setPercentWidth(100);
    this->setPercentHeight(100);
    this->setMinWidth(0);
    this->setMinHeight(0);
  }

  QString itemToLabel(const Value& item) const override {
    const QString name = Base::itemToLabel(item);
    return name.trimmed().isEmpty() ? "(no name)" : name;
  }
  // Also below the rows, where things are dropped.
  bool containsPoint(QPointF local) const override { return QRectF({}, this->ownSize()).contains(local); }

 protected:
  Ref<TextInput> makeItemEditor() const override { return make<BGTextInput>(); }
};

class SetsAsFolders : public TreeDataDescriptor {
 public:
  Value getChildren(const Value& item) const override {
    return isBranch(item) ? Value(item.as<StackedSeries>()->series()) : nullptr;
  }
  bool isBranch(const Value& item) const override { return item.as<StackedSeries>(); }
};

QString sortTip(bool ascending) {
  return ascending ? "Sort (ascending)" : "Sort (descending)";
}

Ref<Button> addTool(Container& tools, Glyph glyph, const QString& tip, const Listener& clicked) {
  const Ref<Button> button = tools.add(Design::button("", "quietButton", clicked));
  Design::pad(*button, {});
  button->setIcon(glyphIcon(glyph));
  button->setToolTip(tip);
  button->setWidth(Design::fingerSize);
  button->setHeight(Design::fingerSize);
  return button;
}

void enableTool(Button& button, bool enabled) {
  button.setEnabled(enabled);
  button.setAlpha(enabled ? 1 : 0.3);
}

// The new name of an edit, which the list must not write by itself. None when it is the old one, which may
// come from a template that would be lost.
std::optional<QString> takeNewName(ListEvent& event) {
  event.preventDefault();
  if (!event.item.isObject() || event.text == labelOf(event.item, "displayName")) return {};
  return event.text;
}

const bool reorderRule =
    commitRule<Object>(CommitStep::ReorderSeries, {"reorderSeries"}, [](Object& target, const Edit& edit) {
      auto* chart = dynamic_cast<ChartBase*>(edit.widget());
      if (!chart) return;
      ReorderSeriesDialog& dialog = reorderSeriesPublic(*chart);
      if (auto* series = dynamic_cast<Series*>(&target)) dialog.selectItem(*series);
    });

}  // namespace

ReorderSeriesDialog& reorderSeriesPublic(ChartBase& chart) {
  if (auto* former = dynamic_cast<ReorderSeriesDialog*>(PopUps::topmostModal())) former->close();
  const auto dialog = make<ReorderSeriesDialog>(chart);
  dialog->show();
  return *dialog;
}

// --- the window ---

ReorderSeriesDialog::ReorderSeriesDialog(ChartBase& chart) : Dialog("Reorder/Rename"), chart_(&chart) {
  const Ref<ObservableList> categories = categoriesOf(chart);
  const Stage& screen = Stage::instance();
  const bool sideBySide =
      screen.width() > screen.height() && screen.height() < dialogSide + categoryPaneHeight;
  setWidth(dialogSide + (categories && sideBySide ? dialogSide : 0));
  setHeight(dialogSide + (categories && !sideBySide ? categoryPaneHeight : 0));
  setResizable(true);
  Design::pad(*this, {Design::gap, Design::gap, Design::gap, Design::gap});
  DividedBox* panes = add(make<DividedBox>(sideBySide ? "horizontal" : "vertical"));
  panes->setPercentWidth(100);
  panes->setPercentHeight(100);
  panes->setStyle(sideBySide ? "horizontalGap"_n : "verticalGap"_n, Design::gap);
  addSeriesPane(*panes);
  if (categories) addCategoryPane(*panes, *categories);
  addButton("Close", {this, &ReorderSeriesDialog::close}, Glyph::Close);
  chart.addEventListener("removedFromStage"_n, {this, &ReorderSeriesDialog::close});
  updateButtons();
}

void ReorderSeriesDialog::close() {
  const Ref<Dialog> kept = this;
  tree_->endEdit(true);
  if (categories_) categories_->endEdit(true);
  Dialog::close();
  PropertyInspectorAdapter::instance().reselectObject();
}

ReorderSeriesDialog::Pane ReorderSeriesDialog::addPane(Container& panes, ListBase& list,
                                                       void (ReorderSeriesDialog::*move)(int),
                                                       void (ReorderSeriesDialog::*sort)()) {
  HBox* row = panes.add(make<HBox>());
  row->setPercentWidth(100);
  row->setPercentHeight(100);
  row->addChild(&list);
  list.addEventListener("valueCommit"_n, {this, &ReorderSeriesDialog::updateButtons});
  list.addEventListener("itemEditBegin"_n, {this, &ReorderSeriesDialog::editRequested});

  Pane pane;
  pane.tools = row->add(make<VBox>());
  pane.tools->setStyle("verticalGap"_n, 0);
  pane.up =
      addTool(*pane.tools, Glyph::Up, "Move up", Listener(this, [=, this](Event&) { (this->*move)(-1); }));
  pane.down =
      addTool(*pane.tools, Glyph::Down, "Move down", Listener(this, [=, this](Event&) { (this->*move)(1); }));
  Rule* rule = pane.tools->add(make<Rule>());
  rule->setWidth(Design::fingerSize);
  rule->setHeight(5);
  rule->setStyle("strokeWidth"_n, 1);
  rule->setStyle("strokeColor"_n, Design::hairline);
  pane.sort = addTool(*pane.tools, Glyph::Sort, sortTip(true), {this, sort});
  return pane;
}

bool ReorderSeriesDialog::Pane::takeDirection() {
  sortsAscending = !sortsAscending;
  sort->setToolTip(sortTip(sortsAscending));
  return !sortsAscending;
}

void ReorderSeriesDialog::addSeriesPane(Container& panes) {
  tree_ = make<ListOfNames<KvSkinedTree>>();
  tree_->setItemRenderer(RSTreeItemRenderer::staticClass());
  tree_->setDataDescriptor(make<SetsAsFolders>());
  tree_->setDragEnabled(true);
  tree_->setStyle("indentation"_n, Design::margin);
  tree_->setToolTip("Reorder series, use dragging with 'shift' key to create a group");
  showSeries();
  seriesPane_ =
      addPane(panes, *tree_, &ReorderSeriesDialog::moveSelectedSeries, &ReorderSeriesDialog::sortSeries);
  groupSwitch_ =
      addTool(*seriesPane_.tools, Glyph::Group, "Group by dragging", Listener(this, [this](Event&) {
        groupSwitch_->setStyleName(groupSwitch_->selected() ? "blueButton" : "quietButton");
      }));
  groupSwitch_->setToggle(true);
  tree_->addEventListener("itemEditEnd"_n, {this, &ReorderSeriesDialog::seriesEdited});
  tree_->addEventListener("dragEnter"_n, {this, &ReorderSeriesDialog::draggedOverTree});
  tree_->addEventListener("dragOver"_n, {this, &ReorderSeriesDialog::draggedOverTree});
  tree_->addEventListener("dragDrop"_n, {this, &ReorderSeriesDialog::droppedBelowRows});
}

void ReorderSeriesDialog::addCategoryPane(Container& panes, const ObservableList& categories) {
  const Ref<ListView> list = make<ListOfNames<KvSkinedList>>();
  list->setDataProvider(make<ObservableList>(categories.toArray()));
  list->addEventListener("itemEditEnd"_n, {this, &ReorderSeriesDialog::categoryEdited});
  categoryPane_ =
      addPane(panes, *list, &ReorderSeriesDialog::moveSelectedCategory, &ReorderSeriesDialog::sortCategories);
  categories_ = list;
}

void ReorderSeriesDialog::updateButtons() {
  const auto* series = tree_->selectedItem().as<Series>();
  enableTool(*seriesPane_.up, series && canMoveSeries(*chart_, *series, -1));
  enableTool(*seriesPane_.down, series && canMoveSeries(*chart_, *series, 1));
  if (!categories_) return;
  const int index = categories_->selectedIndex();
  enableTool(*categoryPane_.up, index > 0);
  enableTool(*categoryPane_.down, index >= 0 && index < categories_->itemCount() - 1);
}

// One press only selects.
void ReorderSeriesDialog::editRequested(ListEvent& event) {
  if (secondPress_->running()) return;
  secondPress_->reset();
  secondPress_->start();
  event.preventDefault();
}

// --- series ---

void ReorderSeriesDialog::showSeries() {
  tree_->setDataProvider(make<ObservableList>(chart_->series()->items()));
}

void ReorderSeriesDialog::showSeriesAndSoonSelect(Series& series) {
  showSeries();
  updateButtons();
  after(reselectDelay, this, [this, moved = WeakRef<Series>(&series)] {
    if (moved) ensureVisible(*moved.get());
  });
}

void ReorderSeriesDialog::selectItem(Series& series) {
  if (chart_->series()->indexOf(&series) < 0) return;
  tree_->setSelectedItem(&series);
  tree_->scrollToIndex(tree_->selectedIndex());
  updateButtons();
}

void ReorderSeriesDialog::ensureVisible(Series& series) {
  for (auto place = SeriesPlace::of(series, *chart_); place && place->set;
       place = SeriesPlace::of(*place->set, *chart_))
    tree_->expandItem(place->set, true);
  tree_->expandItem(&series, true);
  tree_->setSelectedItem(&series);
  tree_->scrollToIndex(tree_->selectedIndex());
  updateButtons();
}

void ReorderSeriesDialog::moveSelectedSeries(int step) {
  const Ref<Series> series = tree_->selectedItem().as<Series>();
  if (!series) return;
  moveSeries(*chart_, *series, step);
  showSeriesAndSoonSelect(*series);
}

void ReorderSeriesDialog::sortSeries() {
  chart_->setSeries(make<List>(sortedByName(chart_->series()->items(), seriesPane_.takeDirection())));
  showSeries();
  updateButtons();
}

void ReorderSeriesDialog::seriesEdited(ListEvent& event) {
  const std::optional<QString> name = takeNewName(event);
  const Ref<Series> series = event.item.as<Series>();
  if (!name || !series) return;
  series->setDisplayName(*name);
  commitProperty(*series, event.item.as<StackedSeries>() ? "displayName"_n : "assignedDisplayName"_n, *name);
  tree_->refreshRows();
}

// --- dragging ---

Ref<Series> ReorderSeriesDialog::draggedSeries(const DragEvent& event) const {
  if (event.dragInitiator() != tree_.get() || !event.dragSource()) return nullptr;
  return itemAt(event.dragSource()->dataForFormat("treeItems"_n).object(), 0).as<Series>();
}

SeriesDrop ReorderSeriesDialog::operationOf(const DragEvent& event, Series& target) const {
  const Ref<Series> dragged = draggedSeries(event);
  if (!dragged) return SeriesDrop::Refused;
  return detectSeriesDrop(*chart_, *dragged, target, event.modifiers.shift || groupSwitch_->selected());
}

void ReorderSeriesDialog::drop(const DragEvent& event, Series& target) {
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
  const bool isBelowRows = last && last->globalToLocal(event.stagePoint).y() >= last->height();
  DataDrag::acceptDragDrop(isBelowRows && draggedSeries(event) ? tree_.get() : nullptr);
}

void ReorderSeriesDialog::droppedBelowRows(DragEvent& event) {
  const Ref<Series> dragged = draggedSeries(event);
  if (!dragged) return;
  moveSeriesToEnd(*chart_, *dragged);
  showSeries();
  ensureVisible(*dragged);
}

// --- categories ---

void ReorderSeriesDialog::showCategories(const std::vector<Value>& order) {
  categories_->setDataProvider(make<ObservableList>(order));
  categories_->scrollToIndex(categories_->selectedIndex());
  reorderCategories(*chart_, order);
  updateButtons();
}

void ReorderSeriesDialog::moveSelectedCategory(int step) {
  std::vector<Value> order = categories_->items().toArray();
  const int from = categories_->selectedIndex(), to = from + step;
  if (from < 0 || to < 0 || to >= std::ssize(order)) return;
  std::swap(order[from], order[to]);
  showCategories(order);
}

void ReorderSeriesDialog::sortCategories() {
  showCategories(sortedByName(categories_->items().toArray(), categoryPane_.takeDirection()));
}

void ReorderSeriesDialog::categoryEdited(ListEvent& event) {
  const std::optional<QString> name = takeNewName(event);
  if (!name) return;
  renameCategory(*chart_, *event.item.object(), event.rowIndex, *name);
  categories_->refreshRows();
}

}  // namespace sarvik
