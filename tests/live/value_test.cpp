#include "live/values/value.h"

#include <gtest/gtest.h>

#include "core/calendar.h"
#include "core/clock.h"
#include "fake_connector.h"
#include "live/definitions/boolean_data_definition.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/values/fake_value_series.h"
#include "live/values/poll_scheduler.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_collection.h"

namespace sarvik {
namespace {

constexpr double period = 5000;

struct SarvikValueTest : testing::Test {
  SarvikValueTest() { SarvikPollScheduler::instance().setDefaultInterval(period); }

  Ref<SarvikDataDefinition> point(const QString& name = "Supply$20Temp") {
    auto definition = make<SarvikNumericDataDefinition>();
    definition->setName("Value");
    definition->setPrecision("1");
    definition->setUnit("kW");
    definition->setHost("plant");
    definition->setNavOrd("station:|slot:/Site/" + name);
    definition->setData("slot:/Site/" + name + "/Value");
    definition->setPreferredRollup("avg");
    definition->setNoUpdate(true);
    return definition;
  }
  void record(Object& source, std::initializer_list<Name> types) {
    for (Name type : types)
      source.addEventListener(type,
                              Listener(nullptr, [this](Event& event) { heard += event.type().text(); }));
  }
  QString takeHeard() { return std::exchange(heard, {}).join(u' '); }

  ManualClock clock;
  Ref<FakeConnector> connector = make<FakeConnector>("plant");
  QStringList heard;
};

TEST_F(SarvikValueTest, TakesNoAnswerAboutThePointThatItHasLeft) {
  const auto value = make<SarvikValue>();
  value->setDataDefinition(point());
  clock.advance(100);
  value->dataDefinition()->setNavOrd("station:|slot:/Site/Other");
  connector->answer("1");
  EXPECT_FALSE(value->liveValue());
  ASSERT_EQ(connector->values.size(), 1u) << "it asks again at once";
  connector->answer("2");
  EXPECT_EQ(value->formatedValue(), "2.0 kW");
  value->setDataDefinition(point("Twin"));
  record(*value, {"valueChanged"_n});
  clock.advance(period);
  connector->answer("2");
  EXPECT_FALSE(takeHeard().isEmpty()) << "the same text, and yet news";
  value->setFormatedValue("two");
  value->dataDefinition()->setNavOrd("station:|slot:/Site/Gone");
  connector->answer("3");  // late, and of the twin
  connector->values.clear();
  clock.advance(period);
  connector->answer({}, {});
  EXPECT_EQ(value->formatedValue() + value->status(), QStringLiteral("–stale"));
}

TEST_F(SarvikValueTest, AsksOnEveryTickAndTellsWhatChanged) {
  const auto value = make<SarvikValue>();
  value->setDataDefinition(point());
  record(*value, {"valueChanged"_n, "firstPollStarted"_n, "firstPollEnded"_n, "propertyChange"_n});
  EXPECT_TRUE(connector->values.empty());
  clock.advance(100);
  ASSERT_EQ(connector->values.size(), 1u);
  EXPECT_EQ(takeHeard(), "firstPollStarted");

  connector->answer("0");  // the number 0 and the text "0" are two things
  EXPECT_EQ(takeHeard(), "firstPollEnded valueChanged propertyChange propertyChange");
  EXPECT_EQ(value->formatedValue(), "0.0 kW");
  clock.advance(period);
  connector->answer("0");
  EXPECT_EQ(takeHeard(), "");
  clock.advance(period);
  connector->answer("1.26", "fault,unackedAlarm", "sensor");
  EXPECT_EQ(takeHeard(), "valueChanged propertyChange valueChanged propertyChange propertyChange");
  EXPECT_TRUE(value->get("statusIsFault"_n).toBoolean());
  EXPECT_FALSE(value->get("statusIsAlarm"_n).toBoolean());
  EXPECT_EQ(value->value(), "1.3");

  clock.advance(2 * period);
  const auto late = FakeConnector::take(connector->values);
  connector->answer("1.26", "ok");
  late("7", "fault", {});
  EXPECT_EQ(value->value() + value->status(), "1.3ok") << "an older answer changes nothing";

  // The server's own text wins.
  value->setFormatedValue("1.26 kilowatts");
  EXPECT_EQ(value->formatedValue(), "1.26 kilowatts");
  const QString host = value->dataDefinition()->actualHost();
  for (const auto& [place, text] : {std::pair(QString("annex"), "–"), {host, "1.26 kilowatts"}}) {
    value->dataDefinition()->setHost(place);
    EXPECT_EQ(value->formatedValue(), QString(text)) << "the same point of another host is another one";
  }
  value->setDataDefinition(point("Other"));
  EXPECT_EQ(value->formatedValue(), QStringLiteral("–")) << "the reading is not that of this point";
}

TEST_F(SarvikValueTest, WaitsForAnAnswerAsLongAsItsConnectorSays) {
  connector->patience = 600'000;
  const auto value = make<SarvikValue>();
  value->setDataDefinition(point());
  clock.advance(100 + 3 * period);
  EXPECT_EQ(connector->values.size(), 1u);
  connector->answer({}, {});  // failed
  clock.advance(period);
  EXPECT_EQ(connector->values.size(), 1u);
  EXPECT_FALSE(value->liveValue());
  clock.advance(600'000 + period);
  EXPECT_EQ(connector->values.size(), 2u);
}

TEST_F(SarvikValueTest, IsStaleWithoutUsableAnswers) {
  const auto value = make<SarvikValue>();
  value->setDataDefinition(point());
  QStringList states;
  for (const QString& status : QStringList{{}, "ok", {}, "alarm", {}, {}, "ok"}) {
    clock.advance(period);
    while (connector->values.size() > 1) connector->values.pop_front();
    connector->answer(status.isNull() ? "" : "7", status);
    states += value->status() + value->rawValue().toText();
  }
  EXPECT_EQ(states.join(' '), "stale0 ok7 ok7 alarm7 alarm7 stale7 ok7");

  for (const double interval : {period, 600'000.0}) {
    SarvikPollScheduler::instance().setDefaultInterval(interval);
    clock.advance(interval + 29'000);
    EXPECT_EQ(value->status(), "ok");
    clock.advance(1100);
    EXPECT_EQ(value->status(), "stale") << interval;
    connector->answer("8");
  }
}

TEST_F(SarvikValueTest, ShowsNoReadingThatItNeverGot) {
  const auto value = make<SarvikValue>();
  value->setDataDefinition(point());
  EXPECT_EQ(value->formatedValue(), QStringLiteral("–"));
  clock.advance(40'000);
  EXPECT_EQ(value->status() + value->formatedValue(), QStringLiteral("stale–"));
  connector->answer("0");
  EXPECT_TRUE(value->formatedValue().startsWith('0'));

  const auto pump = make<SarvikBooleanDataDefinition>();
  point("Pump")->copyTo(*pump);
  value->setDataDefinition(pump);
  connector->values.clear();
  for (const auto& [reading, text] : {std::pair("", "–"), {"0", "false"}}) {
    clock.advance(period);
    connector->answer(reading, "down");
    EXPECT_EQ(value->formatedValue(), QString(text));
  }
}

TEST_F(SarvikValueTest, AsksOnlyWhileItBelongsSomewhereAndIsAllowedTo) {
  const auto owner = make<SarvikParentedCollection>(), page = make<SarvikParentedCollection>();
  const auto group = make<SarvikValueCollection>();
  const auto value = make<SarvikValue>();
  value->setDataDefinition(point());
  group->setParent(page.get());
  group->addItem(value);
  clock.advance(period + 100);
  EXPECT_EQ(connector->values.size(), 2u);

  value->setQueryId("chart1");
  clock.advance(period);
  EXPECT_EQ(connector->values.size(), 2u);
  value->setApproved(true);
  clock.advance(period);
  EXPECT_EQ(connector->values.size(), 3u);

  group->setParent({});
  clock.advance(period);
  EXPECT_FALSE(value->enabled());
  enableDisableDataProvider(group, true);
  group->setParent(page.get());
  clock.advance(period);
  EXPECT_EQ(connector->values.size(), 4u);
}

TEST_F(SarvikValueTest, LeavesNothingBehind) {
  const size_t before = Object::liveCount();
  {
    const auto series = make<SarvikValueSeries>();
    const auto value = make<SarvikValue>();
    value->setDataDefinition(point());
    series->setDataDefinition(value->dataDefinition()->clone());
    clock.advance(period);
  }
  connector->answer("5");  // too late
  connector->values.clear();
  FakeConnector::take(connector->trends)(make<ObservableList>());
  connector->trends.clear();
  clock.advance(period);
  EXPECT_EQ(Object::liveCount(), before) << Object::liveReport().toStdString();
}

TEST_F(SarvikValueTest, ADefinitionThatCouldNotBeHadIsAskedForAgain) {
  const auto value = make<SarvikValue>();
  const auto definition = point();
  definition->setNoUpdate(false);
  value->setDataDefinition(definition);
  EXPECT_EQ(connector->definitions.size(), 1u);
  definition->updateFailed();
  clock.advance(period + 100);
  EXPECT_EQ(connector->definitions.size(), 2u);
}

TEST_F(SarvikValueTest, IsNamedByItsTemplate) {
  const auto value = make<SarvikValue>();
  EXPECT_EQ(value->displayName(), "");
  value->setDataDefinition(point());
  value->setRawValue("21.26");
  const struct {
    const char *text, *name;
  } cases[] = {
      {"%nodeName%: %formattedValue%", "Supply Temp: 21.3 kW"},
      {"%formatedValue%|%formattedFullName%", "21.3 kW|Supply Temp-Value (kW)"},
      {"%errorMessage% %unknown% %%", "null %unknown% %%"},
      {"%node\nName%", "%node\nName%"},
      {"%poll%", "%poll%"},
  };
  for (const auto& c : cases) {
    value->setAssignedDisplayName(c.text);
    EXPECT_EQ(value->displayName(), c.name);
  }
  value->setExtendedDisplayName(true);
  EXPECT_EQ(value->displayName(), "Supply Temp\nValue (kW)\n21.3 kW\n%percentValue%");
  value->setRawValue("9");
  EXPECT_TRUE(value->displayName().contains("21.3"));  // as it was when it was assigned
  value->dataDefinition()->updateDataDefinition();
  EXPECT_TRUE(value->displayName().contains("9.0"));

  const auto group = make<SarvikValueCollection>();
  group->setDefaultAssignedDisplayName("%displayName%");  // means nothing, and must end
  group->displayName();
  group->setAssignedDisplayName("Group %name%");
  group->setName("A");
  EXPECT_EQ(group->displayName(), "Group A");
}

TEST_F(SarvikValueTest, AGroupTellsThatAMemberChanged) {
  const auto early = make<SarvikValue>(), late = make<SarvikValue>();
  const auto group = make<SarvikValueCollection>(std::vector<Value>{early});
  group->addItem(late);
  double before = group->s();
  early->setRawValue(1);
  EXPECT_EQ(group->s(), before);
  late->setRawValue(1);
  EXPECT_NE(group->s(), before);
  group->setItemAt(early, 1);
  before = group->s();
  late->setRawValue(2);
  EXPECT_EQ(group->s(), before);
}

// --- series ---

struct SarvikValueSeriesTest : SarvikValueTest {
  SarvikValueSeriesTest() {
    series->setDataDefinition(point());
    clock.advance(200);
  }
  Ref<ObservableList> samples(std::vector<Value> values) {
    for (Value& value : values) value = make<SarvikTimeValuePair>(Date{1000}, Date{2000}, value, series);
    return make<ObservableList>(values);
  }
  void answerTrend(const Ref<ObservableList>& samples) { FakeConnector::take(connector->trends)(samples); }
  QString shown() const {
    QStringList texts;
    for (const Value& sample : series->series()->toArray())
      texts += sample.as<SarvikTimeValuePair>()->value().toText();
    return texts.join(u' ');
  }

  Ref<SarvikValueSeries> series = make<SarvikValueSeries>();
};

TEST_F(SarvikValueSeriesTest, LoadsAgainWhenItsIntervalHasPassed) {
  ASSERT_EQ(connector->trends.size(), 1u);
  record(*series, {"firstPollEnded"_n, "getTrendReturn"_n});
  answerTrend(samples({"1.26", 2}));
  EXPECT_EQ(takeHeard(), "firstPollEnded getTrendReturn");
  EXPECT_EQ(shown(), "1.3 2");
  clock.advance(14 * 60'000);
  EXPECT_TRUE(connector->trends.empty());
  clock.advance(60'000 + period);
  ASSERT_EQ(connector->trends.size(), 1u);

  answerTrend({});  // failed: the samples stay, and the next tick tries again
  EXPECT_EQ(shown(), "1.3 2");
  clock.advance(period);
  ASSERT_EQ(connector->trends.size(), 1u);

  series->setInterval("oneHour");
  answerTrend(samples({}));
  EXPECT_EQ(shown(), "");
  EXPECT_TRUE(series->trendLoaded());
  clock.advance(59 * 60'000);
  EXPECT_TRUE(connector->trends.empty());
  series->reloadSeries();
  series->reloadSeries();
  clock.advance(100);
  EXPECT_EQ(connector->trends.size(), 1u);

  answerTrend(samples({}));
  series->setInterval("oneMonth");
  clock.setWallTime(dateOf({2026, 2, 28, 23, 50}).time);
  series->reloadSeries();
  clock.advance(100);
  answerTrend(samples({}));
  clock.advance(9 * 60'000);
  EXPECT_TRUE(connector->trends.empty());
  clock.advance(60'000 + period);
  EXPECT_EQ(connector->trends.size(), 1u) << "a new month has begun";
}

TEST_F(SarvikValueSeriesTest, ShowsTheHistoryThatWasAskedForLast) {
  const auto late = FakeConnector::take(connector->trends);
  series->setDateRange("yesterday");
  series->reloadSeries();
  clock.advance(100);
  answerTrend(samples({2}));
  late(samples({1}));
  EXPECT_EQ(shown(), "2");

  series->reloadSeries();
  clock.advance(100);
  const auto slow = FakeConnector::take(connector->trends);
  clock.advance(60'000 + period);
  const auto next = FakeConnector::take(connector->trends);
  slow(samples({4}));
  EXPECT_EQ(shown(), "4") << "a host that takes more than a minute each time is heard all the same";
  next(samples({5}));
  slow(samples({4}));
  EXPECT_EQ(shown(), "5");

  clock.setWallTime(wallTime() - 365 * 86'400'000.0);
  clock.advance(period);
  ASSERT_EQ(connector->trends.size(), 1u) << "a clock that is set back delays nothing";
  answerTrend(samples({3}));

  series->setDataDefinition(point("Gone"));
  clock.advance(200);
  answerTrend({});
  EXPECT_EQ(shown(), "");
}

TEST_F(SarvikValueSeriesTest, GrowsByWhatIsPolledUpToItsCap) {
  answerTrend(samples({}));
  series->setLiveMode(true);
  series->setMaxLiveModePoints(3);
  EXPECT_EQ(series->maxLiveModePoints(), 5);
  double asked = 0;
  for (int i = 1; i <= 6; ++i) {
    clock.advance(period);
    asked = wallTime();
    clock.advance(700);
    connector->answer(QString::number(i));
  }
  EXPECT_EQ(shown(), "2 3 4 5 6");
  EXPECT_LT(series->series()->getItemAt(4).as<SarvikTimeValuePair>()->timestamp().time, asked + 1);

  series->setLiveMode(false);
  clock.advance(100);
  answerTrend(samples({8}));
  EXPECT_EQ(shown(), "8");
  EXPECT_EQ(series->series()->getItemAt(0).as<SarvikTimeValuePair>()->timestamp().time, 2000);
  series->setDateFormat("server");
  EXPECT_EQ(series->series()->getItemAt(0).as<SarvikTimeValuePair>()->timestamp().time, 1000);
}

TEST_F(SarvikValueSeriesTest, APlaceholderMovesItsCurve) {
  const auto placeholder = make<FakeSarvikValueSeries>();
  placeholder->setDataDefinition(point("Chiller/Fake$20Node/Fake Node"));
  EXPECT_EQ(placeholder->absoluteNodeOrd(), "station:|slot:/Site/Chiller");
  placeholder->getTrendReturn(samples({10, 20, 30}));
  auto at = [&](int i) {
    return placeholder->series()->getItemAt(i).as<SarvikTimeValuePair>()->value().toNumber();
  };
  EXPECT_LE(std::abs(at(0) - 10), 4);
  EXPECT_NEAR(at(2) - at(0), 20, 1e-9);
}

TEST(IntervalTable, TellsMinutesAndLabels) {
  EXPECT_EQ(SarvikValueSeries::valueToInterval("oneYear"), 518400);
  EXPECT_EQ(SarvikValueSeries::valueToInterval("never"), 0);
  EXPECT_EQ(SarvikValueSeries::valueToString(""), "Default Interval");
}

}  // namespace
}  // namespace sarvik
