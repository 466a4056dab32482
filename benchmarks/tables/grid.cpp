/*
 * Measures how long large tables and trees take to show a change. Three sections, each with its
 * own rig, fill a sheet, a tree or a formula column and print the processor time of one change
 * after another. Steps of a section run on the same objects, so what one leaves behind is the
 * starting state of the next, and moving a step changes what the later ones measure. The rows come
 * from manyRows with the same values at each call, and untilPainted counts layout and painting as
 * part of the change.
 */
#include "dashboard/section.h"
#include "measure.h"
#include "rig/documents.h"
#include "rig/rig.h"
#include "tables/grids/kv_table_data_grid.h"
#include "toolkit/tree/tree.h"

namespace sarvik {
namespace {

const QStringList tenColumns = {"A", "B", "C", "D", "E", "F", "G", "H", "I", "J"};

// Numbers as servers send them, in texts; the last column holds readings in no order.
Ref<ObservableList> manyRows() {
  // The names are made once, not again for each of the million cells.
  const std::vector<Name> names(tenColumns.begin(), tenColumns.end());
  std::vector<Value> rows;
  for (uint32_t index = 0; index < 100'000; ++index) {
    const auto row = make<Record>();
    for (Name name : names) row->set(name, QString::number(index % 997));
    // Replaces the text that the loop has just put in J. The product wraps at 32 bits, which
    // scatters the values over 0 to 9,999.99: row 1 gives 2654435761 % 1000000 = 435761, hence
    // 4357.61, and row 2 wraps to 1013904226 and gives 9042.26.
    row->set(names.back(), index * 2654435761u % 1'000'000 / 100.0);
    rows.emplace_back(row);
  }
  return make<ObservableList>(std::move(rows));
}

// Processor time until the change is laid out and painted.
double untilPainted(Rig& rig, const std::function<void()>& change, int runs = 1) {
  const auto work = [&] {
    change();
    rig.frame();
    rig.frame();
    rig.picture();
  };
  return measure::best(runs, work, measure::processorTime);
}

const Section largeGrid("grid", [] {
  Rig rig;
  rig.show(document(R"(<mx:Canvas id="page" width="100%" height="100%"><mx:Label text="0"/></mx:Canvas>)"));
  // Painted once before the first timing, so that the cost of the bare page does not count as that
  // of the grid.
  rig.picture();
  const auto table = make<KvTableData>();
  KvTableSheet& sheet = *table->addBlankSheet();
  sheet.assign(manyRows(), KvTableColumn::listOf(tenColumns));
  rig.frame();

  // Lives outside of the lambda because the later measurements scroll, select and sort this same
  // grid.
  Ref<KvTableDataGrid> grid;
  const auto show = [&] {
    grid = make<KvTableDataGrid>();
    grid->setPercentWidth(100);
    grid->setPercentHeight(100);
    grid->setTable(table);
    rig.find<Container>("page").addChild(grid);
  };
  measure::print("a filled sheet of 100,000 rows and 10 columns shown", untilPainted(rig, show), "ms", "25");

  const auto turnPage = [&] { grid->scrollBy({0, grid->rowsRect().height()}); };
  measure::print("scrolled by a page", untilPainted(rig, turnPage, 20), "ms", "4");

  // Holding the old rows keeps them alive through the refill, so that freeing 100,000 records
  // stays out of its time. The new ones are made beforehand for the same reason.
  const Ref<ObservableList> old = sheet.rows(), ready = manyRows();
  const auto refill = [&] { sheet.assign(ready, KvTableColumn::listOf(tenColumns)); };
  measure::print("ready rows put in its place", untilPainted(rig, refill), "ms", "15");

  const auto first = make<List>();
  for (int index = 0; index < 3000; ++index) first->add(index);
  grid->setAllowMultipleSelection(true);
  grid->setSelectedIndices(first);
  const Ref<ObservableList> others = manyRows();
  const auto refillSelected = [&] { sheet.assign(others, KvTableColumn::listOf(tenColumns)); };
  measure::print("  while 3,000 rows are selected", untilPainted(rig, refillSelected), "ms");
  // Clears the selection, so that the sorts are timed without it.
  grid->setSelectedIndex(-1);

  const auto sortBy = [&](int column) {
    return untilPainted(
        rig, [&] { grid->releaseHeader(column); }, 4);
  };
  // Columns count from 1 here: 10 is J, the one that holds numbers, and 1 is A.
  measure::print("sorted by a column of numbers", sortBy(10), "ms", "17");
  measure::print("  of numbers in texts", sortBy(1), "ms");
});

const Section growingTree("tree", [] {
  Rig rig;
  rig.show(document(R"(<mx:Canvas id="page" width="100%" height="100%"/>)"));
  // The root record and the loop below share this list, so what is added to it reaches the branch
  // that is already open.
  const auto children = make<ObservableList>();
  const auto root = Record::of({{"label"_n, "Floors"}, {"children"_n, children}});
  Tree* tree = rig.find<Container>("page").add(make<Tree>());
  tree->setPercentHeight(100);
  tree->setDataProvider(root);
  tree->expandItem(root, true);
  const auto grow = [&] {
    for (int index = 0; index < 3000; ++index) children->addItem(Record::of({{"label"_n, index}}));
  };
  measure::print("3,000 single additions to an open branch of a tree", untilPainted(rig, grow), "ms");
});

const Section formulas("formulas", [] {
  Rig rig;
  const auto table = make<KvTableData>();
  KvTableSheet& sheet = *table->addBlankSheet();
  sheet.assign(manyRows(), KvTableColumn::listOf(tenColumns));
  const auto formula = make<KvTableColumn>("sum", KvTableColumn::Type::Formula);
  sheet.columns()->addItem(formula);
  // Settles the page before the first script is set. No grid is added in this section, so drawing
  // cells has no part in the times.
  rig.picture();
  const auto timeOf = [&](const char* script) {
    return untilPainted(rig, [&] { formula->setScript(script); });
  };
  measure::print("a formula column over all rows", timeOf("A * 1.8 + B * 2"), "ms", "400");
  measure::print("  with toNumber()", timeOf("toNumber(A) + toNumber(B)"), "ms", "400");
  // Set outside of the timing, so that the switch to numeric mode is measured alone.
  formula->setScript("A + B");
  measure::print("  in numeric mode", untilPainted(rig, [&] { formula->setUseNumericFormula(true); }), "ms",
                 "400");
  formula->setUseNumericFormula(false);
  // Row 0 has no row before it and takes the 0.
  measure::print("  that reads other rows", timeOf("row ? A - rows[row - 1].A : 0"), "ms");
});

}  // namespace
}  // namespace sarvik
