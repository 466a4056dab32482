/*
 * Tests a repeater that shows the rows of a table, on a small dashboard with a stored column, a
 * computed one and a query that finds the table through a grid. The tests filter, edit, move and
 * remove rows and compare the cells that come out. cells() waits before it reads the items, while
 * item() takes them as they stand at that moment.
 */
#include "dashboards/dashboard_test.h"
#include "sheets/model/table_data.h"
#include "sheets/repeating/table_repeater_query_output.h"

namespace sarvik {
namespace {

struct TableRepeater : DashboardTest {
  TableRepeater() {
    show(document(R"(<mx:Canvas>
      <datatypes:KvTableData id="table">
        <datatypes:KvTableSheet sheetName="Meters">
          <datatypes:columns2><mx:ArrayCollection>
            <datatypes:KvTableColumn name="power"/>
            <datatypes:KvTableColumn name="twice" type="formula" script="toNumber(power) * 2"/>
          </mx:ArrayCollection></datatypes:columns2>
          <datatypes:rows2><mx:ArrayCollection>
            <mx:Object power="5 kW"/><mx:Object power="12 kW"/><mx:Object power="30 kW"/><mx:Object/>
          </mx:ArrayCollection></datatypes:rows2>
        </datatypes:KvTableSheet>
      </datatypes:KvTableData>
      <components:KvTableDataGrid id="holder" table="{table}"/>
      <absoluteLayout:KvScalableAbsoluteLayoutPanel id="group">
        <absoluteLayout:query>
          <datatypes:TableRepeaterQuery id="rows" target="{holder}" tableField="table"/>
        </absoluteLayout:query>
      </absoluteLayout:KvScalableAbsoluteLayoutPanel>
    </mx:Canvas>)"));
  }
  TableRepeaterQueryOutput& output() const { return find<TableRepeaterQueryOutput>("group.data"); }
  Object* item(int index) const { return output().getItemAt(index).object(); }
  QString cells(Name field) {
    wait(100);
    QStringList texts;
    for (const Value& copy : output().toArray()) texts += copy.object()->get(field).toText();
    return texts.join(u',');
  }
};

TEST_F(TableRepeater, FiltersTheRowsOfATableThatSurvivesSaving) {
  const QString saved = save();
  EXPECT_FALSE(saved.contains("twice=")) << "computed cells are not stored";
  show(saved);
  // Twice 5, 12 and 30. The last row has no power, so its cell is empty and leaves the trailing
  // comma.
  EXPECT_EQ(cells("twice"), "10,24,60,");
  EXPECT_FALSE(saved.contains("target=")) << "without its field it would take the table away";
  EXPECT_TRUE(output().editable());
  auto& query = find<Object>("rows");
  query.set("filter", "power = 'mistyped'");
  query.set("useNumericFilter", true);
  // The second filter is incomplete, and the rows of the first one are expected to stay.
  for (const char* filter : {"power > 10", "power >"}) {
    query.set("filter", filter);
    EXPECT_EQ(cells("power"), "12 kW,30 kW") << filter;
    // Counts the rows that passed, from 0, and not their places in the table, which are 1 and 2.
    EXPECT_EQ(cells("Filter Index"), "0,1");
  }
  query.set("filter", "");
  EXPECT_EQ(cells("power"), "5 kW,12 kW,30 kW,");
}

TEST_F(TableRepeater, EditsTheRowThatAnItemShowsAlsoWhenOthersHaveGoneInTheSameFrame) {
  // Until the frame ends the items stay as they were. The second call names the row that has
  // already gone and changes nothing, item(2) is still the 30 kW row and item(3) the empty one. So
  // 5, 12, 30, empty turns into 12, 31 and then, moved up, into 31, 12.
  output().remove(item(0));
  output().remove(item(0));
  output().edit(item(2), "power", "31 kW");
  output().moveUp(item(2));
  output().remove(item(3));
  EXPECT_EQ(cells("power"), "31 kW,12 kW");
  find<KvTableData>("table").setReadOnly(true);
  // On a read-only table neither call may have an effect: 31 and 12 still come out doubled, in the
  // same order.
  output().add();
  output().moveDown(item(0));
  EXPECT_EQ(cells("twice"), "62,24");
}

}  // namespace
}  // namespace sarvik
