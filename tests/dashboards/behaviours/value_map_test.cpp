/*
 * Feeds inputs to the value maps and checks the texts or colours they give. A test shows one map
 * between a label that it reads and two labels bound to its value, writes an input and reads the
 * output in the same step. Sources other than the label, such as live points and table cells, are
 * put in the same place in the markup. Later tests cover saving, copying and replacing a source,
 * and that no old answer remains when a source falls silent.
 */
#include "behaviours/maps/map_condition.h"
#include "behaviours/maps/property_value.h"
#include "behaviours/maps/typed_maps.h"
#include "dashboards/dashboard_test.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "live/values/expression.h"
#include "live/values/value.h"

namespace sarvik {
namespace {

// Fixture around one dashboard with fixed ids: "in" is the input, "out" a plain label and "tile" a
// bound label on the same value, and "holder" an object that can carry a table.
class ValueMaps : public DashboardTest {
 protected:
  // A map "map" that reads the text of the label "in", or another source.
  void showMap(const QString& kind, const QString& attributes, const QString& content = {},
               const QString& source = R"(<datatypes:PropertyValue target="{in}" field="text"/>)") {
    show(document(QString(R"(<mx:Canvas><mx:Label id="in" text="0"/><mx:Label id="out" text="{map.value}"/>
        <components:KvBoundLabel id="tile" text="{map.value}"/>
        <dynamicProperty:DynamicProperty id="holder"/>
        <datatypes:SarvikParentedCollection id="maps"><datatypes:%1 id="map" %2>%3
        <datatypes:sarvikValue>%4</datatypes:sarvikValue>
        </datatypes:%1></datatypes:SarvikParentedCollection></mx:Canvas>)")
                      .arg(kind, attributes, content, source)));
  }
  // The join puts the tag between the attribute texts, while the first and last tags are added
  // outside. An empty list would still give one row, without attributes.
  static QString rows(const QStringList& attributes) {
    return "<datatypes:conditions><mx:ArrayCollection><datatypes:MapCondition " +
           attributes.join("/><datatypes:MapCondition ") + "/></mx:ArrayCollection></datatypes:conditions>";
  }
  // The kind becomes part of the element name, so "Enum" asks for SarvikEnumDataDefinition. The
  // name is the slot below /AHU1.
  static QString point(const char* kind, const char* name) {
    return QString(R"(<datatypes:SarvikValue><datatypes:dataDefinition><datatypes:Sarvik%1DataDefinition
        navOrd="slot:/AHU1" data="slot:/AHU1/%2"/></datatypes:dataDefinition></datatypes:SarvikValue>)")
        .arg(kind, name);
  }
  // Reads without waiting for a frame, so it works only as long as the bindings pass the change on
  // at once.
  QString outputFor(const QString& input) {
    find("in").set("text"_n, input);
    return read("out.text").toText();
  }
};

// Reading a number drops the thousands comma and the unit, so "-1,200.5 kW" with applyAbs gives
// 1200.5, and "on" counts as 1, which makes 1.50 with the offset. A missing offset divides by 0
// and gives Infinity. The remainder keeps the sign of the input, -7 mod 3 being -1, and -3 / 2 =
// -1.5 becomes -2.
TEST_F(ValueMaps, ComputeByTheirMethod) {
  // The advanced method maps one range onto another. 150 is held at the end of 0 to 100; 25 on an
  // output running from 1 down to 0 gives 1 - 0.25 = 0.75; an input range without width gives
  // outMin, 7. In the pattern 255.94 becomes 0,255.9 with four digits and one decimal, ff and 00FF
  // as hexadecimal, [Path] empties, and [Unit], [Other] and the lone bracket stay.
  const struct {
    const char *attributes, *input, *output;
  } cases[] = {
      {R"(mappingMethod="value")", "12 kW", "12 kW"},
      {R"(mappingMethod="formated")", "12 kW", "12 kW"},
      {R"(mappingMethod="statusOk")", "1", "true"},
      {R"(mappingMethod="num_num" applyAbs="true")", "-1,200.5 kW", "1200.5"},
      {R"(mappingMethod="num_add" offset="0.5" useFixed="true" fixedLen="2")", "on", "1.50"},
      {R"(mappingMethod="num_sub" offset="3")", "1", "-2"},
      {R"(mappingMethod="num_mul" offset="3")", "2", "6"},
      {R"(mappingMethod="num_div")", "2", "Infinity"},
      {R"(mappingMethod="num_pow" offset="3")", "2", "8"},
      {R"(mappingMethod="num_mod" offset="3")", "-7", "-1"},
      {R"(mappingMethod="num_divint" offset="2")", "-3", "-2"},
      {R"(mappingMethod="advanced" inMax="100" outMax="1")", "150", "1"},
      {R"(mappingMethod="advanced" inMax="100" outMin="1" outMax="0")", "25", "0.75"},
      {R"(mappingMethod="advanced" inMin="5" inMax="5" outMin="7")", "25", "7"},
      {R"(mappingMethod="string_replace" replacePattern="[,0000.0] [x] [XXXX] [Unit][Path][Other] [")",
       "255.94", "0,255.9 ff 00FF [Unit][Other] ["},
  };
  for (const auto& one : cases) {
    showMap("BaseDataMap", one.attributes);
    EXPECT_EQ(outputFor(one.input), one.output) << one.attributes;
  }
}

TEST_F(ValueMaps, TakeColoursFromAGradient) {
  // The colour for values above the range is given, the one below is not, so 3 takes the colour of
  // the first stop.
  showMap("BaseDataMap", R"(mappingMethod="mapGradient" inMin="10" inMax="20" outOfMaxColor="255")");
  // The stops sit at 0 and 1 of the range 10 to 20. 15 lies halfway: FF halves to 80 and 80 to 40,
  // giving 804000. 20 still belongs to the gradient and 21 does not.
  const auto gradient = make<GradientInfo>();
  gradient->addStop({0x000000, 1, 0});
  gradient->addStop({0xFF8000, 1, 1});
  find<BaseDataMap>("map").setGradientInfo(gradient);
  for (const auto& [input, color] : {std::pair("15", 0x804000), {"3", 0}, {"20", 0xFF8000}, {"21", 0xFF}})
    EXPECT_EQ(outputFor(input).toInt(), color) << input;
}

TEST_F(ValueMaps, AnswerWithTheFirstRowThatMatchesAlsoAfterSaving) {
  // 25 fits the second and the third row, and the earlier one wins. Limits are inclusive, so 100
  // is "high" and 101 falls to the default. The row without limits answers for "abc" but does not
  // catch 25.
  showMap("NumberMap", R"(mappingMethod="conditionTable" defaultValue="other")",
          rows({R"(map="zero")", R"(min="0" max="25" map="low")", R"(min="25" max="100" map="high")"}));
  // The method in the markup is not the one read back: a map with a table reports "value".
  EXPECT_EQ(read("map.mapType").toText() + ' ' + read("map.mappingMethod").toText(), "mapNumber value");
  // The second round runs on the saved document, so the order of the rows has to survive as well.
  for (int round = 0; round < 2; ++round) {
    for (const auto& [input, output] :
         {std::pair("25", "low"), {"abc", "zero"}, {"100", "high"}, {"101", "other"}, {"12.5 kW", "low"}})
      EXPECT_EQ(outputFor(input), output) << input;
    show(save());
  }
}

TEST_F(ValueMaps, LeaveNoOldStateOnALabelWhenNoRowMatches) {
  showMap("NumberMap", {}, rows({R"(max="25" map="low")"}));
  outputFor("3");
  EXPECT_EQ(read("tile.text").toText(), "low");
  // 60 is above the one row's limit and there is no default, so the tile must be unset and not
  // keep "low".
  outputFor("60");
  EXPECT_TRUE(read("tile.text").isNone());
}

TEST_F(ValueMaps, MatchTextsAndSurviveBadExpressions) {
  showMap("StringMap", R"(defaultValue="none")",
          rows({R"(type="RegExp" value="(" map="invalid")", R"(type="Guess" value="On" map="unknown")",
                R"(type="RegExp" value="^(a+)+$" map="as")",
                R"(type="RegExp" value="^\d[^]\u00B0[$]$" map="dialect")",
                R"(type="Contain" value="larm" map="alarm")", R"(value="On" map="on")"}));
  // Matching respects case, so "ALARM" finds no row. The dollar means the very end, so "aaa" with
  // a line break after it does not match. The long run of letters makes the nested repetition
  // backtrack without end unless it is cut off, and it must then count as no match.
  for (const auto& [input, output] : {std::pair(QString("On"), "on"),
                                      {"Alarm", "alarm"},
                                      {"ALARM", "none"},
                                      {"aaa", "as"},
                                      {"aaa\n", "none"},
                                      {"5\n°$", "dialect"},
                                      {QString(5000, 'a') + '!', "none"}})
    EXPECT_EQ(outputFor(input), output) << input.left(9).toStdString();

  // Each starting place alone is cheap; all of them would take many seconds, and find the end.
  showMap("StringMap", R"(defaultValue="none")",
          rows({R"(type="RegExp" value="(a|aa){14}[xy]" map="costly")",
                R"(type="RegExp" value="x$" map="plain")"}));
  // The first row would match near the end of this text, so "plain" shows that a row which was
  // given up is skipped and the next one is asked.
  EXPECT_EQ(outputFor(QString(200'000, 'a') + 'x'), "plain");
}

TEST_F(ValueMaps, ReadLivePointsAndLetThemGo) {
  // The value is set before the map is shown. 2 is the third state counted from 0, "Night purge",
  // and [00] pads the number itself to 02.
  host.setValue("/AHU1/Mode", "2");
  showMap("BaseDataMap", R"(mappingMethod="string_replace" replacePattern="[Value]=[00] [Path] [Enum]")", {},
          point("Enum", "Mode"));
  waitUntil([&] { return read("map.sarvikValue.liveValue").toBoolean(); });
  EXPECT_EQ(read("out.text").toText(),
            "Night purge=02 slot:/AHU1/Mode Off\nVentilation\nNight purge\nCooling");

  auto& map = find<BaseDataMap>("map");
  // Holds the value beyond the moment when the map drops it, so that it can still be asked whether
  // it was switched off and detached.
  const Ref<SarvikValue> live = &find<SarvikValue>("map.sarvikValue");
  // Choosing this method is what puts an expression on the source value; the next lines depend on
  // it.
  map.setMappingMethod("expression");
  auto& expression = find<SarvikExpression>("map.sarvikValue.expressions.0");
  EXPECT_EQ(expression.expression(), "%out.value%");
  // Plays the part of the server's reply, which must reach the label through the map.
  expression.setResult("worked out");
  EXPECT_EQ(read("out.text").toText(), "worked out");
  EXPECT_TRUE(dynamic_cast<SarvikValue&>(*map.clone(nullptr)->sarvikValue()).expressions())
      << "a copy asks the server too";

  // After the source is taken away, a reply that arrives late must change nothing, and the old
  // text stays.
  map.setSarvikValue(nullptr);
  expression.setResult("too late");
  EXPECT_EQ(read("out.text").toText(), "worked out");
  EXPECT_FALSE(live->enabled() || live->parent());
}

TEST_F(ValueMaps, ShowNoStateOfAPointThatNeverAnswers) {
  showMap("NumberMap", R"(defaultValue="on")", rows({R"(map="off")"}), point("Numeric", "Nowhere"));
  // Once the point is stale, neither the default "on" nor the row "off" may appear, as both would
  // claim a state that nobody has read.
  EXPECT_TRUE(waitUntil([&] { return read("map.sarvikValue.status").toText() == "stale"; }));
  EXPECT_TRUE(read("tile.text").isNone());
  // Without a map type the table is out of play and the method alone decides the text. updataValue
  // is called because no new value will arrive to set it off.
  find<BaseDataMap>("map").setMapType({});
  for (const auto& [method, output] : {std::pair("statusOk", "false"), {"formated", "–"}}) {
    find<BaseDataMap>("map").setMappingMethod(method);
    find<BaseDataMap>("map").updataValue();
    EXPECT_EQ(read("tile.text").toText(), output);
  }
}

TEST_F(ValueMaps, ShowNoStateOfThePointThatGaveWayToAnother) {
  // No usual reading is below -99, so a living point shows the default "on".
  showMap("NumberMap", R"(defaultValue="on")", rows({R"(max="-99" map="off")"}),
          point("Numeric", "SupplyTemp"));
  EXPECT_TRUE(waitUntil([&] { return read("tile.text").toText() == "on"; }));
  const auto& live = find<SarvikValue>("map.sarvikValue");
  // The new address takes effect with updateDataDefinition, which therefore comes second.
  live.dataDefinition()->setData("slot:/AHU1/Nowhere");
  live.dataDefinition()->updateDataDefinition();
  wait(20'000);
  EXPECT_EQ(live.formatedValue(), "–");
  // The "on" of the former point must go, and the default must not return for one that gives no
  // value.
  EXPECT_TRUE(read("tile.text").isNone());
}

TEST_F(ValueMaps, ThatFeedEachOtherComeToRest) {
  showMap("BaseDataMap", R"(mappingMethod="num_add" offset="1")");
  // Closes a ring: "in" now takes its text from "out", which is "in" plus 1. If each change set
  // off the next, the count would climb from 10 for ever; it has to stop after one pass, at 11.
  KVMLBindingUtils::bindProperty(&find("in"), "text"_n, read("out"), "text"_n);
  EXPECT_EQ(outputFor("10"), "11");
}

TEST_F(ValueMaps, MakeTheirUsualRowsAndAreCopiedWhole) {
  showMap("EnumMap", R"(defaultValue="none")");
  auto& map = find<BaseDataMap>("map");
  // The list holds the answers for false and true in that order, and the second answer is itself a
  // pair. Reading it changes what the next reader gets, so the two expectations below cannot
  // change places.
  map.setValueMapList(make<List>(Arguments{"stopped", make<List>(Arguments{1, 5})}));
  map.setMapType("mapBoolean");
  EXPECT_EQ(outputFor("true"), "true") << "the first reader of a pair gets its first item";
  EXPECT_EQ(map.value().toText(), "5");

  // The copy is made before the row is changed. Its "stopped" shows that it has rows of its own
  // and does not share those of the original.
  const Ref<BaseDataMap> copy = map.clone(nullptr);
  find<MapCondition>("map.conditions.0").setMap("changed");
  EXPECT_EQ(outputFor("false"), "changed");
  EXPECT_EQ(copy->value().toText(), "stopped");
  // The copy keeps its kind, while the list of values is not taken along.
  EXPECT_TRUE(dynamic_cast<EnumMap*>(copy.get()) && !copy->valueMapList());

  map.setMapType("mapNumber");
  map.newCondition("added");
  // The change of type makes five rows, to which the new one is added.
  EXPECT_EQ(map.conditions()->length(), 6);
}

TEST_F(ValueMaps, ReadCellsAndAggregatesOfTables) {
  // "1:Temp" names the sheet with index 1 and its column Temp.
  showMap("BaseDataMap", R"(mappingMethod="value")", {},
          R"(<datatypes:PropertyValue id="cell" target="{holder}" field="value" tableDataField="1:Temp"/>)");
  const auto table = make<KvTableData>();
  // The first sheet stays empty, so an answer from the wrong sheet would be noticed.
  table->addBlankSheet();
  KvTableSheet* sheet = table->addBlankSheet();
  sheet->setRows(make<List>(
      Arguments{Record::of({{"Temp", 4}}), Record::of({{"Temp", "x"}}), Record::of({{"Temp", "6 °C"}})}));
  find<Object>("holder").set("value"_n, table);
  auto& cell = find<PropertyValue>("cell");
  // The text "x" is left out of the average, (4 + 6) / 2 = 5, but counts as 0 for the minimum and
  // as a row for the count. The last cell comes back with its unit, and an unknown aggregate gives
  // nothing. The sum stands last because the lines after the loop go on with it.
  for (const auto& [aggregate, text] : {std::pair("table_average", "5"),
                                        {"table_min", "0"},
                                        {"table_max", "6"},
                                        {"table_count", "3"},
                                        {"table_first", "4"},
                                        {"table_last", "6 °C"},
                                        {"table_median", ""},
                                        {"table_sum", "10"}}) {
    cell.setTableValueType(aggregate);
    EXPECT_EQ(read("out.text").toText(), text) << aggregate;
  }
  // With 5 in place of "x" the sum is 4 + 5 + 6 = 15.
  sheet->setCell(1, "Temp", 5);
  wait(40);
  EXPECT_EQ(read("out.text").toText(), "15");
  // A row index takes the place of the aggregate, and the copy carries it too.
  cell.setTableRowIndex(1);
  EXPECT_EQ(cell.clone()->value(), "5");

  // While switched off, the cell keeps its old 5. Switching it on again reads the table at once,
  // without another change.
  cell.setEnabled(false);
  sheet->setCell(1, "Temp", 7);
  wait(40);
  EXPECT_EQ(cell.value(), "5");
  cell.setEnabled(true);
  EXPECT_EQ(read("out.text").toText(), "7");
  // The sheet has rows 0 to 2, so index 3 gives an empty text.
  cell.setTableRowIndex(3);
  EXPECT_EQ(read("out.text").toText(), "");
}

}  // namespace
}  // namespace sarvik
