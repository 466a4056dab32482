#pragma once

#include "core/timer.h"
#include "dialogs/series/series_order.h"
#include "toolkit/design/dialog.h"
#include "toolkit/tree/tree.h"

namespace sarvik {

class DragEvent;

// Puts the series of a chart in order, groups and renames them, and orders and renames its categories. Every
// change reaches the chart at once; nothing is undone. It closes when its chart leaves the display.
class ReorderSeriesDialog : public Dialog {
 public:
  explicit ReorderSeriesDialog(ChartBase& chart);

  void selectItem(Series& series);  // unless it stands in a set
  void ensureVisible(Series& series);
  void close() override;

  sarvik::Tree& seriesTree() const { return *tree_; }
  ListView* categoryList() const { return categories_; }  // none for a chart without categories

  // --- for the rows ---
  SeriesDrop operationOf(const DragEvent& event, Series& target) const;
  void drop(const DragEvent& event, Series& target);

 private:
  struct Pane {
    Ref<Container> tools;
    Ref<Button> up, down, sort;
    bool sortsAscending = true;  // at the next press

    bool takeDirection();
  };

  Pane addPane(Container& panes, ListBase& list, void (ReorderSeriesDialog::*move)(int step),
               void (ReorderSeriesDialog::*sort)());
  void addSeriesPane(Container& panes);
  void addCategoryPane(Container& panes, const ObservableList& categories);
  void updateButtons();
  void editRequested(ListEvent& event);

  void showSeries();
  void showSeriesAndSoonSelect(Series& series);
  void moveSelectedSeries(int step);
  void sortSeries();
  void seriesEdited(ListEvent& event);
  Ref<Series> draggedSeries(const DragEvent& event) const;  // none when the drag began elsewhere
  void draggedOverTree(DragEvent& event);
  void droppedBelowRows(DragEvent& event);

  void showCategories(const std::vector<Value>& order);
  void moveSelectedCategory(int step);
  void sortCategories();
  void categoryEdited(ListEvent& event);

  Ref<ChartBase> chart_;
  Ref<sarvik::Tree> tree_;
  Ref<ListView> categories_;
  Pane seriesPane_, categoryPane_;
  Ref<Button> groupSwitch_;  // a finger's shift key
  Ref<Timer> secondPress_ = make<Timer>(400, 1);
};

// Opens a new dialog. Committing "reorderSeries" to a chart or to one of its series does the same.
ReorderSeriesDialog& reorderSeriesPublic(ChartBase& chart);

}  // namespace sarvik
