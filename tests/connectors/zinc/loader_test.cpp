/*
 * Tests the loader that sends expressions to an analytics server and hands the resulting grids
 * back to their callers. The first test uses a fake HTTP layer to look at the exact requests; the
 * others log in to the test host and evaluate there. Login and loader are tied together only by
 * the project address, so logIn() has to come before evaluate() for an answer without an error.
 */
#include <gtest/gtest.h>

#include "connectors/skyspark/skyspark_authenticator.h"
#include "connectors/skyspark/zinc_loader.h"
#include "connectors/visit.h"
#include "platform/fake_http.h"

namespace sarvik {
namespace {

TEST(ZincLoader, GathersExpressionsAndGivesEachCallerItsGrid) {
  ManualClock clock;
  FakeHttp http;
  QStringList heard;
  auto ask = [&](const QString& expression, const QString& host = "h/api/p") {
    ZincLoader::getInstance(host).loadGrid(expression, [&heard](const SGrid& grid) {
      heard += !grid.error.isNull() ? "failed"
               : grid.rows.empty()  ? "empty"
                                    : grid.rows[0]->getPropString("v");
    });
  };
  // Five questions, but three lines in the request: the repeated expression is sent once and the
  // empty one not at all. Dates are rewritten on the way, from 2012/1/5-2012/2/3 to
  // 2012-01-05..2012-02-03.
  for (const char* expression :
       {"a(\"x\")", "p.hisRead(2012/1/5-2012/2/3)", "", "a(\"x\")", "hisRead(2012-1-5)"})
    ask(expression);
  clock.advance(100);
  EXPECT_EQ(http.last().request.address, "http://h/api/p/evalAll");
  EXPECT_EQ(http.last().request.body,
            "ver:\"1.0\"\nexpr\n\"a(\\\"x\\\")\"\n\"p.hisRead(2012-01-05..2012-02-03)\"\n\"hisRead(2012-01-"
            "05)\"\n");
  // The same expression is already under way, so this caller joins it and no new line is sent.
  // That makes three callers for the first grid, hence "1 1 1".
  ask("a(\"x\")");
  ask("later");
  // Two grids, separated by an empty line, answer the expressions in the order they were sent. The
  // reply also releases the next request at once, without a step of the clock.
  http.last().answer("ver:\"2.0\"\nid,v\n@r,1\n\nver:\"2.0\"\nid,v\n@r,2\n");
  EXPECT_EQ(heard.join(' '), "1 1 1 2 empty");
  EXPECT_EQ(http.last().request.body, "ver:\"1.0\"\nexpr\n\"later\"\n");
  http.last().answer("no grid");
  ask("nowhere", "");
  clock.advance(20);
  EXPECT_EQ(heard.mid(5).join(' '), "failed failed");
}

struct AnalyticsServer : testing::Test, Visit {
  void logIn(const QString& user, const QString& password) {
    bool isOver = false;
    const auto authenticator = make<SkysparkAuthenticator>();
    // The event comes after a refused login too, so it tells that the attempt is over and not that
    // it succeeded.
    authenticator->addEventListener("login", {nullptr, [&](Event&) { isOver = true; }});
    authenticator->login("http://" + project, user, password);
    EXPECT_TRUE(waitUntil([&] { return isOver; }));
  }
  SGrid evaluate(const QString& expression) {
    std::optional<SGrid> answer;
    ZincLoader::getInstance(project).loadGrid(expression, [&](const SGrid& grid) { answer = grid; });
    waitUntil([&] { return answer.has_value(); });
    // Throws if no answer came in time, which fails the test instead of passing an empty grid on.
    return answer.value();
  }

  // Needs the address of the host, which is there already because base classes are built before
  // members.
  const QString project = host.address() + "/api/harbour";
};

TEST_F(AnalyticsServer, EvaluatesAfterTheDigestLoginAndGoesOnAfterSilence) {
  pace = 20;
  for (const char* user : {"operator", "nobody"}) {
    logIn(user, "wrong");
    EXPECT_FALSE(evaluate("readAll(chiller)").error.isNull()) << user;
  }
  logIn("front desk", "harbour");
  // The log covers the refused logins and the successful one. The password may not appear in a
  // query or a body.
  for (const host::Request& request : host.log())
    EXPECT_FALSE((request.query + request.body).contains("harbour"));
  EXPECT_EQ(evaluate("readAll(chiller)").rows.at(2)->getDisp(), "Chiller 3");

  // The silent request only ends by its timeout, which larger steps reach sooner. The trouble
  // applies once, so the evaluation after it gets through.
  pace = 200;
  host.setTrouble({.kind = host::Trouble::Kind::Silent, .times = 1});
  EXPECT_FALSE(evaluate("readAll(chiller)").error.isNull());
  pace = 20;
  EXPECT_EQ(evaluate("nonsense").error, "Cannot evaluate nonsense");
}

TEST_F(AnalyticsServer, ARecordLoadsItselfAndItsLastValue) {
  pace = 20;
  host.setTime(1'767'000'000'000);  // when a sample is taken
  logIn("operator", "harbour");
  const Ref<SRecord> record = RecordMananger::getInstance(project).getOrCreateRecord("AHU1.FanSpeed");
  int events = 0;
  for (const char* type : {"valueUpdated", "lastHisUpdated"})
    record->addEventListener(type, {nullptr, [&](Event&) { ++events; }});
  record->loadSelf();
  record->loadLastValue();
  ASSERT_TRUE(waitUntil([&] { return events == 2; }));
  EXPECT_TRUE(record->isPoint());
  EXPECT_EQ(record->getProp("curVal")->disp(), host.value("/AHU1/FanSpeed") + " %");
  EXPECT_EQ(record->getLastValue(), host.value("/AHU1/FanSpeed"));
  record->loadSelf();
  // There is no wait before this check: a record that is already loaded raises its event within
  // the call.
  EXPECT_EQ(events, 3) << "it is known by now";
}

}  // namespace
}  // namespace sarvik
