/*
 * Checks groups that build one renderer per row, where the rows come from a list, a table query or
 * a fixed number. The fixture builds the repeaters, delivers rows as strings with one letter per
 * room, and reads back the labels that are visible. Renderers no longer needed go to a cache on
 * the stage that repeaters share, so several tests compare addresses and cache counts as well as
 * labels. Renderers are built and updated with a delay, which is why the helpers wait after new
 * data.
 */
#include "canvas/repeaters/item_renderer_class_factory.h"
#include "dashboards/groups/group_test.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"
#include "sheets/model/table_data.h"
#include "sheets/repeating/table_repeater_query.h"

namespace sarvik {
namespace {

class RepeaterTest : public GroupTest {
 protected:
  // The renderer has one property of each kind that matters here: "unit" is shared with the
  // repeater, the one called "name" is filled from the row field of that name, "tint" has no such
  // field and keeps its own value, and "drop" deletes the row.
  static QString renderer(const QString& name = "room") {
    return markup::group(
        R"(width="100" height="20")",
        markup::properties(markup::property("unit", "string", R"(shared="true")")) +
            markup::properties(markup::property(name, "string", R"(id="___generated_id1")") +
                                   markup::property("tint", "color", R"(value="kept")") +
                                   markup::property("drop", "trigger")
                                       .replace(R"(enumeration="")", R"(enumeration="deleteRowTrigger")"),
                               "queryProperties") +
            markup::panel(R"(<mx:Label text="{___generated_id1.value}"/>)"));
  }
  static QString repeater(const QString& id, const QString& attributes = {}) {
    return markup::group("id=\"" + id + R"(" width="200" height="60" )" + attributes +
                             markup::holding("kvItemRenderer", renderer()),
                         markup::properties(markup::property("unit", "string", R"(value="K")")) +
                             markup::panel({}, R"(layout="vertical")"));
  }
  // "ab" becomes two rows, {room: a} and {room: b}.
  static Ref<ObservableList> rooms(const QString& letters) {
    auto rows = make<ObservableList>();
    for (QChar letter : letters) rows->addItem(Record::of({{"room", QString(letter)}}));
    return rows;
  }

  void deliver(const QString& letters, const QString& id = "r") {
    group(id).setData(rooms(letters));
    wait(100);
  }
  void showTable(const QString& letters) {
    showOnCanvas(repeater("r"));
    const auto made = make<KvTableData>();
    // The member is a weak reference and does not keep the table alive. The local one does so
    // until the query has been given to the group.
    table = made;
    table->setColumns(KvTableColumn::listOf({"room"}));
    table->setRows(rooms(letters));
    const auto query = make<TableRepeaterQuery>();
    query->setTable(table);
    group("r").setQuery(query);
    wait(200);
  }
  // The labels of the renderers that can be seen.
  QString shown(const QString& id = "r") const {
    QString labels;
    for (int index = 0; index < group(id).containerContentNumChildren(); ++index)
      if (const Group& one = child(group(id), index); one.visible())
        labels += one.contentPanel()->getChildAt(0)->get("text").toText();
    return labels;
  }
  size_t cached() const {
    // The cache is missing until something needs it, which counts as 0. It belongs to the stage,
    // so the number covers the renderers of all repeaters.
    const Node* cache = stage().getChildByName("itemRendererCache");
    return cache ? cache->children().content.size() : 0;
  }
  DynamicProperty& rowProperty(int row, const QString& name) const {
    return *firstPropertyNamed(child(group("r"), row).queryProperties(), name);
  }
  // Depends on "unit" being the first dynamic property, in the repeater as well as in the
  // renderer.
  DynamicProperty& unitOf(const Group& group) const { return *propertiesIn(group.dynamicProperties())[0]; }

  WeakRef<KvTableData> table;
};

TEST_F(RepeaterTest, KeepsRenderersInPlaceAndTakesThemBackFromTheCache) {
  showOnCanvas(repeater("r") + repeater("twin"));
  deliver("abcde");
  EXPECT_EQ(shown(), "abcde");
  EXPECT_EQ(listed(child(group("r"), 0).queryProperties()), "room=a tint=kept drop=false");
  EXPECT_EQ(group("r").children().above.size(), 1u) << "the busy indicator";
  wait(500);
  EXPECT_TRUE(group("r").children().above.empty());

  // Kept to compare addresses: going from five rows to two must leave the first renderer where it
  // is and send the last one to the cache.
  const Group *first = &child(group("r"), 0), *last = &child(group("r"), 4);
  deliver("xy");
  wait(500);
  EXPECT_EQ(shown(), "xy");
  EXPECT_EQ(&child(group("r"), 0), first);
  // Five renderers less the two still in use.
  EXPECT_EQ(cached(), 3u);
  EXPECT_EQ(save().count("<absoluteLayout:KvScalableAbsoluteLayoutPanel"), 2) << "renderers are not saved";
  EXPECT_FALSE(save().contains(R"(name="room")")) << "nor is what has an id in them";

  deliver("z", "twin");
  EXPECT_EQ(shown("twin"), "z");
  // "twin" has the same markup, so it gets a renderer that "r" gave up instead of a new one. That
  // renderer must then belong to the factory of "twin", or it would later be returned to the wrong
  // one.
  EXPECT_EQ(&child(group("twin"), 0), last);
  EXPECT_EQ(last->factory(), group("twin").itemRendererFactory());

  read("r.data.0").object()->set("room", "w");
  // The list is the same object with a changed row in it, so comparing lists by identity would
  // miss the change.
  group("r").setData(group("r").data());
  wait(100);
  EXPECT_EQ(shown(), "wy") << "the same list with other values";
}

TEST_F(RepeaterTest, DropsTheRenderersOfFormerMarkup) {
  showOnCanvas(repeater("r"));
  deliver("abc");
  // Leaves one renderer in the cache and two in use. The new markup has to get rid of both kinds,
  // or an old renderer could turn up again.
  deliver("ab");
  group("r").setKvItemRenderer(document(renderer("floor")));
  wait(100);
  EXPECT_EQ(cached(), 0u);
  // The rows have a field "room" but none called "floor", so that property stays empty.
  EXPECT_EQ(listed(child(group("r"), 1).queryProperties()), "floor= tint=kept drop=false");
  EXPECT_TRUE(group("r").groupLocked());

  group("r").setKvItemRenderer("");
  EXPECT_EQ(group("r").containerContentNumChildren(), 0);
  EXPECT_FALSE(group("r").groupLocked());
  // Without renderer markup the children belong to the user again and have to be saved: one for
  // "r" and one for the new group.
  group("r").contentPanel()->addChild(make<Group>());
  EXPECT_EQ(save().count("<absoluteLayout:KvScalableAbsoluteLayoutPanel"), 2) << "it is a plain group again";
}

TEST_F(RepeaterTest, NeverHandsOutOldMarkupForNew) {
  showOnCanvas(repeater("r"));
  const auto factory = make<SarvikItemRendererClassFactory>(&group("r"), document(renderer("floor")));
  // This reference keeps the old instance alive, so a new one cannot get the same address by
  // chance and spoil the comparison at the end.
  const Ref<Object> old = factory->newInstance();
  group("r").contentPanel()->addChild(dynamic_cast<Node*>(old.get()));
  factory->release(old);
  factory->setKvml(document(renderer()));
  EXPECT_EQ(cached(), 1u) << "the repeater's own factory has that markup too";
  // The cache still holds an instance at this point. The factory has to notice that it was built
  // from other markup and make a new one.
  EXPECT_NE(factory->newInstance(), old);
}

TEST_F(RepeaterTest, SharesPropertiesWithItsRenderers) {
  showOnCanvas(repeater("r", R"(simpleRepeater="true" numRepeaterChildren="3")") + repeater("plain"));
  EXPECT_EQ(listed(child(group("r"), 2).dynamicProperties()), "unit=K*");
  // A number and an unset value both have to arrive unchanged, without turning into text on the
  // way. The change goes from one renderer up to the repeater and down to the other renderers.
  for (const Value& value : {Value(3), Value(unset)}) {
    unitOf(child(group("r"), 0)).setValue(value);
    EXPECT_TRUE(same(unitOf(group("r")).value(), value));
    EXPECT_TRUE(same(unitOf(child(group("r"), 2)).value(), value));
  }
  show(save());
  EXPECT_EQ(group("r").containerContentNumChildren(), 3);
  group("r").setNumRepeaterChildren(0);
  EXPECT_EQ(cached(), 3u);
  group("r").setSimpleRepeater(false);
  // With no rows shown and the simple mode off, the markup is still part of the document.
  EXPECT_TRUE(save().contains("kvItemRenderer"));

  deliver("a", "plain");
  unitOf(group("plain")).setValue("F");
  // The renderer got "K" when it was made. Without a query or the simple mode, later changes do
  // not reach it.
  EXPECT_EQ(listed(child(group("plain"), 0).dynamicProperties()), "unit=K*") << "it has no query";
}

TEST_F(RepeaterTest, SharesPropertiesWithRepeatersInItsRows) {
  const QString row = markup::group(
      R"(simpleRepeater="true" numRepeaterChildren="2")" + markup::holding("kvItemRenderer", renderer()),
      markup::properties(markup::property("unit", "string", R"(shared="true")")));
  showOnCanvas(markup::group(
      R"(id="r" simpleRepeater="true" numRepeaterChildren="1")" + markup::holding("kvItemRenderer", row),
      markup::properties(markup::property("unit", "string", R"(value="K")"))));
  wait(100);
  // Two levels down: the first row of "r" is itself a repeater, and this is its second renderer.
  // Values have to pass through the row in both directions.
  const Group& cell = child(child(group("r"), 0), 1);
  for (const Value& value : {Value(3), Value(unset)}) {
    unitOf(group("r")).setValue(value);
    EXPECT_TRUE(same(unitOf(cell).value(), value));
  }
  unitOf(cell).setValue("F");
  EXPECT_EQ(listed(group("r").dynamicProperties()), "unit=F");
}

TEST_F(RepeaterTest, RenderersEditTheirRows) {
  showTable("abc");
  // The renderer's property is written back into the row of the table that it was filled from.
  rowProperty(2, "room").setValue("x");
  wait(200);
  EXPECT_EQ(table->sheet(0)->rows()->getItemAt(2).object()->get("room").toText(), "x");
  rowProperty(1, "drop").setValue(true);
  wait(200);
  EXPECT_EQ(shown(), "ax");
  table->setReadOnly(true);
  // With a read-only table the trigger must leave the rows alone.
  rowProperty(0, "drop").setValue(true);
  wait(200);
  EXPECT_EQ(shown(), "ax");
}

TEST_F(RepeaterTest, SearchesTheRowsThatItShowsNow) {
  showTable("aBcb");
  Group& r = group("r");
  r.setQuerySearchField("room");
  r.setQuerySearchValue("b");
  wait(100);
  // The search ignores case and stops at the first hit: "B" at index 1, not "b" at index 3.
  EXPECT_EQ(r.contentPanel()->selectedIndex(), 1);
  r.setQueryShowOnlySearchResult(true);
  wait(100);
  EXPECT_EQ(shown(), "B");
  // New rows must be searched afresh. In "xy" the former index 1 would wrongly show "y", and in
  // "xyzzb" the hit lies at index 4, past the end of the first four rows.
  for (const auto& [rows, expected] : {std::pair("xy", ""), std::pair("xyzzb", "b")}) {
    table->setRows(rooms(rows));
    wait(200);
    EXPECT_EQ(shown(), expected);
  }
  // An empty search value means no search, so the rows are all shown although only hits are asked
  // for.
  r.setQuerySearchValue("");
  wait(100);
  EXPECT_EQ(shown(), "xyzzb");
}

TEST_F(RepeaterTest, GivesUpOnMarkupThatBuildsNothing) {
  // The first is not even well-formed XML, the second is well-formed but yields no renderer. The
  // text is escaped because it goes into an attribute.
  for (const QString& bad : {QStringLiteral("<nonsense"), document("<mx:Label/>")}) {
    showOnCanvas(markup::group(R"(id="r" simpleRepeater="true" numRepeaterChildren="3" kvItemRenderer=")" +
                               bad.toHtmlEscaped() + '"'));
    deliver("ab");
    EXPECT_TRUE(group("r").children().above.empty());
    // One report has to do for all rows, and the busy indicator must not stay behind. The faulty
    // markup is still saved, so it is not lost.
    EXPECT_TRUE(reportedOnce({"\"r\"", "builds nothing"}));
    EXPECT_TRUE(save().contains("kvItemRenderer"));
  }
}

TEST_F(RepeaterTest, GivesUpOnARendererThatHoldsItself) {
  // The inner repeater takes its renderer from the outer one, so each level would contain the next
  // without end. It is stopped at the first row, which stays empty.
  const QString inner =
      markup::group(R"(simpleRepeater="true" numRepeaterChildren="1" kvItemRenderer="{r.kvItemRenderer}")");
  showOnCanvas(markup::group(R"(id="r" simpleRepeater="true" numRepeaterChildren="1")" +
                             markup::holding("kvItemRenderer", inner)));
  EXPECT_TRUE(reportedOnce({"\"r\"", "holds itself"}));
  EXPECT_EQ(child(group("r"), 0).containerContentNumChildren(), 0);
}

TEST_F(RepeaterTest, DoesNotGrowWithoutEnd) {
  // The script gives its own group the outer repeater's markup plus a space. The markup thus
  // differs on each level, and comparing texts would not find the repetition.
  const QString inner = markup::group(R"(simpleRepeater="true" numRepeaterChildren="1"
      script="parent.kvItemRenderer = parent.parent.parent.kvItemRenderer + ' '")");
  // Hides the fixture's renderer() in the rest of this test.
  const QString renderer = markup::holding("kvItemRenderer", inner);
  showOnCanvas(markup::group(R"(id="r" simpleRepeater="true" numRepeaterChildren="1")" + renderer));
  wait(500);
  EXPECT_TRUE(reportedOnce({"\"r\"", "holds itself"}));

  showOnCanvas(markup::group(R"(id="r" simpleRepeater="true" numRepeaterChildren="2000000000")" + renderer));
  // The number is refused before anything is built, so not even a part of the rows appears.
  EXPECT_TRUE(std::exchange(errors, {}).join(' ').contains("Too many rows"));
  EXPECT_EQ(group("r").containerContentNumChildren(), 0);

  // Rows of nested repeaters count together: 2 x 60000 = 120000 is too many.
  const QString many = markup::group(R"(simpleRepeater="true" numRepeaterChildren="60000")" +
                                     markup::holding("kvItemRenderer", markup::group("")));
  showOnCanvas(markup::group(R"(id="r" simpleRepeater="true" numRepeaterChildren="2")" +
                             markup::holding("kvItemRenderer", many)));
  wait(100);
  EXPECT_TRUE(std::exchange(errors, {}).join(' ').contains("Too many rows to repeat: 120000"));
  // Being refused is not final: a smaller number is tried anew.
  child(group("r"), 0).setNumRepeaterChildren(3);
  wait(100);
  EXPECT_EQ(child(group("r"), 0).containerContentNumChildren(), 3) << "fewer rows are shown again";
}

TEST_F(RepeaterTest, MakesARowOfAChartItem) {
  const auto shownBy = [](const Value& point) {
    const auto renderer = make<Group>();
    renderer->setData(Record::of({{"item", point}}));
    QStringList fields;
    // The fields are compared in the order of the record, so the expected texts fix that order
    // too.
    for (const auto& [name, value] : renderer->repeaterChildData().as<Record>()->members())
      fields += name.text() + '=' + value.toText();
    return fields.join(' ');
  };
  const auto value = make<SarvikValue>();
  value->setDisplayName("Fan");
  value->pollValueReturn("3");
  value->setFormatedValue("3 rpm");
  EXPECT_EQ(shownBy(value), "value=3 formattedValue=3 rpm noError=true displayName=Fan");
  const auto series = make<SarvikValueSeries>();
  // A point of a series without values still gives the full set of fields, with empty texts, and
  // adds the two dates to those of a plain value.
  EXPECT_EQ(shownBy(make<SarvikTimeValuePair>(Date{0}, Date{0}, 0, series)),
            "value= formattedValue= noError=true fullDate= axisDate=");
}

TEST_F(RepeaterTest, SavesNoPartsOfRenderersThatAreNoGroups) {
  showOnCanvas(markup::group(
      R"(id="r" simpleRepeater="true" numRepeaterChildren="2")" +
      markup::holding("kvItemRenderer", placedValue("reading", {0, 0, 100, 20}, "/AHU1/SupplyTemp"))));
  // Checked first because without renderers the next check would pass for no reason.
  ASSERT_EQ(group("r").containerContentNumChildren(), 2);
  EXPECT_FALSE(save().contains("<datatypes:StringMap"));
}

}  // namespace
}  // namespace sarvik
