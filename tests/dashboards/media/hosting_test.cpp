/*
 * Shows a guest widget inside a media component and checks what passes between the two: property
 * values, events, tables, services and the ready signal. A test first stores the declaration in a
 * static string, because a new guest takes its __kvProperties from there. After that it writes on
 * one side, through a record or a setter of the guest, lets some frames pass, and reads the other
 * side. The last two tests do without the guest: one sends values through the adapters and back,
 * the other reads a declaration straight from XML.
 */
#include "core/json.h"
#include "dashboards/media/media_test.h"
#include "media/adapters/property_adapters.h"
#include "media/catalogue/widget_contract.h"
#include "media/hosting/widget_declaration.h"
#include "sheets/model/table_data.h"
#include "toolkit/controls/containers/box.h"
#include "toolkit/controls/containers/control_bar.h"
#include "toolkit/controls/containers/panel.h"
#include "toolkit/pop_ups.h"

namespace sarvik {

// A widget with all that the contract offers, under a name of the catalogue that has no class of its own.
class sfTolvaneTestSymbol : public Box {
  KV_OBJECT(sfTolvaneTestSymbol)
  KV_MEMBER(Value, __kvProperties, setDeclaration, firstDeclaration)
  KV_MEMBER(Value, __kvServices, setServices)
  KV_MEMBER(bool, __kvReady, setReady, false)
  KV_MEMBER(double, level, setLevel, 1)
  KV_MEMBER(double, output, setOutput, 2)
  KV_MEMBER(bool, go, setGo, false)
  KV_MEMBER(Value, table, setTable)
  KV_MEMBER(Value, result, setResult)
  KV_MEMBER(Value, urls, setUrls, make<List>(std::vector<Value>{"", ""}))
  KV_MEMBER(Value, rows, setRows)
  KV_MEMBER(Value, look, setLook)

 public:
  // Static, since the host and not the test creates the guest: the text has to be there before an
  // instance exists.
  static inline QString firstDeclaration;
  static inline QStringList calls;

  void creationComplete() { calls += "creationComplete"; }
  void kill() { calls += "kill"; }
  void redeclare(const QString& children) {
    setDeclaration("<properties>" + children + "</properties>");
    dispatch("updateProperties"_n);
  }
};
KV_REGISTER(sfTolvaneTestSymbol, Box, "")
    .method("creationComplete", &sfTolvaneTestSymbol::creationComplete)
    .method("kill", &sfTolvaneTestSymbol::kill);

namespace {

using Guest = sfTolvaneTestSymbol;

class Hosting : public MediaTest {
 protected:
  // The list is static and outlives a test, so it is emptied here. firstDeclaration is not reset,
  // so each test that shows the guest has to set its own.
  Hosting() { Guest::calls.clear(); }
  static void declare(const QString& children) {
    Guest::firstDeclaration = "<properties>" + children + "</properties>";
  }
  Guest& guest() const { return find<Guest>("m.nestedApplication"); }

  const QString guestUrl = "file:!widgets/sfTolvaneTest.wmod";
  const QString level = R"(<property variable="level" type="number"/>)";
};

// Runs the same checks twice, on the markup as written and on what save returned in the first
// round. That save comes before the values are changed, so the second round starts from level 40
// and flow 5 again, not from 41 and 6.
TEST_F(Hosting, PassesPropertiesEventsAndTablesBothWaysAndAllSurvivesSaving) {
  declare(
      level +
      R"(<property variable="output" type="number" readOnly="true"/><property variable="go" type="trigger"/>
    <property variable="table" type="table"/><property variable="result" type="table" readOnly="true"/>
    <property variable="urls1" type="ord"/><event type="onResult"/><event type="no event"/>)");
  const auto reaction = [](const char* event, const char* target) {
    return QStringLiteral(R"(<datatypes:SarvikBehavior event="%1"><datatypes:action>
      <datatypes:SetPropertyAction target="{%2}" field="text" value="%1"/></datatypes:action></datatypes:SarvikBehavior>)")
        .arg(event, target);
  };
  const QString behaviors = "<components:sarvikBehaviors><datatypes:SarvikBehaviorCollection>" +
                            reaction("onResult", "heard") + reaction("go", "fired") +
                            "</datatypes:SarvikBehaviorCollection></components:sarvikBehaviors>";
  const QString table =
      R"(<components:KvMediaAppProperty name="table"><components:value><datatypes:KvTableData>
    <datatypes:KvTableSheet sheetName="Pumps">
      <datatypes:columns2><mx:ArrayCollection><datatypes:KvTableColumn name="flow" type="number"/></mx:ArrayCollection></datatypes:columns2>
      <datatypes:rows2><mx:ArrayCollection><mx:Object flow="5"/></mx:ArrayCollection></datatypes:rows2>
    </datatypes:KvTableSheet></datatypes:KvTableData></components:value></components:KvMediaAppProperty>)";
  QString markup = storedDashboard(
      R"(<mx:Label id="input" text="40"/><mx:Label id="shown" text="{out.value}"/><mx:Label id="heard"/><mx:Label id="fired"/>)" +
      placedMedia(guestUrl,
                  recordMarkup("level", "{input.text}") + recordMarkup("output", "99", R"(id="out")") +
                      recordMarkup("go", "true") + table + recordMarkup("urls1", "file:!pictures/fan-on.svg"),
                  {}, behaviors));

  for (const char* round : {"as written", "as saved"}) {
    SCOPED_TRACE(round);
    show(markup);
    // The exchange also empties the list. Only the last entry is compared, since in the second
    // round the kill of the guest before may stand ahead of it.
    EXPECT_EQ(std::exchange(Guest::calls, {}).last(), "creationComplete");
    // A trigger counts as an event under its own name, so go is listed; the declared type with a
    // space in it is not.
    EXPECT_EQ(media().customEvents(), "go,onResult");
    EXPECT_EQ(guest().level(), 40);
    EXPECT_EQ(read("shown.text").toText(), "2");
    EXPECT_FALSE(guest().go());
    // The digit at the end of urls1 picks an element of the list urls, here the one at index 1.
    EXPECT_TRUE(inWidget("urls.1").startsWith("http://" + host.address()));
    EXPECT_EQ(inWidget("table.0.sheetName") + inWidget("table.0.rows.0.flow"), "Pumps5");
    markup = save();
    EXPECT_FALSE(markup.contains(R"(name="go")"));
    EXPECT_FALSE(markup.contains(R"(name="output" value=)"));

    find("input").set("text"_n, "41");
    guest().setOutput(7);
    guest().dispatch("onResult"_n);
    record("go").setValue(true);
    // The trigger reaches the guest at once but is a pulse: after the wait both the guest and the
    // record are back to false.
    EXPECT_TRUE(guest().go());
    record("table").value().as<KvTableData>()->sheet(0)->setCell(0, "flow"_n, 6);
    // Fetched before the guest writes its result, so the checks at the end also prove that the
    // host fills this very table and does not put another in its place.
    const Ref<KvTableData> result = record("result").value().as<KvTableData>();
    guest().setResult(
        parseJson(QStringLiteral(R"({"columns":[{"name":"sum"}],"rows":[{"sum":11,"other":1}]})")));
    wait(200);
    EXPECT_EQ(guest().level(), 41);
    EXPECT_EQ(read("shown.text").toText() + read("heard.text").toText() + read("fired.text").toText(),
              "7onResultgo");
    EXPECT_FALSE(guest().go() || record("go").value().toBoolean());
    EXPECT_EQ(inWidget("table.0.rows.0.flow"), "6");
    ASSERT_EQ(result->length(), 1);
    EXPECT_EQ(toJson(result->sheet(0)->rows()->getItemAt(0)), R"({"sum":11,"row":0})");
  }
  EXPECT_EQ(clear(), QStringList());
  EXPECT_EQ(Guest::calls, QStringList{"kill"});
}

// The record's 5 outlasts the time in which level is not declared. The 9 that the guest sets
// meanwhile does not reach it, so the second redeclaration brings back 5.
TEST_F(Hosting, KeepsTheValueOfAPropertyThatIsNotDeclaredForAWhile) {
  declare(level);
  showWidget("sfTolvaneTest", recordMarkup("level", "5"));
  guest().redeclare(R"(<property variable="output" type="number"/>)");
  wait(50);
  guest().setLevel(9);
  EXPECT_EQ(record("output").value().toText(), "2");
  EXPECT_FALSE(save().contains(R"(name="level")"));
  guest().redeclare(level);
  wait(50);
  EXPECT_EQ(guest().level(), 5);
  EXPECT_EQ(Guest::calls.size(), 3);
}

TEST_F(Hosting, WaitsUntilTheWidgetIsReady) {
  declare(level + R"(<waitForCompleteEvent visible="false"/>)");
  showWidget("sfTolvaneTest", recordMarkup("level", "5"));
  // 3 is neither the default 1 nor the stored 5, so a write by the host before the guest is ready
  // would show.
  guest().setLevel(3);
  wait(11'000);
  EXPECT_FALSE(media().visible());
  EXPECT_EQ(guest().level(), 3);
  guest().setReady(true);
  guest().dispatch("creationComplete"_n);
  wait(50);
  EXPECT_TRUE(media().visible());
  EXPECT_EQ(guest().level(), 5);
}

TEST_F(Hosting, ShowsAWidgetWhoseDescriptorIsNoneAndKeepsItsRecords) {
  // The tag is not closed, so this does not parse as XML. The widget still runs with its own level
  // 1, while the stored 5 stays in the document.
  Guest::firstDeclaration = "<properties";
  showWidget("sfTolvaneTest", recordMarkup("level", "5"));
  EXPECT_EQ(guest().level(), 1);
  EXPECT_TRUE(save().contains(R"(name="level" value="5")"));
}

TEST_F(Hosting, LeavesNothingOfOneWidgetToTheNext) {
  declare(level + R"(<feature name="noScale"/>)");
  show(storedDashboard(placedMedia(guestUrl, recordMarkup("level", "5", R"(id="old")"))));
  // With noScale the guest gets the size of its place, 200 by 100. The false in scaleContent comes
  // from the widget, so it is not saved and ends with this widget.
  EXPECT_EQ(guest().ownSize(), QSizeF(200, 100));
  EXPECT_FALSE(media().scaleContent());
  EXPECT_FALSE(save().contains("scaleContent"));
  media().unrelativize();
  EXPECT_EQ(guest().level(), 5);

  media().setUrl("file:!widgets/Gauges/SmallCircularGauge.WMOD");
  wait(50);
  EXPECT_EQ(Guest::calls.last(), "kill");
  EXPECT_TRUE(media().scaleContent());
  EXPECT_EQ(record("units").value().toText(), "%");
  EXPECT_FALSE(save().contains("level"));
  EXPECT_FALSE(stage().runtime()->internalDocument().find("old"));
}

TEST_F(Hosting, HidesTheWrapperOfAWidgetThatShowsNothing) {
  declare(R"(<feature name="nonVisual"/>)");
  showWidget("sfTolvaneTest");
  EXPECT_FALSE(find("w").visible() || find("w").includeInLayout());
}

TEST_F(Hosting, LoadsTheWidgetAgainAsTheUserChooses) {
  declare(level);
  showWidget("sfTolvaneTest", recordMarkup("level", "5"));
  // Setting forceReload brings up a modal dialog. The lambda taps the choice at the given index,
  // then the first button of the control bar, and returns the level after the reload.
  const auto choose = [this](int choice) {
    media().set("forceReload"_n, true);
    wait(500);
    auto& dialog = dynamic_cast<Panel&>(*PopUps::topmostModal());
    tap(centerOf(*dialog.getChildAt(choice)));
    tap(centerOf(*dialog.controlBar()->getChildAt(0)));
    wait(500);
    return record("level").value().toNumber();
  };
  // The choice at index 0 keeps the stored 5; the one at index 2 drops it, so the record shows the
  // guest's default 1. Each reload kills one guest.
  EXPECT_EQ(choose(0), 5);
  EXPECT_EQ(choose(2), 1);
  EXPECT_EQ(Guest::calls.count("kill"), 2);
}

TEST_F(Hosting, MakesOneItemRendererARow) {
  declare(
      R"(<property variable="rows" type="tableSheet"/><property variable="look" type="itemRenderer" dataProvider="rows"/>)");
  showWidget("sfTolvaneTest");
  const QString group = document(R"(<absoluteLayout:KvScalableAbsoluteLayoutPanel width="%1"/>)");
  record("look").setValue(group.arg(20));
  QStringList told;
  const auto callback = [&told](const char* sign) {
    return make<Function>([&told, sign](const Arguments& arguments) {
      told += sign + arguments[1].object()->get("repeaterChildData"_n).object()->get("n"_n).toText();
      return Value();
    });
  };
  const auto row = [](int number) { return Record::of({{"n"_n, number}}); };
  // Gives the rows to the record, asks the service to refresh the renderers and returns the notes
  // of this round alone, since the exchange leaves the list empty.
  const auto refresh = [&](std::vector<Value> rows) {
    record("rows").setData(make<List>(rows));
    guest().__kvServices().object()->call("refreshItemRenderers"_n,
                                          {"look", callback("+"), callback("-"), callback("="), true});
    wait(600);
    return std::exchange(told, {}).join(u' ');
  };
  const Value first = row(1);
  EXPECT_EQ(refresh({first, row(2), row(3), row(4)}), "+1 +2 +3 +4");
  // The first row is the same object at the same place, so nothing is told about it. The second
  // place holds another row and is told with =, and the surplus renderers go from the end, 4
  // before 3.
  EXPECT_EQ(refresh({first, row(5)}), "-4 -3 =5");
  // Another template means that even the unchanged first row is removed and added again.
  record("look").setValue(group.arg(30));
  EXPECT_EQ(refresh({first}), "-1 -5 +1");
  EXPECT_EQ(refresh({}), "-1");
}

TEST_F(Hosting, ServesTheWidgetWithItsHostItsWrapperAndAFeedback) {
  declare(level);
  show(storedDashboard(placedMedia(guestUrl, {}, {}, R"(<components:dynamicProperties>
    <datatypes:SarvikParentedCollection>
      <dynamicProperty:DynamicProperty name="floor" type="number" value="7"/>
      <dynamicProperty:DynamicProperty name="rooms" type="TableDataEditor">
        <dynamicProperty:value><datatypes:KvTableData/></dynamicProperty:value>
      </dynamicProperty:DynamicProperty>
    </datatypes:SarvikParentedCollection></components:dynamicProperties>)")));
  const Ref<Object> services = guest().__kvServices().object();
  EXPECT_EQ(services->keys().size(), 12u);
  EXPECT_EQ(toJson(services->call("getAllDynamicProperties"_n)), R"({"floor":7})");

  QStringList heard;
  const auto callback = make<Function>([&heard](const Arguments& arguments) {
    heard += arguments.empty() ? "feedback" : arguments[0].toText();
    return Value();
  });
  host.setFile("kvml/note.kvml", "<note/>");
  services->call("getNodeDocumentFromOrd"_n, {callback, "file:!kvml/note.kvml"});
  wait(100);
  record("level").setFeedback(callback);
  record("level").setValue(3);
  EXPECT_TRUE(services->call("haveFeedback"_n).toBoolean());
  // The second call adds nothing, because the first has used up the waiting feedback.
  for (int call = 0; call < 2; ++call) services->call("feedbackAfterFieldsSelecting"_n);
  EXPECT_EQ(heard, QStringList({"<note/>", "feedback"}));
}

TEST_F(Hosting, LooksForADeclarationThatComesAFrameLate) {
  showWidget("ArrowWidget");
  Guest::firstDeclaration = QString();
  media().setUrl(guestUrl);
  frame();
  EXPECT_FALSE(media().nestedApplication());
  // Reached through the children of the content, because nestedApplication is not set yet.
  media().content()->children().content.at(0)->set("__kvProperties"_n,
                                                   "<properties>" + level + "</properties>");
  wait(100);
  EXPECT_TRUE(media().hasNestedAppProperty("level"));
}

TEST_F(Hosting, PassesDateRangesAndTextFormatsInTheWidgetsForms) {
  declare(R"(<property variable="rows" type="dateRange"/><property variable="look" type="textFormat"/>)");
  showWidget("sfTolvaneTest", recordMarkup("rows", "today"));
  // A day of 86,400,000 milliseconds less one: endDate is the last millisecond of today, not the
  // start of tomorrow.
  EXPECT_EQ(read("m.nestedApplication.rows.endDate").date().time -
                read("m.nestedApplication.rows.startDate").date().time,
            86'399'999);
  guest().setRows(Record::of({{"source"_n, "lastMonth"}}));
  EXPECT_EQ(record("rows").value().toText(), "lastMonth");

  guest().setLook(make<WidgetTextFormat>(TextFormat{.size = 20, .align = TextAlign::Right}));
  record("look").value().as<TextFormatProxy>()->setBold(true);
  EXPECT_TRUE(guest().look().as<WidgetTextFormat>()->format ==
              (TextFormat{.size = 20, .bold = true, .align = TextAlign::Right}));
}

TEST_F(Hosting, ConvertsValuesThereAndBack) {
  showWidget("ArrowWidget");
  // Each case has a type, the JSON that is decoded and the JSON expected after encoding; nullptr
  // means unchanged. In the first table the column named row and the one without a name disappear,
  // formula becomes string, cell C goes because no column bears its name, and row turns from 9
  // into the index 0. A single sheet comes back in a list under the name Sheet_0, and rows without
  // columns give no sheet.
  const std::tuple<const char*, const char*, const char*> cases[] = {
      {"linearGradient", R"({"angle":0,"ratios":[0,255],"alphas":[1,0.5],"colors":[255,65280]})", nullptr},
      {"TableDataEditor",
       R"([{"sheetName":"S","columns":[{"name":"row"},{"name":"A","type":"formula"},{"type":"number"},{"name":"B","type":"number"}],
            "rows":[{"A":"a","B":2,"C":3,"row":9}]}])",
       R"([{"sheetName":"S","columns":[{"name":"A","type":"string"},{"name":"B","type":"number"}],"rows":[{"A":"a","B":2,"row":0}]}])"},
      {"TableDataEditor", R"({"columns":[{"name":"A"}]})",
       R"([{"sheetName":"Sheet_0","columns":[{"name":"A","type":"string"}],"rows":[]}])"},
      {"TableDataEditor", R"({"rows":[{"A":1}]})", "[]"}};
  for (const auto& [type, given, expected] : cases) {
    const IWidgetPropertyAdapter* adapter = PropertyAdaptersRegistry::getAdapter(type);
    const Value decoded = adapter->decodeProperty(media(), parseJson(QString(given)));
    EXPECT_EQ(toJson(adapter->encodeProperty(media(), decoded)), expected ? expected : given);
    EXPECT_THROW(adapter->encodeProperty(media(), "neither"), Error);
  }
  const Value unnamed = PropertyAdaptersRegistry::getAdapter("TableDataEditor")
                            ->decodeProperty(media(), parseJson(QString("[null]")));
  EXPECT_EQ(unnamed.as<KvTableData>()->length(), 1);
}

QString outlineOf(const std::vector<Value>& lines) {
  QStringList texts;
  for (const Value& item : lines) {
    const auto* line = item.as<PropertyDescriptor>();
    texts += line->groupProperties()
                 ? line->name() + '(' + outlineOf(line->groupProperties()->items()) + ')'
                 : line->srcVariable() + QString::number(line->order()) + ':' + line->category();
  }
  return texts.join(u' ');
}

// Head takes in b and gives it the category P, while c, with its own Q, stays outside. b and c get
// the orders 3 and 5, their zero-based places among the top lines, with the empty group and the
// hidden h counted. d gets 1 inside its group, and Q, which still holds from c.
TEST(WidgetDeclarations, GiveOrdersCategoriesAndGroups) {
  const WidgetDeclaration declared = WidgetDeclaration::read(*Xml::parse(QStringLiteral(R"(<properties>
    <property variable="a" order="9"/><property displayName="Empty" type="group"/>
    <property displayName="Head" type="group" category="P"/><property variable="b"/><property variable="h" hidden="true"/>
    <property variable="c" category="Q"/>
    <property displayName="If" type="conditionalGroup" watchOnProperties="a';b" expression="return a;"><property variable="d"/></property>
  </properties>)")));
  EXPECT_EQ(outlineOf({declared.editable.begin(), declared.editable.end()}),
            "a9:Zentra Component Head(b3:P) c5:Q If(d1:Q)");
  // Counts a, b, h, c and d: the hidden h is missing from the editable lines but is still a
  // property.
  EXPECT_EQ(declared.properties.size(), 5u);
  EXPECT_EQ(declared.editable.back()->toolTip(), "return a;");
}

}  // namespace
}  // namespace sarvik
