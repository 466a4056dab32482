/*
 * Checks a grid that displays one sheet of a table and writes edits back to it. The fixture places
 * the grid beside two dynamic properties, then hands it a table with a tenant sheet and a floor
 * sheet. Tests change the sheet, sort, select or edit, and read the result from the screen or from
 * the properties. Others check that columns and header styles survive storing, and the last one
 * tries a column outside a grid.
 */
#include "grid_test.h"
#include "inspector/facade/property_inspector_manager.h"
#include "live/ords/relativizable_data_item.h"
#include "logged_notices.h"
#include "rig/group_markup.h"
#include "sheets/model/table_sheet.h"
#include "tables/columns/kv_data_grid_column.h"
#include "tables/grids/kv_table_data_grid.h"

namespace sarvik {
namespace {

class TableGrid : public GridTest {
 protected:
  // The table is set once the document is shown and is not part of the markup passed in. The
  // property ids match the names of the row number column and of the tenant column, which is how a
  // selected row finds them.
  KvTableDataGrid& showGrid(const QString& attributes, const QString& inside = {}) {
    showPlaced("<components:dynamicProperties><datatypes:SarvikParentedCollection>" +
               markup::property("row", "number", R"(id="row")") +
               markup::property("tenant", "string", R"(id="tenant")") +
               "</datatypes:SarvikParentedCollection></components:dynamicProperties>"
               R"(<components:KvTableDataGrid id="grid" width="100%" height="100%" )" +
               attributes + ">" + inside + "</components:KvTableDataGrid>");
    const auto table = make<KvTableData>();
    table->addBlankSheet()->assign(
        make<List>(std::vector<Value>{Record::of({{"tenant"_n, "Bakery"}, {"kWh"_n, 90}}),
                                      Record::of({{"tenant"_n, "Gym"}, {"kWh"_n, 40}})}),
        KvTableColumn::listOf({"tenant", "kWh"}));
    table->addBlankSheet()->assign(make<List>(std::vector<Value>{Record::of({{"floor"_n, 7}})}),
                                   KvTableColumn::listOf({"floor"}));
    auto& grid = find<KvTableDataGrid>("grid");
    grid.setTable(table);
    return grid;
  }
};

TEST_F(TableGrid, FollowsItsSheet) {
  KvTableDataGrid& grid = showGrid(R"(dynamicColumn="true")");
  EXPECT_EQ(linesOf(grid), (QStringList{"row|tenant|kWh", "0|Bakery|90", "1|Gym|40"}));
  KvTableSheet& sheet = *grid.table()->sheet(0);
  const auto cost = make<KvTableColumn>("cost", KvTableColumn::Type::Formula);
  // The column is added while still empty, so the grid must also follow the script and title set
  // later. The costs are 90 / 4 = 22.5 and 44 / 4 = 11.
  sheet.columns()->addItem(cost);
  cost->setScript("kWh / 4");
  cost->setDis("Cost");
  sheet.setCell(1, "kWh"_n, 44);
  EXPECT_EQ(linesOf(grid), (QStringList{"row|tenant|kWh|Cost", "0|Bakery|90|22.5", "1|Gym|44|11"}));
  tap(centerOf(*grid.header()->cell(3)));
  // Sorted by cost, Gym comes first. Its row number turns from 1 to 0, as it counts places on the
  // screen and not in the sheet.
  EXPECT_EQ(linesOf(grid)[1], "0|Gym|44|11");
  // There is no third sheet, so even the header has no text.
  grid.setSheetId(2);
  EXPECT_EQ(linesOf(grid), QStringList{""});
}

TEST_F(TableGrid, ASelectedRowFillsTheDynamicProperties) {
  KvTableDataGrid& grid = showGrid(R"(dynamicColumn="true")");
  frame();
  tap(centerOf(*grid.rowAt(1)));
  EXPECT_EQ(read("row.value").toText() + read("tenant.value").toText(), "1Gym");
  grid.setSheetId(1);
  frame();
  tap(centerOf(*grid.rowAt(0)));
  EXPECT_EQ(read("row.value").toText(), "0");
  // The floor sheet has no tenant, so Gym must not linger from the earlier selection.
  EXPECT_TRUE(read("tenant.value").isNone());
}

// Sorted by kWh, the first row is Gym with 40. The refill makes new records and gives Gym 95, so
// neither the record nor its power can identify the row. Behind Library (20) and Bakery (90) it is
// found at index 2. Once Gym is missing, nothing is selected.
TEST_F(TableGrid, TheSelectionStaysWithItsRowWhenNewValuesChangeTheOrder) {
  KvTableDataGrid& grid = showGrid(R"(dynamicColumn="true")");
  frame();
  tap(centerOf(*grid.header()->cell(2)));
  tap(centerOf(*grid.rowAt(0)));
  const auto refill = [&](std::vector<std::pair<const char*, int>> tenants) {
    std::vector<Value> rows;
    for (const auto& [tenant, power] : tenants)
      rows.emplace_back(Record::of({{"tenant"_n, tenant}, {"kWh"_n, power}}));
    grid.table()->sheet(0)->setRows(make<List>(std::move(rows)));
    frame();
  };
  refill({{"Bakery", 90}, {"Gym", 95}, {"Library", 20}});
  EXPECT_EQ(grid.selectedIndex(), 2);
  EXPECT_EQ(read("grid.selectedItem.tenant").toText(), "Gym");
  refill({{"Bakery", 90}, {"Library", 20}});
  EXPECT_EQ(grid.selectedIndex(), -1);
}

TEST_F(TableGrid, OnlyPlainCellsAreEdited) {
  KvTableDataGrid& grid = showGrid(R"(dynamicColumn="true" editable="true")");
  grid.table()->sheet(0)->getColumn("kWh")->setType(KvTableColumn::Type::Formula);
  frame();
  // Column 0 is the row number, 1 plain text and 2 a formula by now.
  for (const auto& [column, isEditable] : {std::pair(0, false), {1, true}, {2, false}}) {
    tap(centerOf(*grid.rowAt(0)->cell(column)));
    EXPECT_EQ(grid.itemEditor() != nullptr, isEditable) << column;
  }
}

TEST_F(TableGrid, TabEditsTheNextCellAndANumberGivesWayToNumbersOnly) {
  const LoggedNotices notices;
  KvTableDataGrid& grid = showGrid(R"(dynamicColumn="true" editable="true")");
  grid.table()->sheet(0)->setCell(1, "kWh"_n, "40");  // as files deliver it
  frame();
  tap(centerOf(*grid.rowAt(0)->cell(1)));
  // Tab goes from tenant to kWh, then on to the next row's tenant, passing over the row number.
  // Neither 0,5 nor abc is a number, so 90 and 40 stay and two errors are counted. The last cell
  // refuses text even though its 40 is stored as text.
  for (const char* text : {"Baker", "0,5", "Gymnasium", "abc"}) {
    ASSERT_TRUE(grid.itemEditor()) << text;
    type(text);
    press(KeyCode::Tab);
  }
  EXPECT_FALSE(grid.itemEditor()) << "after the last cell";
  EXPECT_EQ(grid.selectedIndex(), 1);
  EXPECT_EQ(linesOf(grid), (QStringList{"row|tenant|kWh", "0|Baker|90", "1|Gymnasium|40"}));
  EXPECT_EQ(errors.size(), 2);
  errors.clear();
  tap(centerOf(*grid.rowAt(1)->cell(2)));
  type("0.5\n");
  EXPECT_EQ(linesOf(grid)[2], "1|Gymnasium|0.5");
}

TEST_F(TableGrid, StoredColumnsAndHeaderStylesAreKept) {
  // A pointer, because each round ends with a new document and a new grid.
  KvTableDataGrid* grid = &showGrid(R"(kvheaderColor="0x112233" useDefaultHeaderSkin="false" fontSize="15")",
                                    R"(<components:columns><mx:Array>
           <uiHelpers:TooltipDataGridColumn dataField="kWh" headerText="Energy" textAlign="right" width="200"/>
           <uiHelpers:TooltipDataGridColumn id="named" dataField="tenant" fill="16711680" headerTextcolor="255"/>
         </mx:Array></components:columns>)");
  for (const char* round : {"as written", "saved and read again"}) {
    SCOPED_TRACE(round);
    // Stored columns decide the choice, order and titles, so kWh comes first, and a column without
    // headerText shows its field name.
    EXPECT_EQ(linesOf(*grid), (QStringList{"Energy|tenant", "90|Bakery", "40|Gym"}));
    const TextFormat first = cellOf(*grid->header(), 0).textField().format();
    // The size comes from the grid's fontSize and the colour from kvheaderColor, while the second
    // column's own headerTextcolor wins over the latter.
    EXPECT_TRUE(first.bold && first.size == 15 && first.color == 0x112233);
    EXPECT_EQ(cellOf(*grid->header(), 1).textField().format().color, 255u);
    for (const ListRow* row : std::initializer_list<const ListRow*>{grid->header(), grid->rowAt(0)})
      EXPECT_EQ(cellOf(*row, 0).textField().format().align, TextAlign::Right);
    EXPECT_EQ(picture().pixelColor(centerOf(*grid->header()->cell(1)).toPoint()), QColor(Qt::red));
    show(save());
    grid = &find<KvTableDataGrid>("grid");
  }
  grid->set("kvheaderFontSize"_n, 30);
  // A header alignment set on the grid overrides the column's own textAlign, which had put the
  // first header to the right.
  grid->set("kvheaderTextAlign"_n, "center");
  frame();
  EXPECT_EQ(cellOf(*grid->header(), 0).textField().format().align, TextAlign::Center);
  EXPECT_GT(grid->header()->height(), 30);
  const Value fill = PropertyInspectorManager::instance().processBeforeEdit(grid->columnList()[1], "fill"_n);
  EXPECT_EQ(toColorNumber(fill.object()->get("value"_n)), 0xFF0000u);
}

// Black is the number 0, which must not be taken for a colour that was never set, neither at first
// nor after saving.
TEST_F(TableGrid, ABlackHeaderStaysBlackAndGrowsPaleWithItsGrid) {
  showGrid(R"(color="0x8899AA" kvheaderColor="0")");
  show(save());
  auto& grid = find<KvTableDataGrid>("grid");
  const auto headerColor = [&] { return cellOf(*grid.header(), 0).textField().format().color; };
  EXPECT_EQ(headerColor(), 0u);
  grid.setEnabled(false);
  frame();
  EXPECT_EQ(headerColor(), grid.color("disabledColor"_n));
}

// The ord has no slash after "slot:", so it is relative and can't be resolved until there is a
// parent. Setting it therefore reports nothing, and setting the parent reports two changes. The
// replacement then swaps the leading part of an absolute ord: slot:/A/Temp becomes slot:/B/Temp.
TEST_F(TableGrid, ARelativeDataOrdWaitsForTheColumnsParent) {
  const auto column = make<KvDataGridColumn>();
  int changes = 0;
  column->addEventListener("dataOrdChange"_n, Listener(column, [&](Event&) { ++changes; }));
  column->setDataOrd("slot:Room/Temp");
  EXPECT_EQ(changes, 0);
  column->setParent(&stage());
  EXPECT_EQ(changes, 2);
  column->getRelativizableDataItems()[0]->setDataOrd("slot:/A/Temp");
  EXPECT_TRUE(column->findAndReplace("slot:/A", "slot:/B", FIND_REPLACE_OPERATION_DATA_STRINCT_PATH));
  EXPECT_EQ(column->absoluteDataOrd(), "slot:/B/Temp");
}

}  // namespace
}  // namespace sarvik
