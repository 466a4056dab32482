/*
 * Fills one page with a data grid and a tree side by side, both on made-up data. The grid takes
 * flat records whose keys serve as columns, while the tree takes records nested through
 * "children", with plain strings as leaves. In both, the data provider is set before the selection
 * that refers to it.
 */
#include "page.h"
#include "toolkit/grid/kv_skined_data_grid.h"
#include "toolkit/tree/tree.h"

namespace sarvik::gallery {

namespace {

void addMeterGrid(Box& card) {
  auto rows = make<ObservableList>();
  // The remainders scatter the values without chance, so sorting changes the order and each run
  // shows the same rows. Meter 12 gets power 444 % 90 + 0.5 = 84.5, energy 95028 % 40000 = 15028
  // and floor 2.
  for (int meter = 0; meter < 200; ++meter)
    rows->addItem(Record::of({{"Meter", "Tenant " + QString::number(101 + meter)},
                              {"Power", meter * 37 % 90 + 0.5},
                              {"Energy", meter * 7919 % 40000},
                              {"Floor", meter / 10 + 1}}));
  DataGrid* grid = card.add(make<KvSkinedDataGrid>());
  grid->setPercentWidth(100);
  grid->setHeight(480);
  grid->setDataProvider(rows);
  grid->setEditable(true);
  grid->setLockedRowCount(1);
  grid->setSelectedIndex(3);
  grid->setStyle("selectionColors"_n, make<List>(std::vector<Value>{0xE4F2FF, 0xB8DCFF}));
}

void addPlantTree(Box& card) {
  const auto folder = [](const char* label, std::vector<Value> children) {
    return Record::of({{"label", label}, {"children", make<List>(std::move(children))}});
  };
  // Kept in a variable because expandChildrenOf needs this same item again once the tree has its
  // data.
  const Value plant = folder("Plant", {folder("Chillers", {"Chiller 1", "Chiller 2"}), "Air handler 1"});
  Tree* tree = card.add(make<Tree>());
  tree->setPercentWidth(100);
  tree->setHeight(480);
  tree->setRowHeight(36);
  tree->setStyle("fontSize"_n, 15);
  // A factory instead of one finished picture: each call draws a new gear.
  tree->setStyle("defaultLeafIcon"_n, factoryOf([] { return Ref<Object>(picture(Picture::Gear).object()); }));
  tree->setDataProvider(make<List>(std::vector<Value>{plant, folder("Floors", {"Floor 1", "Floor 2"})}));
  tree->expandChildrenOf(plant, true);
  tree->setSelectedItem("Chiller 2");
}

const Page gridsPage(45, "Grids", "Rows with columns, and rows with depth", [](Box& page) {
  Box& row = addRow(page);
  addMeterGrid(addCard(row, "Data grid", "A header sorts and can be dragged; the first row is locked."));
  addPlantTree(addCard(row, "Tree", "The arrow opens a branch."));
});

}  // namespace

}  // namespace sarvik::gallery
