/*
 * Checks how points, values, histories, commands and users travel between an API object and the
 * XML of the data script. In the fixture, a test calls the API, moves a hand-driven clock so that
 * waiting questions go out, answers the last faked request and looks at what the callbacks
 * received. Where one request carries several questions, the answer holds an a element for each,
 * in their order. The two tests outside the fixture do without it: one logs in to a test host and
 * waits for its answers, the other formats times under a chosen zone.
 */
#include <gtest/gtest.h>

#include "connectors/script/fixture.h"
#include "core/class_info.h"
#include "live/contracts/api.h"
#include "live/definitions/boolean_data_definition.h"
#include "live/definitions/data_action.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/nodes/tree_node.h"
#include "live/nodes/user.h"
#include "live/values/poll_scheduler.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"
#include "platform/fake_http.h"
#include "time_zone.h"

namespace sarvik {
namespace {

// A data service that answers each question by its words.
struct DataServiceTest : testing::Test {
  DataServiceTest() {
    SarvikPollScheduler::instance().setDefaultInterval(5000);
    SarvikAPI::registerAPIInstance("h", api);
  }
  ~DataServiceTest() override { SarvikAPI::unregisterAPIInstance("h"); }

  Ref<SarvikDataDefinition> define(const QString& data) {
    auto definition = make<SarvikDataDefinition>();
    definition->setHost("h");
    definition->setNavOrd("slot:/AHU");
    definition->setData(data);
    return definition;
  }
  // The clock has to move first: a question waits a moment before it is sent, and without the 20
  // ms the last request would be an older one or none. The caller writes just the a elements.
  void reply(const QString& answers) {
    clock.advance(20);
    http.last().answer("<r>" + answers + "</r>");
  }

  ManualClock clock;
  FakeHttp http;
  Messages messages;
  Ref<PhpDataApi> api = make<PhpDataApi>("h");
};

// Puts a definition into one line that a case can spell out. Boolean definitions show their states
// too, since the cast to the enum type succeeds for them.
QString describe(const SarvikDataDefinition& definition) {
  QString text =
      definition.classInfo().shortName() + '|' + definition.unit() + '|' + definition.precision() + '|';
  if (auto* choice = dynamic_cast<const SarvikEnumDataDefinition*>(&definition))
    for (const Value& state : choice->valueList()->toArray())
      text += state.as<SarvikEnumValue>()->name() + '=' + state.as<SarvikEnumValue>()->value() + ' ';
  return text + (definition.trended() ? "trended" : "");
}

// The unit decides the kind. Numbers get precision 2 unless the node says otherwise, and a boolean
// gets false and true unless an enum names its states, numbered from 0. In an enum, a state
// without a number is its own value: Off:0,On:1,Auto gives Auto=Auto. Actions without a unit still
// make a string definition; a node with neither is no point.
TEST_F(DataServiceTest, NodesBecomeDefinitionsOfTheirKind) {
  const struct {
    QString node;
    QString definition;
  } cases[] = {
      {"<unit>kW</unit><precision>1</precision><hasHistory>True</hasHistory>",
       "SarvikNumericDataDefinition|kW|1|trended"},
      {"<unit>kW</unit>", "SarvikNumericDataDefinition|kW|2|"},
      {"<unit>string</unit>", "SarvikStringDataDefinition|||"},
      {"<unit>boolean</unit><enum>Closed,Open</enum>", "SarvikBooleanDataDefinition|||Closed=0 Open=1 "},
      {"<unit>boolean</unit>", "SarvikBooleanDataDefinition|||false=0 true=1 "},
      {"<unit>enum</unit><enum>Off:0,On:1,Auto</enum>", "SarvikEnumDataDefinition|||Off=0 On=1 Auto=Auto "},
      {"<actions><action><name>Reset</name></action></actions>", "SarvikStringDataDefinition|||"},
      {"", ""},
  };
  for (const auto& [node, expected] : cases) {
    Ref<Object> found;
    api->getSelfDataDefinitionXML([&](const Ref<Object>& answer) { found = answer; }, "station:|slot:/AHU/P");
    reply("<a><node><name>P</name><path>AHU/P</path><icon>/x.png</icon>" + node + "</node></a>");
    auto* definition = dynamic_cast<SarvikDataDefinition*>(found.get());
    ASSERT_EQ(!definition, expected.isEmpty()) << qPrintable(node);
    if (!definition) continue;
    EXPECT_EQ(describe(*definition), expected);
    EXPECT_EQ(definition->data() + definition->icon() + definition->name(), "slot:/AHU/Pfile:!x.pngP");
    EXPECT_EQ(definition->actions()->length(), node.contains("Reset"));
  }
}

TEST_F(DataServiceTest, ADefinitionIsDescribedOnceTheHostKnowsThePoint) {
  const auto value = make<SarvikValue>();
  auto definition = make<SarvikNumericDataDefinition>();
  define("slot:/AHU/P")->copyTo(*definition);
  definition->setNoUpdate(false);
  value->setDataDefinition(definition);
  // The host says nothing about the point here. The definition must not count as settled by that,
  // since the next round has to ask again.
  reply("<a/>");
  EXPECT_FALSE(definition->noUpdate());
  // 5200 ms cover the poll interval of 5000 and the short wait before sending. The two methods are
  // the description and the value, answered in that order; 3 with the default precision 2 then
  // reads 3.00 kW.
  clock.advance(5200);  // it is asked again with the value
  EXPECT_EQ(QString(http.last().request.body).count("<Method"), 2);
  http.last().answer("<r><a><node><unit>kW</unit></node></a><a><value>3</value></a></r>");
  EXPECT_EQ(value->formatedValue(), "3.00 kW");
  EXPECT_EQ(definition->data() + definition->host(), "slot:/AHU/Ph")
      << "where it lives stays as it was written";
}

TEST_F(DataServiceTest, AValueMayBeKeptWithAllThatWasSaidOfIt) {
  const Ref<SarvikDataDefinition> definition = define("slot:/AHU/P");
  QStringList heard;
  auto ask = [&](const Ref<SarvikValue>& value) {
    api->getValue([&, value](const QString& text, const QString& status,
                             const QString&) { heard += text + ' ' + status + ' ' + value->formatedValue(); },
                  *definition, value);
  };
  const auto first = make<SarvikValue>();
  const auto second = make<SarvikValue>();
  ask(first);
  reply("<a><value>1</value><status>alarm</status><formatted>one</formatted><cacheTime>30</cacheTime></a>");
  // The first answer may be kept for 30 s. After 29 s the second value gets number, status and
  // text without a request. With the next steps 29 000 + 20 + 1000 = 30 020 ms have passed, and
  // the host is asked again.
  clock.advance(29'000);
  ask(second);
  clock.advance(20);
  EXPECT_EQ(heard, QStringList({"1 alarm one", "1 alarm one"}));
  EXPECT_EQ(http.calls().size(), 1u);
  clock.advance(1000);
  ask(second);
  // This answer has neither status nor formatted text: the status falls back to ok, and the
  // earlier text must be gone.
  reply("<a><value>2</value></a>");
  EXPECT_EQ(heard.last(), "2 ok 0") << "the text of before is not that of this value";

  api->invoke({}, *definition, "Set", 5);
  ask(first);
  reply("<a><value>5</value></a>");
  EXPECT_EQ(heard.last(), "5 ok 0");
}

// An ord ending in @icon, @path or @area asks for a member of the node itself. One description
// serves all three, so a single request is counted; a member it lacks, here area, comes back as
// empty text with status ok.
TEST_F(DataServiceTest, MembersOfANodeAreReadFromItsDescription) {
  QString heard;
  auto read = [&](const QString& ord) {
    heard.clear();
    api->getValue(
        [&](const QString& text, const QString& status, const QString&) { heard = text + ' ' + status; },
        *define(ord));
    clock.advance(20);
  };
  read("slot:/AHU/@icon");
  http.last().answer("<r><a><node><path>/AHU</path><icon>x.png</icon></node></a></r>");
  EXPECT_EQ(heard, "file:!x.png ok");
  read("slot:/AHU/@path");
  EXPECT_EQ(heard, "slot:/AHU ok");
  read("slot:/AHU/@area");
  EXPECT_EQ(heard, " ok");
  EXPECT_EQ(http.calls().size(), 1u);

  const auto node = make<SarvikTreeNode>();
  node->setNavOrd("slot:/AHU");
  QStringList names;
  api->getData(
      [&](const Ref<ObservableList>& points) {
        for (const Value& point : points->toArray()) names += point.as<SarvikDataDefinition>()->data();
      },
      node);
  // P has a unit and counts as a point, Sub has none and is left out. The members @path and @icon
  // of the node itself close the list.
  reply("<a><node><path>/AHU/P</path><unit>kW</unit></node><node><path>/AHU/Sub</path></node></a>");
  EXPECT_EQ(names, QStringList({"slot:/AHU/P", "slot:/AHU/@path", "slot:/AHU/@icon"}));
}

TEST_F(DataServiceTest, TheListsOfANodeAreAskedForAgainAfterAFailure) {
  const auto node = make<SarvikTreeNode>();
  node->setHost("h");
  node->setNavOrd("slot:/AHU");
  // Kept from the first call on: the second getDataDefinitions has to fill this same list object,
  // which is why its result can be ignored below.
  const Ref<SarvikDataDefinions> points = node->getDataDefinitions();
  clock.advance(20);
  http.last().answer("", 500);
  EXPECT_FALSE(points->dataLoaded() || points->dataLoading());
  node->getDataDefinitions();
  reply("<a><node><path>/AHU/P</path><unit>kW</unit></node></a>");
  EXPECT_TRUE(points->dataLoaded());
  EXPECT_EQ(points->dataDefinitions()->length(), 1);
}

TEST_F(DataServiceTest, OnlyRowsWithTimeAndValueAreSamples) {
  const auto series = make<SarvikValueSeries>();
  series->setDateRange("2013/3/5");
  series->setInterval("oneHour");
  auto definition = make<SarvikNumericDataDefinition>();
  define("slot:/AHU/P")->copyTo(*definition);
  // Tells three outcomes apart: without a value the callback has not run, a null reference means
  // that loading failed, and a list is a history, even if it is empty.
  std::optional<Ref<ObservableList>> samples;
  auto load = [&] {
    samples.reset();
    api->getTrend([&](const Ref<ObservableList>& list) { samples = list; }, *definition, series);
    clock.advance(20);
  };
  load();
  const QString words = http.last().request.body;
  EXPECT_TRUE(words.contains("<interval>hour</interval><rollup></rollup>")) << qPrintable(words);
  EXPECT_TRUE(words.contains("<timeRange>2013-03-05T00:00:00.000")) << qPrintable(words);
  // Of the four rows the first alone has both a readable time and a number; the others bring an
  // empty value, NaN and the time soon. 1,234.5 loses its thousands separator, and 14:00 at +02:00
  // is 12:00 UTC, or 1362484800000 ms.
  http.last().answer(
      "<r><a><r><c>2013-03-05T14:00:00.000+02:00</c><c>1,234.5</c></r><r><c>2013-03-05T15:00:00Z</c><c></c></"
      "r>"
      "<r><c>2013-03-05T15:00:00Z</c><c>NaN</c></r><r><c>soon</c><c>1</c></r></a></r>");
  ASSERT_TRUE(samples && *samples);
  ASSERT_EQ((*samples)->length(), 1);
  auto* sample = (*samples)->getItemAt(0).as<SarvikTimeValuePair>();
  EXPECT_EQ(sample->value().toNumber(), 1234.5);
  EXPECT_EQ(sample->timestamp().time, 1362484800000);
  load();
  http.last().answer("", 500);
  ASSERT_TRUE(samples);
  EXPECT_FALSE(*samples) << "a failure is no empty history";
}

TEST_F(DataServiceTest, NobodyLosesAChangeUnawares) {
  QStringList results;
  // A failed command passes a null string, which differs from an empty result.
  auto hear = [&](const QString& result) { results += result.isNull() ? "failed" : result; };
  api->invoke(hear, *define("slot:/AHU/P"), "Set", make<List>(std::vector<Value>{1, "a<b"}));
  auto user = make<SarvikUser>();
  user->setLogin("jo");
  int saved = 0;
  user->addEventListener("userSaved"_n, Listener(nullptr, [&](Event&) { ++saved; }));
  api->putUser(*user);
  clock.advance(20);
  EXPECT_TRUE(http.last().request.body.contains(
      "<action>Set</action><parameter>1</parameter><parameter>a&lt;b</parameter></Method>"));
  // Command and user went out in one request. The first a belongs to the command, and the empty
  // second one is enough for userSaved.
  http.last().answer("<r><a><result>done</result></a><a/></r>");
  EXPECT_EQ(saved, 1);
  api->invoke(hear, *define("slot:/AHU/P"), "Set", 1);
  api->putUser(*user);
  api->removeUser(*user);
  clock.advance(20);
  // One failing request carries three changes: the command hears of it through its callback, saved
  // stays at 1, and three toasts appear.
  http.last().answer("", 500);
  EXPECT_EQ(results, QStringList({"done", "failed"}));
  EXPECT_EQ(saved, 1);
  EXPECT_EQ(messages.toasts.size(), 3);
}

TEST(DataService, ListsItsTreeAndItsUsers) {
  host::TestHost host;
  const auto api = make<CobbrelSarvikApi>(host.address());
  ASSERT_TRUE(logIn(*api));
  const auto root = answerOf<Ref<SarvikTreeNode>>([&](auto reply) { api->getNode(reply, "slot:/"); });
  ASSERT_TRUE(root);
  EXPECT_EQ(root->displayName(), "Harbour Tower");
  const auto nodes =
      answerOf<Ref<ObservableList>>([&](auto reply) { api->getDocumentTree(reply, root, "hvac"); });
  ASSERT_TRUE(nodes && nodes->length() > 0);
  auto* unit = nodes->getItemAt(0).as<SarvikTreeNode>();
  EXPECT_EQ(unit->navOrd() + unit->tags(), "slot:/AHU1hvac");
  EXPECT_EQ(unit->parentNode(), root.get());
  unit->setIsDataDefinition(true);
  const auto points =
      answerOf<Ref<ObservableList>>([&](auto reply) { api->getChildNodes(reply, *unit, ""); });
  ASSERT_TRUE(points && points->length() > 0);
  EXPECT_EQ(points->getItemAt(0).as<SarvikTreeNode>()->navOrd(), "slot:/AHU1/OutdoorTemp");

  const auto me = answerOf<Ref<SarvikUser>>([&](auto reply) { api->getUser(reply); });
  ASSERT_TRUE(me);
  EXPECT_EQ(me->fullName(), "Olga Perez, control room");
  // Tied to the ords of a made-up login, so that both sides move together: 5 ords would mean 1 + 5
  // - 3 = 3 roots.
  EXPECT_EQ(me->userRoots()->length(), 1 + api->getUserOrds("x").size() - 3);
  const auto users = answerOf<Ref<ObservableList>>([&](auto reply) { api->listUsers(reply, "", me); });
  ASSERT_TRUE(users);
  EXPECT_EQ(users->length(), 4);
  EXPECT_TRUE(users->contains(me));

  std::optional<QString> fault;
  QStringList columns;
  // The optional is emptied first, so waitUntil ends on the answer to this query and not on the
  // last one. An empty string in it means success.
  auto query = [&](const QString& text) {
    fault.reset();
    api->loadSql(
        [&](const QStringList& names, const std::vector<QStringList>& rows, const QString& error) {
          fault = error;
          columns = names + (rows.empty() ? QStringList() : rows[0]);
        },
        "building", text);
    waitUntil([&] { return fault.has_value(); });
  };
  query("select name, unit from points");
  EXPECT_EQ(*fault, QString());
  EXPECT_EQ(columns, QStringList({"name", "unit", "Outdoor air temperature", "\u00b0C"}));
  query("drop table points");
  EXPECT_FALSE(fault->isEmpty());
  EXPECT_TRUE(columns.isEmpty());
}

// Times are written in local time with the offset of that day. 1362492429045 is 14:07:09.045 UTC,
// so Helsinki shows 16:07:09 at +02:00 in March; the July time is 12:07:09 UTC and shows 15:07:09
// at +03:00. UTC itself is written as -00:00.
TEST(DataService, WritesTimesWithTheirOwnOffset) {
  const TimeZone zone("Europe/Helsinki");
  EXPECT_EQ(PhpDataApi::formatDate({1362492429045}), "2013-03-05T16:07:09.045+02:00");
  EXPECT_EQ(PhpDataApi::formatDate({1372939629045}), "2013-07-04T15:07:09.045+03:00");
  const TimeZone utc("UTC");
  EXPECT_EQ(PhpDataApi::formatDate({1362492429045}), "2013-03-05T14:07:09.045-00:00");
}

}  // namespace
}  // namespace sarvik
