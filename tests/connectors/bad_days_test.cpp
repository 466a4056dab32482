#include <gtest/gtest.h>

#include <QElapsedTimer>
#include <ranges>
#include <set>

#include "connectors/script/fixture.h"
#include "connectors/station/kv_authentification.h"
#include "connectors/visit.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/nodes/user.h"
#include "live/values/value_series.h"
#include "platform/compression.h"

namespace sarvik {
namespace {

using host::Trouble;
using Kind = Trouble::Kind;
using Refusal = Trouble::Refusal;

Trouble alteration(const QString& pattern, const QByteArray& content) {
  return {.kind = Kind::Altered, .content = content, .pattern = pattern};
}

Ref<SarvikValueSeries> seriesOf(Visit& visit) {
  visit.host.setTime(qint64(wallTime()));
  const auto definition = make<SarvikNumericDataDefinition>();
  definition->setHost(visit.host.address());
  definition->setNavOrd("slot:/AHU1");
  definition->setData("slot:/AHU1/SupplyTemp");
  const auto series = make<SarvikValueSeries>();
  series->setDateRange("yesterday");
  series->setInterval("oneHour");
  series->setDataDefinition(definition);
  return series;
}

// What holds for a data service and for a station alike.
template <class SomeVisit>
struct BadDays : testing::Test {
  static constexpr bool isStation = std::is_same_v<SomeVisit, StationVisit>;
  SomeVisit visit;
};
using Visits = testing::Types<ApplianceVisit, StationVisit>;
TYPED_TEST_SUITE(BadDays, Visits);

TYPED_TEST(BadDays, DeadValuesAreStaleAndALostHostIsTold) {
  Visit& visit = this->visit;
  const struct {
    Trouble trouble;
    bool isLost;
  } cases[] = {
      {{.kind = Kind::Silent}, true},
      {{.kind = Kind::Closed}, true},
      {{.kind = Kind::Status}, true},
      {{.kind = Kind::Content}, true},
      {alteration("<value.*</MethodResponse>", "<error>No such point</error></MethodResponse>"), false},
      {alteration("<value.*</MethodResponse>", "</MethodResponse>"), false},
      {alteration(" name=", QByteArray(" a='\0' name=", 12)), true},
      {alteration(" name=\"\\w+\"( uid=\"[^\"]*\")?", " uid=\"&#0;\""), true},
  };
  int number = 10;
  for (const auto& [trouble, isLost] : cases) {
    const QString last = QString::number(++number);
    SCOPED_TRACE(number - 11);
    ASSERT_TRUE(visit.follows(last));
    EXPECT_EQ(visit.value->status() + visit.messages.lasting, "ok");
    visit.host.setTrouble(trouble);
    EXPECT_TRUE(visit.waitUntil(
        [&] { return visit.value->status() == "stale" && visit.messages.lasting.isEmpty() != isLost; }));
    const QString notice = visit.messages.lasting;
    visit.pass(70'000);
    EXPECT_EQ(visit.value->rawValue().toText() + visit.value->status(), last + "stale");
    if (isLost) {
      EXPECT_TRUE(
          notice.startsWith("Connection lost: No answer from " + visit.host.address() + " since Nov"));
      EXPECT_EQ(visit.messages.lasting, notice);
    }
    visit.host.clearTrouble();
  }
  EXPECT_TRUE(visit.follows("21"));
  EXPECT_EQ(visit.messages.alerts + visit.messages.toasts, QStringList());
}

TYPED_TEST(BadDays, AHistoryThatFailsIsAskedForAloneAndEverMoreSeldom) {
  Visit& visit = this->visit;
  ASSERT_TRUE(visit.follows("12"));
  visit.host.setTrouble({.kind = Kind::Status, .containing = "<interval>"});
  const auto series = seriesOf(visit);
  ASSERT_TRUE(visit.waitUntil([&] { return series->trendFailed(); }));
  EXPECT_EQ(series->status(), "stale");
  EXPECT_TRUE(visit.follows("13"));
  std::set<double> attempts;
  const double end = monotonicTime() + 120'000;
  visit.waitUntil([&] {
    attempts.insert(series->lastPollTime().time);
    return monotonicTime() > end;
  });
  EXPECT_LE(attempts.size(), 6u);
  const std::vector<host::Request> log = visit.host.log();
  for (const host::Request& request : log | std::views::reverse | std::views::take(10)) {
    const QByteArray body = this->isStation ? decompress(request.body) : request.body;
    EXPECT_TRUE(!body.contains("<interval>") || body.count("<Method ") == 1);
  }
  visit.host.clearTrouble();
  EXPECT_TRUE(visit.waitUntil([&] { return series->series()->length() >= 24; }));
  EXPECT_EQ(series->status(), "ok");
}

TYPED_TEST(BadDays, OnePointThatTheHostFailsOnDoesNotTakeTheOthersWithIt) {
  Visit& visit = this->visit;
  visit.host.setTrouble({.kind = Kind::Status, .containing = "Wrecker"});
  visit.host.addTrouble({.kind = Kind::Silent, .containing = "Mode"});
  std::vector<Ref<SarvikValue>> values;
  for (const char* name : {"ReturnTemp", "FanSpeed", "Wrecker", "SupplyFan", "Mode"}) {
    const Ref<SarvikDataDefinition> definition = visit.definition->clone();
    definition->setData(QString("slot:/AHU1/") + name);
    values.push_back(make<SarvikValue>());
    values.back()->setDataDefinition(definition);
  }
  const auto areLive = [&](size_t count) {
    return visit.waitUntil([&] {
      return std::ranges::count_if(values, [](const auto& value) { return value->liveValue(); }) ==
             int(count);
    });
  };
  const double start = monotonicTime();
  visit.pace = 50;  // a host that answers takes no ten seconds
  EXPECT_TRUE(areLive(3));
  EXPECT_LT(monotonicTime() - start, 45'000);
  visit.pace = 200;
  EXPECT_TRUE(visit.follows("12"));
  visit.pass(30'000);
  EXPECT_EQ(values[0]->status() + values[2]->status() + visit.messages.lasting, "okstale");
}

TYPED_TEST(BadDays, NoNeighbourOfASilentPointGoesStale) {
  Visit& visit = this->visit;
  std::vector<Ref<SarvikValue>> values;
  for (const char* room : {"01", "02", "03", "04", "05", "06", "07", "08", "09", "10", "11", "12"}) {
    const Ref<SarvikDataDefinition> definition = visit.definition->clone();
    definition->setData(QString("slot:/Floors/Floor01/Room01%1/Humidity").arg(room));
    values.push_back(make<SarvikValue>());
    values.back()->setDataDefinition(definition);
  }
  const auto areOk = [&] {
    return std::ranges::count_if(
        values, [](const auto& value) { return value->liveValue() && value->status() == "ok"; });
  };
  ASSERT_TRUE(visit.waitUntil([&] { return areOk() == 12; }));
  visit.host.setTrouble({.kind = Kind::Silent, .containing = "Room0108/"});
  visit.pace = 50;
  const double end = monotonicTime() + 90'000;
  visit.waitUntil([&] { return monotonicTime() > end || areOk() < 11; });
  EXPECT_EQ(areOk(), 11);
  EXPECT_EQ(values[7]->status(), "stale");
}

TYPED_TEST(BadDays, ASeriesOutlivesTheLossOfItsDescription) {
  Visit& visit = this->visit;
  ASSERT_TRUE(visit.follows("12"));
  visit.host.setTrouble(
      {.kind = Kind::Status, .times = 1, .containing = this->isStation ? "getDataDefinition" : "GetNode"});
  const auto series = seriesOf(visit);
  EXPECT_TRUE(visit.waitUntil(
      [&] { return series->series()->length() >= 24 && series->dataDefinition()->trended(); }));
}

TYPED_TEST(BadDays, ACommandLeavesAtOnceOrIsReported) {
  Visit& visit = this->visit;
  ASSERT_TRUE(visit.follows("12"));
  QStringList results;
  const auto set = [&](int number) {
    visit.messages.toasts.clear();
    results.clear();
    visit.connector()->invoke([&](const QString& result) { results += result.isNull() ? "failed" : result; },
                              *visit.definition, "Set", number);
    visit.waitUntil([&] { return !results.isEmpty(); });
    return results.join(',') + visit.messages.toasts.join(',');
  };
  visit.pace = 2;  // nothing runs into its time limit
  visit.host.setTrouble({.kind = Kind::Silent, .address = ".png"});
  visit.host.addTrouble({.kind = Kind::Silent, .containing = "etValue"});
  std::vector<Ref<HttpCall>> downloads;
  for (int i = 0; i < 6; ++i)
    downloads.push_back(
        HttpClient::instance().send({.address = "http://" + visit.host.address() + "/a.png"}, nullptr, {}));
  visit.clock.advance(5200);
  EXPECT_EQ(set(15), "ok");
  EXPECT_EQ(visit.host.value(Visit::setpoint), "15");
  for (const auto& download : downloads) download->cancel();

  visit.host.setTrouble(alteration("<(result|success)>ok</\\1>", "<error>Locked</error>"));
  EXPECT_EQ(set(16), "failedError: The host has not confirmed the change: Set slot:" + Visit::setpoint);
  if (!this->isStation) {
    visit.host.setTrouble(alteration("</result>", "</result><result>ay</result>"));
    EXPECT_EQ(set(17), "okay");
  }
  visit.host.stop();
  EXPECT_EQ(set(18), "failedError: The change could not be sent to the host: Set slot:" + Visit::setpoint);
}

TYPED_TEST(BadDays, NoCommandOvertakesAnotherToItsPoint) {
  Visit& visit = this->visit;
  ASSERT_TRUE(visit.follows("12"));
  const QByteArray method = this->isStation ? "invoke" : "Invoke";
  visit.host.setTrouble({.kind = Kind::Silent, .times = 1, .containing = method});
  const auto set = [&](bool secondary, int number) {
    SarvikAPI::getInstance(visit.host.address(), secondary)->invoke({}, *visit.definition, "Set", number);
  };
  set(true, 13);
  ASSERT_TRUE(visit.waitUntil([&] { return visit.host.value(Visit::setpoint) == "13"; }));
  set(false, 14);
  visit.pass(35'000);
  EXPECT_EQ(visit.host.methods(method), 1);
  EXPECT_EQ(visit.messages.toasts,
            QStringList("Error: The change could not be sent to the host: Set slot:" + Visit::setpoint));
  visit.pass(60'000);
  set(false, 15);
  EXPECT_TRUE(visit.waitUntil([&] { return visit.host.value(Visit::setpoint) == "15"; }));
}

TYPED_TEST(BadDays, AChangeOfFilesThatEndsAtALoginPageHasFailed) {
  Visit& visit = this->visit;
  visit.host.setFile("a.txt", "old");
  for (const Refusal refusal : {Refusal::Redirect, Refusal::LoginPage, Refusal::ErrorRoot}) {
    visit.host.setTrouble({.kind = Kind::Expired, .refusal = refusal});
    visit.host.addTrouble({.kind = Kind::Status, .address = "login.htm"});
    EXPECT_TRUE(answerOf<QString>([&](auto reply) {
                  visit.connector()->uploadFile(reply, "file:!a.txt", "new");
                }).isNull());
    EXPECT_FALSE(answerOf<bool>([&](auto reply) { visit.connector()->deleteFile(reply, "file:!a.txt"); }));
    EXPECT_EQ(visit.host.file("a.txt"), "old");
  }
}

TYPED_TEST(BadDays, AReadIsRepeatedOnceAndFollowsRedirects) {
  Visit& visit = this->visit;
  ASSERT_TRUE(visit.follows("12"));
  visit.value->setEnabled(false);
  visit.pace = 2;
  const auto read = [&](const Trouble& trouble) {
    visit.host.setTrouble(trouble);
    std::optional<Ref<SarvikUser>> user;
    visit.connector()->getUser([&](const Ref<SarvikUser>& found) { user = found; });
    visit.waitUntil([&] { return user.has_value(); });
    return user.value() ? (*user)->login() : "failed";
  };
  EXPECT_EQ(read({.kind = Kind::Closed, .times = 1, .containing = "etUser"}), "operator");
  EXPECT_EQ(read({.kind = Kind::Closed, .times = 2, .containing = "etUser"}), "failed");
  const host::TestHost other;
  const QByteArray path = this->isStation ? "/sarvik" : "/data.php";
  for (const int status : {307, 308}) {
    Trouble moved{.kind = Kind::Moved, .times = 1, .status = status, .content = path, .containing = "etUser"};
    EXPECT_EQ(read(moved), "operator");
    moved.content = "http://" + other.address().toLatin1() + path;
    EXPECT_EQ(read(moved), "failed");
  }
  EXPECT_TRUE(other.log().empty());
  EXPECT_EQ(read(alteration("^(<\\w+)(.*?<user)", "\\1 xmlns:x='urn:x'\\2 x:type='a'")), "operator");
}

template <class SomeVisit>
using BadVisits = testing::Test;
TYPED_TEST_SUITE(BadVisits, Visits);

TYPED_TEST(BadVisits, LeaveNothing) {
  const auto leave = [] {
    {
      TypeParam visit;
      EXPECT_TRUE(visit.follows("12"));
      visit.host.setTrouble({.kind = Kind::Silent});
      visit.connector()->getNode([](const Ref<SarvikTreeNode>&) { ADD_FAILURE(); }, "slot:/AHU1");
      visit.pass(1000);
    }
    // Requests that were given up go with one of the next turns of the event loop.
    size_t count = Object::liveCount();
    QElapsedTimer steady;
    steady.start();
    waitUntil([&] {
      if (std::exchange(count, Object::liveCount()) != count) steady.restart();
      return steady.elapsed() > 100;
    });
    return count;
  };
  const size_t before = leave();
  leave();
  // Requests that earlier tests gave up may end meanwhile, whenever the network says so.
  EXPECT_TRUE(waitUntil([&] { return Object::liveCount() <= before; }));
}

TEST(BadReplies, SilentPointsLeaveConnectionsWhereEachQuestionTakesOne) {
  ApplianceVisit visit;
  visit.host.setFile("core/kvconfig.xml", "<config><methodMode>single</methodMode></config>");
  visit.api->openSession();
  ASSERT_TRUE(visit.waitUntil([&] { return visit.api->loginReady(); }));
  ASSERT_TRUE(visit.follows("12"));
  visit.host.setTrouble({.kind = Kind::Silent, .containing = "/Humidity"});
  std::vector<Ref<SarvikValue>> silent;
  for (int room = 1; room <= 7; ++room) {
    const Ref<SarvikDataDefinition> definition = visit.definition->clone();
    definition->setData(QString("slot:/Floors/Floor01/Room010%1/Humidity").arg(room));
    silent.push_back(make<SarvikValue>());
    silent.back()->setDataDefinition(definition);
  }
  visit.pace = 50;
  const double end = monotonicTime() + 60'000;
  double last = monotonicTime(), longest = 0;
  for (int number = 13; monotonicTime() < end; ++number) {
    ASSERT_TRUE(visit.follows(QString::number(number)));
    longest = std::max(longest, monotonicTime() - last);
    last = monotonicTime();
  }
  EXPECT_LT(longest, 30'000);
}

TEST(BadReplies, ALongOneFailsAndTheNextIsRead) {
  host::TestHost host;
  const auto api = make<PhpSarvikApi>(host.address());
  const auto read = [&](auto reply) { api->getNavFile(reply, "file:!kvml/demo.nav"); };
  host.setTrouble({.kind = Kind::Bloated, .times = 1});
  EXPECT_EQ(answerOf<QString>(read).size(), 0);
  EXPECT_TRUE(answerOf<QString>(read).contains("<nav"));
}

TEST(BadReplies, OddPointsAreReadAsTheyAreMeant) {
  ApplianceVisit visit;
  const auto shown = [&](const QString& point, const Trouble& trouble, const QString& raw) {
    visit.host.setTrouble(trouble);
    Ref<SarvikDataDefinition> definition;
    visit.api->getSelfDataDefinitionXML(
        [&](const Ref<Object>& found) { definition = dynamic_cast<SarvikDataDefinition*>(found.get()); },
        "slot:/AHU1/" + point);
    if (!visit.waitUntil([&] { return bool(definition); })) return QString();
    const auto value = make<SarvikValue>();
    value->setDataDefinition(definition);
    value->setRawValue(raw);
    return value->formatedValue().trimmed();
  };
  EXPECT_EQ(shown("SupplyFan", alteration("Off,On", "No alarm,In alarm"), "true"), "In alarm");
  EXPECT_EQ(shown("SupplyFan", alteration("Off,On", "No alarm,In alarm"), "In alarm {ok}"), "In alarm");
  EXPECT_EQ(shown("FanSpeed", alteration("<unit>.*</precision>", "<unit/>"), "0.987"), "0.99");
}

TEST(BadReplies, RowsOfAStationHaveTwoCellsAndPlainNumbers) {
  StationVisit visit;
  visit.host.setTrouble(
      alteration("<r>(<c>[^<]*</c>).*</r>", "<r>\\1<c>21,5</c></r><r>\\1</r><r>\\1<c>3</c></r>"));
  const auto numbers = seriesOf(visit);
  ASSERT_TRUE(visit.waitUntil([&] { return numbers->trendLoaded(); }));
  EXPECT_EQ(numbers->series()->length(), 1);
  Ref<ObservableList> texts;
  const auto plain = make<SarvikDataDefinition>();
  numbers->dataDefinition()->SarvikDataDefinition::copyTo(*plain);
  visit.api()->getTrend([&](const Ref<ObservableList>& samples) { texts = samples; }, *plain, numbers);
  ASSERT_TRUE(visit.waitUntil([&] { return bool(texts); }));
  EXPECT_EQ(texts->length(), 2);
}

TEST(Sessions, AreRenewedHoweverTheHostSaysThatTheyHaveEnded) {
  for (const Refusal refusal :
       {Refusal::Status, Refusal::LoginPage, Refusal::Redirect, Refusal::Nothing, Refusal::ErrorRoot}) {
    SCOPED_TRACE(int(refusal));
    host::TestHost host;
    const Ref<PhpSarvikApi> apis[] = {make<PhpSarvikApi>(host.address()),
                                      make<CobbrelSarvikApi>(host.address())};
    for (const Ref<PhpSarvikApi>& api : apis) {
      ASSERT_TRUE(logIn(*api));
      host.setTrouble({.kind = Kind::Expired, .address = ".nav", .refusal = refusal});
      EXPECT_TRUE(answerOf<QString>([&](auto reply) {
                    api->getNavFile(reply, "file:!kvml/demo.nav");
                  }).contains("<nav"));
    }
    ASSERT_TRUE(logIn(*apis[1]));
    host.setTrouble({.kind = Kind::Expired, .refusal = refusal});
    const auto user = answerOf<Ref<SarvikUser>>([&](auto reply) { apis[1]->getUser(reply); });
    EXPECT_TRUE(user && user->login() == "operator");
  }
}

TEST(Sessions, AStationsAreRenewedUntilItRefusesOrTheUserLeaves) {
  StationVisit visit;
  const auto logIn = [&] {
    const auto login = make<KvAuthentification>();
    return answerOf<bool>([&](auto reply) {
      login->authenticateWithNegativeCallback(
          "http://" + visit.host.address() + "/login", "operator", "harbour", false, [reply] { reply(true); },
          [reply](const HttpResponse*) { reply(false); });
    });
  };
  ASSERT_TRUE(logIn());
  int number = 12;
  for (const Refusal refusal :
       {Refusal::Status, Refusal::LoginPage, Refusal::Redirect, Refusal::Nothing, Refusal::ErrorRoot}) {
    visit.host.setTrouble({.kind = Kind::Expired, .refusal = refusal});
    visit.host.addTrouble({.kind = Kind::Status, .address = "/login", .times = 1, .containing = "token"});
    EXPECT_TRUE(visit.follows(QString::number(++number))) << int(refusal);
  }
  EXPECT_TRUE(visit.messages.alerts.isEmpty());

  visit.host.setTrouble({.kind = Kind::Expired});
  visit.host.addTrouble({.kind = Kind::Status, .address = "/login", .status = 403});
  EXPECT_TRUE(visit.waitUntil([&] { return visit.messages.alerts.size() == 1; }));
  for (const bool hasLeft : {false, true}) {
    if (hasLeft) {
      visit.host.clearTrouble();
      ASSERT_TRUE(logIn());
      visit.api()->logout();
    }
    visit.host.resetCounts();
    visit.pass(100'000);
    EXPECT_EQ(visit.host.requests("/login"), 0);
    EXPECT_TRUE(hasLeft || visit.messages.lasting.contains("log in again"));
  }
}

TEST(Sessions, OnlyARefusalIsFinal) {
  const struct {
    Trouble trouble;
    bool isFinal;
  } cases[] = {
      {{.kind = Kind::Status, .address = "login.htm", .status = 401}, true},
      {{.kind = Kind::Status, .address = "login.htm", .status = 403}, true},
      {{.kind = Kind::Status, .address = "login.htm", .status = 503}, false},
      {{.kind = Kind::Content, .address = "login.htm"}, false},
      {{.kind = Kind::Content, .address = "session.php", .content = "<login><us"}, false},
  };
  for (const auto& [trouble, isFinal] : cases) {
    SCOPED_TRACE(qPrintable(trouble.address + QString::number(trouble.status)));
    ApplianceVisit visit;
    ASSERT_TRUE(visit.follows("12"));
    visit.host.resetCounts();
    visit.host.addTrouble({.kind = Kind::Status, .address = "data.php", .status = 403});
    visit.host.addTrouble(trouble);
    visit.pass(100'000);
    EXPECT_EQ(visit.api->loginFail(), isFinal);
    EXPECT_EQ(visit.messages.alerts.size(), isFinal);
    EXPECT_EQ(visit.messages.lasting.contains("log in again"), isFinal);
    EXPECT_LE(visit.host.requests("/cobbrel/login.htm"), isFinal ? 1 : 4);
    visit.host.setTrouble({.kind = Kind::Expired});
    EXPECT_TRUE(isFinal || visit.follows("13"));
  }
}

}  // namespace
}  // namespace sarvik
