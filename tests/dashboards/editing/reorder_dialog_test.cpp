/*
 * Works the dialog that orders, groups and renames the series and categories of a chart. openFor()
 * opens it by committing a property, and taps and drags then act on its rows and buttons. order()
 * and values() read the chart and not the dialog, so they show that a change has really arrived.
 * Many tests end with reopen(), after which the same result must still be there.
 */
#include "charts/series/kv_sets.h"
#include "dashboards/charts/binder_test.h"
#include "dialogs/series/reorder_series_dialog.h"
#include "runtime/objects/property_commit.h"
#include "toolkit/controls/text/text_input.h"
#include "toolkit/display.h"
#include "toolkit/pop_ups.h"

namespace sarvik {
namespace {

struct ReorderDialog : BinderTest {
  // Three series of columns, "C", "A" and "B", on the same axes.
  void showHistories() {
    showChart("KvColumnChart");
    for (const char* point : {"/AHU1/SupplyTemp", "/AHU1/ReturnTemp", "/Chillers/Chiller1/LeavingTemp"})
      bind<SarvikValueSeries>(point);
    // allSeries() is copied before the list is replaced. Setting it as one flat list puts the
    // series side by side, outside any set.
    const std::vector<Ref<Series>> all = chart().allSeries();
    chart().setSeries(make<List>(std::vector<Value>(all.begin(), all.end())));
    // The names start out of order, so that sorting has something to do.
    for (size_t i = 0; i < 3; ++i) commitProperty(series(i), "displayName"_n, QString("CAB"[i]));
    wait(1500);
  }
  void openFor(Object& target) {
    commitProperty(target, "reorderSeries"_n, nullptr);
    wait(500);
    ASSERT_TRUE(dialog());
  }
  static ReorderSeriesDialog* dialog() { return dynamic_cast<ReorderSeriesDialog*>(PopUps::topmostModal()); }
  static Tree& tree() { return dialog()->seriesTree(); }
  static void findTools(Node& node, const QString& tip, std::vector<Button*>& found) {
    auto* button = dynamic_cast<Button*>(&node);
    // Compares the beginning only, since a tip can go on, as in "Sort (ascending)".
    if (button && button->toolTip().startsWith(tip)) found.push_back(button);
    if (auto* box = dynamic_cast<Container*>(&node))
      for (int i = 0; i < box->numChildren(); ++i) findTools(*box->getChildAt(i), tip, found);
  }
  // Equal tools are told apart by the order in which they are found: 0 is the first, and 1 is the
  // one for the categories. A missing tool throws and fails the test.
  static Button& tool(const QString& tip, size_t pane = 0) {
    std::vector<Button*> found;
    findTools(*dialog(), tip, found);
    return *found.at(pane);
  }
  void use(const QString& tip, size_t pane = 0) {
    tap(centerOf(tool(tip, pane)));
    wait(500);
  }
  static QPointF row(int index) { return centerOf(*tree().rowAt(index)); }
  void dragRow(int index, QPointF to) {
    const ListRow& from = *tree().rowAt(index);
    // The row is caught 24 from its right edge.
    drag(from.localToGlobal({from.width() - 24, 24}), to);
    wait(500);
  }
  // The first tap selects the row and the second opens the editor, so the row must not be selected
  // beforehand.
  void rename(ListBase& list, int index, const QString& name) {
    tap(centerOf(*list.rowAt(index)));
    EXPECT_FALSE(list.itemEditor());
    tap(centerOf(*list.rowAt(index)));
    ASSERT_TRUE(list.itemEditor());
    type(name);
    press(KeyCode::Enter);
    EXPECT_TRUE(dialog()) << "Enter ends the edit only";
    wait(3000);
  }
  // "[A B] C"
  static QString orderOf(const List& list) {
    QStringList names;
    // A set is written in brackets by a call for its own list.
    for (const Value& entry : list) {
      const auto* set = entry.as<StackedSeries>();
      names += set ? '[' + orderOf(*set->series()) + ']' : entry.as<Series>()->displayName();
    }
    return names.join(u' ');
  }
  QString order() const { return orderOf(*chart().series()); }
  void showChillers(const QString& element) {
    showChart(element);
    for (const char* chiller : {"1", "2", "3"})
      bind<SarvikValue>(QString("/Chillers/Chiller%1/Power").arg(chiller));
    wait(1500);
  }
  QString values() const {
    QStringList nodes;
    for (const Ref<SarvikValue>& value : valuesIn(series(0).data()))
      nodes += value->absoluteNodeOrd().right(1);
    return nodes.join(u',');
  }
};

TEST_F(ReorderDialog, MovesSortsAndRenamesSeries) {
  showHistories();
  openFor(series(0));
  EXPECT_FALSE(dialog()->categoryList());
  EXPECT_FALSE(tool("Move up").enabled());
  // C was opened and is selected, so two moves take "C A B" to "A C B" and then "A B C".
  use("Move down");
  use("Move down");
  EXPECT_EQ(order(), "A B C");
  EXPECT_FALSE(tool("Move down").enabled());
  use("Move up");
  EXPECT_EQ(order(), "A C B");
  // Each use turns the direction round, and the selection stays on C wherever it goes.
  for (const char* sorted : {"A B C", "C B A", "A B C"}) {
    use("Sort");
    EXPECT_EQ(order(), sorted);
    EXPECT_EQ(tree().selectedItem().as<Series>()->displayName(), "C");
  }
  dialog()->set("ST_DESCENDING"_n, "Z to A");
  EXPECT_EQ(dialog()->sort2type(), "Sort (ascending)");
  use("Z to A");
  EXPECT_EQ(order(), "C B A");
  use("Sort");
  rename(tree(), 1, "Second");
  reopen();
  EXPECT_FALSE(dialog());
  EXPECT_EQ(order(), "A Second C");
}

TEST_F(ReorderDialog, AFingerDragsSeriesIntoAndOutOfSets) {
  showHistories();
  openFor(chart());
  // Without the group tool a drop on a row only moves: C takes the place of A.
  dragRow(0, row(1));
  EXPECT_EQ(order(), "A C B");
  use("Group");
  dragRow(2, row(0));
  EXPECT_EQ(order(), "[A B] C");
  // Four rows: the set, its two members and C.
  EXPECT_EQ(tree().itemCount(), 4);
  dragRow(0, row(1));
  EXPECT_EQ(order(), "[A B] C") << "no set goes into a set";
  dragRow(2, row(0));
  EXPECT_EQ(order(), "[B A] C");
  // Row 3 is C and row 2 is the second member, A. A drop on a member puts C into the set in front
  // of it.
  dragRow(3, row(2));
  EXPECT_EQ(order(), "[B C A]");
  reopen();
  EXPECT_EQ(order(), "[B C A]");
  EXPECT_GT(series(1).itemCount(), 20);

  openFor(series(1));
  // The series lies in a set, and its row is not selected until ensureVisible() has brought it up.
  EXPECT_EQ(tree().selectedIndex(), -1);
  dialog()->ensureVisible(&series(1));
  frame();
  // Row 1 is the first member of the set each time and is dropped below the last row: B leaves "[B
  // C A]", then C, then A. The set disappears with its last member.
  for (const char* expected : {"[C A] B", "[A] B C", "B C A"}) {
    dragRow(1, row(3) + QPointF(0, 32));
    EXPECT_EQ(order(), expected);
  }
  EXPECT_GT(series(2).itemCount(), 20);
}

TEST_F(ReorderDialog, TheMouseGroupsWithTheShiftKey) {
  showHistories();
  openFor(chart());
  // Both points are taken before the drag begins, as the rows may move during it.
  const QPointF from = row(0), to = row(2);
  Modifiers keys;
  keys.shift = true;
  using enum PointerInput::Action;
  for (const auto& [action, at] :
       {std::pair(Move, from), {Press, from}, {Move, from + QPointF(0, 10)}, {Move, to}, {Release, to}})
    Display::instance().pointer(
        {.action = action, .position = at, .buttonDown = action != Release, .modifiers = keys});
  wait(500);
  // The shift key groups without the group tool: C is dropped on B and joins it in a set.
  EXPECT_EQ(order(), "A [B C]");
}

TEST_F(ReorderDialog, RefusesOtherAxesInASet) {
  showHistories();
  // Held as references, because an index would point to another series after a move.
  const Ref<Series> first = &series(0), second = &series(1);
  const Ref<SarvikValueSeries> history = bind<SarvikValueSeries>("/AHU1/FanSpeed");
  Series& speed = *findSeries(chart().series(), history);
  moveSeriesToEnd(chart(), speed);
  EXPECT_EQ(detectSeriesDrop(chart(), speed, *first, true), SeriesDrop::MoveObject);
  groupSeries(chart(), *second, *first);
  // Once the first series is in a set, one with other axes can't join it.
  EXPECT_EQ(detectSeriesDrop(chart(), speed, *first, false), SeriesDrop::Refused);
}

TEST_F(ReorderDialog, CategoriesTakeTheirValuesAlongOnAPhone) {
  // A value of its own for the third chiller, so that the check below can tell whether it moved
  // along with its category.
  host.setValue("/Chillers/Chiller3/Power", "150");
  resize({360, 640});
  for (const QString element : {"KvColumnChart", "KvPieChart", "KvRadarChart", "KvColumnChart3D"}) {
    SCOPED_TRACE(element.toStdString());
    showChillers(element);
    openFor(chart());
    ASSERT_TRUE(dialog()->categoryList());
    EXPECT_EQ(dialog()->currentState(), "cool");
    EXPECT_EQ(dialog()->useNodeName(), element == "KvRadarChart");
    // A pie has categories to order but no axis for them.
    EXPECT_EQ(!dialog()->categoryAxis(), element == "KvPieChart");
    ListView& list = *dialog()->categoryList();
    tap(centerOf(*list.rowAt(2)));
    // The third category is selected; two moves in the second pane take "1,2,3" to "3,1,2".
    use("Move up", 1);
    use("Move up", 1);
    EXPECT_EQ(values(), "3,1,2");
    rename(list, 1, "Lead");
    reopen();
    EXPECT_EQ(values(), "3,1,2");
    // The new name is still at index 1 after reopening, so it stayed with its category.
    EXPECT_EQ(textOf(categoriesOf(chart())->getItemAt(1).object(), "displayName"_n), "Lead");
    EXPECT_GT(valuesIn(series(0).data()).at(0)->value().toDouble(), 80);
    EXPECT_EQ(clear(), QStringList());
  }
}

}  // namespace
}  // namespace sarvik
