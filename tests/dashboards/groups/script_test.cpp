/*
 * Runs scripts inside groups and checks what they leave behind: changed properties, printed
 * output, tables and errors. The fixture gives the group a number "x", a counter "runs" that
 * scripts raise themselves, and a trigger "go". Requests to run are gathered and carried out
 * later, so the tests count runs after a wait. A second theme is what ends a script that would
 * loop, grow or refer to itself for ever.
 */
#include "dashboards/groups/group_test.h"
#include "sheets/model/table_data.h"

namespace sarvik {
namespace {

class ContainerScriptTest : public GroupTest {
 protected:
  // Scripts use the property names, tests the ids: the script's "x" is read here as "px". The
  // script is escaped because it stands in an attribute.
  void showScript(const QString& script, const QString& attributes = {}) {
    showOnCanvas(
        markup::group(R"(id="g" script=")" + script.toHtmlEscaped() + "\" " + attributes,
                      markup::properties(markup::property("x", "number", R"(id="px" value="1")") +
                                         markup::property("runs", "number", R"(id="runs" value="0")") +
                                         markup::property("go", "trigger", R"(id="go")"))));
  }
  int runsAfterAWhile() {
    wait(200);
    return read("runs.value").toInt();
  }
};

TEST_F(ContainerScriptTest, WritesItsVariablesBack) {
  const struct {
    const char* script;
    const char* x;
    const char* output;
  } cases[] = {
      {"x = Number(x) + 1; printf('a'); printf('b')", "2", "ab"},
      {"x = [1, 2]", "1,2", ""},
      {"x = {a: 1}", "[object Object]", ""},
      {"_DYAMIC_PROPERTIES_['x'] = parent.id", "g", ""},
      {"x = formatDate(string2Date('2020-03-04'), 'YYYY')", "2020", ""},
      {"x = 5; printf('lost'); throw new Error('no')", "5", "Error: no (line 1)"},
  };
  for (const auto& [script, x, output] : cases) {
    showScript(script);
    EXPECT_EQ(text("px.value"), x) << script;
    EXPECT_EQ(text("g.sessionOutput"), output) << script;
  }
  showScript("x = (");
  // Only the beginning is compared, as the rest is the engine's own wording for a syntax error.
  EXPECT_TRUE(text("g.sessionOutput").startsWith("Error: "));
}

TEST_F(ContainerScriptTest, LeavesNoRingThatOutlivesTheDocument) {
  // The rings are closed directly, through a list in an object, and by changing an object after it
  // was stored. In the last case, looking at the value when it is assigned would find nothing.
  for (const char* script : {"parent.data = parent", "parent.parent.data = {held: [parent.parent]}",
                             "parent.data = {}; parent.data.owner = parent"}) {
    showScript(script);
    EXPECT_EQ(text("g.sessionOutput"), "") << script;
    EXPECT_EQ(clear(), QStringList()) << script;
  }
  showOnCanvas(R"(<components:SarvikComponentContainer id="w" script="parent.chart = parent"/>)");
  EXPECT_TRUE(text("w.sessionOutput").contains("its own chart"));
}

TEST_F(ContainerScriptTest, GetsNoEndlessTextOfListsInLists) {
  // Each round doubles the text but adds just one small list: after 40 rounds there are 2^40 empty
  // lists to write out, about 10^12.
  showScript("x = []; for (var i = 0; i < 40; ++i) x = [x, x];");
  EXPECT_TRUE(std::exchange(errors, {}).join(' ').contains("Too long"));
}

TEST_F(ContainerScriptTest, RunsOnceForAllRequestsOfAFrame) {
  showScript("runs++");
  property("px").setValue(2);
  // Showing the group and changing "px" ask for a run each, but fall into the same frame.
  EXPECT_EQ(runsAfterAWhile(), 1);
  for (bool written : {false, true}) group("g").set("executeTrigger", written);
  EXPECT_EQ(runsAfterAWhile(), 2);

  group("g").setExecuteOnChange(true);
  // Switching the option on is not a change that starts a run.
  EXPECT_EQ(runsAfterAWhile(), 2);
  property("px").setValue(3);
  EXPECT_EQ(runsAfterAWhile(), 3);
  int fired = 0;
  group("g").addEventListener("go"_n, {nullptr, [&](Event&) { ++fired; }});
  // The trigger is set twice in a row but fires once, and it falls back to false by itself.
  for (const Value& on : {Value("1"), Value(true)}) property("go").setValue(on);
  EXPECT_EQ(runsAfterAWhile(), 4) << "the trigger's fall starts no run";
  EXPECT_EQ(fired, 1);
  EXPECT_EQ(text("go.value"), "false");
}

TEST_F(ContainerScriptTest, ReadsAndWritesTables) {
  showScript(R"(runs++;
                if (runs == 1) { setTableColumns('t', 2, ['a']); setTableRows('t', 2, [{a: 1}, {a: 2}]); }
                getTableRows('t', 2)[0].a = 'only in the copy';
                x = [getTableColumns('t', 2), getTableRows('t', 2)[0].a, getTableColumnMetas('t', 2).length,
                     getTableRows('t', 3), setTableRows('go', 0, []), setTableRows('t', 1e9, [])].join('|'))",
             R"(executeOnChange="true")");
  // In order: the columns, with "row" put in front; the first cell; two column descriptions; no
  // rows for sheet 3; and false for a property that is no table and for a sheet number that is too
  // high.
  EXPECT_EQ(text("px.value"), "row,a|1|2||false|false");
  EXPECT_EQ(runsAfterAWhile(), 1) << "its own writing starts no run";
  const auto& table = find<KvTableData>("g.dynamicProperties.0.value");
  // Writing to sheet 2 also creates the sheets 0 and 1 before it.
  ASSERT_EQ(table.length(), 3);
  table.sheet(2)->setCell(0, "a", 7);
  EXPECT_EQ(runsAfterAWhile(), 2);
  EXPECT_EQ(text("px.value"), "row,a|7|2||false|false");
}

TEST_F(ContainerScriptTest, ABindingColumnOfItsTableDoesNotKeepItRunning) {
  showScript("runs++; setTableRows('t', 0, [{}, {}]);", R"(executeOnChange="true")");
  const auto source = make<KvTableData>();
  source->addDemoSheet();
  const auto& table = find<KvTableData>("g.dynamicProperties.0.value");
  const auto column = make<KvTableColumn>("copy", KvTableColumn::Type::Binding);
  column->setSourceColumn("A");
  column->setSourceTable(source);
  table.sheet(0)->columns()->addItem(column);
  // How often the script runs until things settle does not matter, only that the number then stays
  // the same, although the column fills cells in the watched table.
  const int runs = runsAfterAWhile();
  EXPECT_EQ(runsAfterAWhile(), runs);
  EXPECT_EQ(text("g.dynamicProperties.0.value.0.rows.1.copy"), "name1");
}

TEST_F(ContainerScriptTest, KeepsItsOwnTablesWhileAnotherRunsInside) {
  showOnCanvas(
      markup::group(R"(id="outer" script="parent.getChildAt(0).getChildAt(0).executeTrigger = true;
                                parent.getChildAt(0).getChildAt(0).validateNow(); setTableRows('mine', 0, []);")",
                    markup::panel(markup::group(R"(id="inner" script="setTableRows('its', 0, []);")"))));
  EXPECT_EQ(listed(group("outer").dynamicProperties()), "mine=Table (1)");
  EXPECT_EQ(listed(group("inner").dynamicProperties()), "its=Table (1)");
}

TEST_F(ContainerScriptTest, IsStoppedWhenItNeverEnds) {
  showScript("while (true) {}");
  EXPECT_TRUE(reportedOnce({"\"g\"", "too long"}));
  EXPECT_EQ(text("g.sessionOutput"), "Error: The script takes too long");
  EXPECT_TRUE(save().contains("while (true)"));
  // A new script runs without having to wait for the stopped one's rest to end.
  group("g").setScript("runs++");
  EXPECT_EQ(runsAfterAWhile(), 1);
}

TEST_F(ContainerScriptTest, RestsAfterItWasStoppedAlsoInItsCopies) {
  const QString renderer =
      markup::group(R"(executeOnChange="true" script="while (x == 1) {} printf('done');")",
                    markup::properties(markup::property("x", "number", R"(shared="true")")));
  showOnCanvas(markup::group(
      R"(id="r" simpleRepeater="true" numRepeaterChildren="3")" + markup::holding("kvItemRenderer", renderer),
      markup::properties(markup::property("x", "number", R"(id="px" value="1")"))));
  // One report for three renderers with the same script.
  EXPECT_TRUE(reportedOnce({"too long"}));
  property("px").setValue(2);
  wait(200);
  // With x = 2 the loop would end at once, so the old error shows that the script did not run
  // again.
  EXPECT_EQ(child(group("r"), 2).sessionOutput(), "Error: The script takes too long");

  // The rest is over after a minute, and the next change starts the script again, also in the last
  // copy.
  wait(60'000);
  property("px").setValue(3);
  wait(200);
  EXPECT_EQ(child(group("r"), 2).sessionOutput(), "done");
}

}  // namespace
}  // namespace sarvik
