#pragma once

#include "core/timer.h"
#include "dialogs/series/series_order.h"
#include "toolkit/charts/axes/category_axis.h"
#include "toolkit/controls/containers/divided_box.h"
#include "toolkit/design/dialog.h"
#include "toolkit/tree/tree.h"

namespace sarvik {

class DragEvent;

// Puts the series of a chart in order, groups and renames them, and orders and renames its categories. Every
// change reaches the chart at once; nothing is undone. It closes when its chart leaves the display.
// With categories its state is "cool", which shows their pane.
class ReorderSeriesDialog : public Dialog {
  KV_OBJECT(ReorderSeriesDialog)
  KV_MEMBER_THEN(Ref<List>, dataProvider, setDataProvider, fillTree)  // the chart's own series
  KV_MEMBER_THEN(Ref<CategoryAxis>, categoryAxis, setCategoryAxis, copyCategories)
  KV_MEMBER_THEN(Ref<ObservableList>, dataProvider2, setDataProvider2, fillCategoryPane)
  // What the next press of each sort button does: one of the two texts below.
  KV_MEMBER_THEN(QString, sort1type, setSort1type, showSortTips, "Sort (ascending)")
  KV_MEMBER_THEN(QString, sort2type, setSort2type, showSortTips, "Sort (ascending)")

 public:
  ReorderSeriesDialog();

  ChartBase* chart() const { return chart_; }
  void setChart(ChartBase* chart);
  bool useNodeName() const;  // for a radar
  const QString& ascendingText() const { return ascendingText_; }
  void setAscendingText(const QString& text) { renameDirection(ascendingText_, text, "ST_ASCENDING"_n); }
  const QString& descendingText() const { return descendingText_; }
  void setDescendingText(const QString& text) { renameDirection(descendingText_, text, "ST_DESCENDING"_n); }

  void selectItem(Series* series);  // unless it stands in a set
  void ensureVisible(Series* series);
  void updateButtons();
  void close() override;

  sarvik::Tree& seriesTree() const { return *tree_; }
  // None for a chart without categories.
  ListView* categoryList() const { return dataProvider2_ ? categories_.get() : nullptr; }

  // --- for the rows ---
  SeriesDrop operationOf(const DragEvent& event, Series& target) const;
  void drop(const DragEvent& event, Series& target);

 private:
  struct Pane {
    Ref<Container> row, tools;
    Ref<Button> up, down, sort;
  };

  Pane makePane(ListBase& list, void (ReorderSeriesDialog::*move)(int step),
                void (ReorderSeriesDialog::*sort)());
  void makeSeriesPane();
  void makeCategoryPane();
  void renameDirection(QString& direction, const QString& text, Name property);
  QString otherDirection(const QString& direction) const;
  void showSortTips();
  void editRequested(ListEvent& event);

  void fillTree();
  void showSeries();
  void showSeriesAndSoonSelect(Series& series);
  void moveSelectedSeries(int step);
  void sortSeries();
  void seriesEdited(ListEvent& event);
  Ref<Series> draggedSeries(const DragEvent& event) const;  // none when the drag began elsewhere
  void draggedOverTree(DragEvent& event);
  void droppedBelowRows(DragEvent& event);

  void copyCategories();
  void fillCategoryPane();
  void showCategories(const std::vector<Value>& order);
  void moveSelectedCategory(int step);
  void sortCategories();
  void categoryEdited(ListEvent& event);

  Ref<ChartBase> chart_;
  QString ascendingText_ = sort1type_, descendingText_ = QStringLiteral("Sort (descending)");
  Ref<DividedBox> panes_;
  Ref<sarvik::Tree> tree_;
  Ref<ListView> categories_;
  Pane seriesPane_, categoryPane_;
  Ref<Button> groupSwitch_;  // a finger's shift key
  Ref<Timer> secondPress_ = make<Timer>(400, 1);
};

// Opens a new dialog. Committing "reorderSeries" to a chart or to one of its series does the same.
ReorderSeriesDialog& reorderSeriesPublic(ChartBase& chart);

}  // namespace sarvik
