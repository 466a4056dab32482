/*
 * Tests how calls to a station are gathered into requests and how their callers get an answer or a
 * failure. A test asks through the helpers of the fixture, moves the manual clock and answers the
 * fake HTTP calls itself, then compares what the callers heard with what was sent. The sums of the
 * clock steps matter: a request leaves 100 milliseconds after its first call, and empty polls
 * follow a second after a reply. The last test looks at the envelope around the calls instead.
 */
#include "connectors/station/station_calls.h"

#include <gtest/gtest.h>

#include "connectors/station/fixture.h"
#include "time_zone.h"

namespace sarvik {
namespace {

struct StationCallsTest : testing::Test {
  StationCalls::Reply hear(const QString& name) {
    // An answer that converts to false stands for a failure, so each callback leaves one entry,
    // and the list keeps the order in which they ran.
    return [this, name](const XmlView& answer) { heard += name + '=' + (answer ? answer.text() : "failed"); };
  }
  // The name serves as both uid and element name, so the body of a request shows which calls
  // travelled in it. A change that is not empty marks a call that alters something, and its text
  // appears in the message to people.
  void ask(const QString& name, const QString& change = {}) {
    calls.add(name, '<' + name.toUtf8() + "/>", hear(name), change);
  }
  void askValue(const QString& name) {
    calls.add(name,
              QString("<Method name=\"getValue\" uid=\"%1\">%2</Method>").arg(name, name.toUpper()).toUtf8(),
              hear(name));
  }
  QStringList bodies() const {
    QStringList bodies;
    for (const auto& call : http.calls()) bodies += call->request.body;
    return bodies;
  }

  ManualClock clock;
  FakeHttp http;
  Messages messages;
  Ref<Object> owner = make<Object>();
  // Built from the owner, so it has to be declared after it. The envelope here is left out: the
  // body of a request is just the calls joined together.
  StationCalls calls{*owner, [](const QByteArray& calls) { return HttpRequest{.body = calls}; }};
  QStringList heard;
};

TEST_F(StationCallsTest, TravelTogetherOneRequestAtATime) {
  ask("a");
  clock.advance(60);
  ask("b");
  clock.advance(40);
  ask("c");
  // The first request left at 100 with a and b, as b at 60 did not prolong the wait. However long
  // its reply takes, c stays behind.
  clock.advance(5000);
  EXPECT_EQ(bodies(), QStringList("<a/><b/>"));
  // Answers are matched by uid and heard in the order of the reply. Elements without a uid, the
  // one for c, which was not part of this request, and the second one for a are passed over.
  http.last().answer(
      "<r><x uid='b'>2</x><x/><x uid=''/><x uid='c'>early</x><x uid='a'>1</x><x uid='a'>twice</x></r>");
  EXPECT_EQ(heard, QStringList({"b=2", "a=1"}));
  clock.advance(100);
  EXPECT_EQ(bodies(), QStringList({"<a/><b/>", "<c/>"}));
  HttpResponse packed = FakeHttp::text("");
  packed.body = compress("<r><x uid='c'>&lt;3</x></r>");
  http.last().answer(packed);
  EXPECT_EQ(heard.last(), "c=<3");
  clock.advance(60'000);
  EXPECT_EQ(http.calls().size(), 2u);
}

TEST_F(StationCallsTest, LongWorkIsAskedForOnceASecond) {
  calls.answersLater = true;
  ask("a");
  clock.advance(100);
  // The first reply answers the request with the call, the second the poll that followed it. An
  // empty body counts as "nothing yet" just as an empty root element does.
  for (const char* nothingYet : {"<r/>", ""}) {
    http.last().answer(nothingYet);
    clock.advance(999);
    EXPECT_EQ(http.last().isRunning(), false);
    clock.advance(1);
    EXPECT_EQ(http.last().request.body, "");
  }
  clock.advance(5000);
  EXPECT_EQ(http.calls().size(), 3u);
  http.last().answer("<r><x uid='a'>1</x></r>");
  clock.advance(5000);
  EXPECT_EQ(heard, QStringList("a=1"));
  EXPECT_EQ(http.calls().size(), 3u);
}

TEST_F(StationCallsTest, AfterALostRequestOnlyChangesMayStillBeAnswered) {
  // Each of these loses the whole request: a failing status, even with a readable answer in the
  // body, a page that is no reply, and a reply that is cut off.
  const std::pair<const char*, int> losses[] = {{"", 500},
                                                {"<r><x uid='a'>1</x></r>", 403},
                                                {"<html><x uid='a'/></html>", 200},
                                                {"<r><x uid='a'>1", 200}};
  for (const bool answersLater : {true, false}) {
    for (const auto& [body, status] : losses) {
      heard.clear();
      messages.toasts.clear();
      calls.answersLater = answersLater;
      ask("a");
      ask("b", "fan on");
      clock.advance(100);
      // The list is copied because answering may start further calls while it is walked. It still
      // holds the calls of earlier rounds, which are answered once more without effect.
      for (const auto& call : std::vector(http.calls())) call->answer(body, status);
      heard.sort();
      EXPECT_EQ(heard, answersLater ? QStringList("a=failed") : QStringList({"a=failed", "b=failed"}))
          << body;
      EXPECT_EQ(messages.toasts, QStringList("Error: The host has not confirmed the change: fan on"));
      if (!answersLater) continue;
      clock.advance(1000);
      EXPECT_EQ(http.last().request.body, "") << "nothing is sent twice";
      // The question was given up when the request was lost, so its answer is ignored now. The
      // change may have reached the station, so its caller was kept waiting and hears the outcome.
      http.last().answer("<r><x uid='a'>old</x><x uid='b'>done</x></r>");
      EXPECT_EQ(heard, QStringList({"a=failed", "b=done"}));
    }
  }
}

TEST_F(StationCallsTest, AQuestionThatTheStationFailsOnLeavesWhatIsOwedAlone) {
  calls.answersLater = true;
  for (const QString tick : {"1", "2"}) {
    heard.clear();
    for (const QString point : {"slow", "bad"})
      calls.add(
          point + tick, QString("<%1 uid='%1%2'/>").arg(point, tick).toUtf8(),
          [=, this](const XmlView& answer) { heard += point + '=' + (answer ? answer.text() : "failed"); });
    clock.advance(100);
    // In the first round both questions share a request, and its failure makes them go out again
    // one by one. In the second round they are sent apart from the start, without a shared
    // attempt.
    if (tick == "1") http.last().answer("", 500);
    ASSERT_GE(bodies().size(), 2);
    EXPECT_EQ(bodies().mid(bodies().size() - 2),
              QStringList({"<slow uid='slow" + tick + "'/>", "<bad uid='bad" + tick + "'/>"}));
    // Now the two fare differently: an empty reply leaves "slow" owed and polled for, while the
    // failure ends "bad" alone.
    http.calls()[http.calls().size() - 2]->answer("");
    http.last().answer("", 500);
    clock.advance(1000);
    EXPECT_EQ(http.last().request.body, "");
    http.last().answer("<r><x uid='slow" + tick.toUtf8() + "'>5</x></r>");
    EXPECT_EQ(heard, QStringList({"bad=failed", "slow=5"}));
  }
}

TEST_F(StationCallsTest, WhatTravelsAloneDoesSoOnceForAllWhoAsk) {
  // The two fans differ only in their uid and so share a request. The pump has to wait for the
  // next one, though it was asked for before the second fan.
  for (const auto& [uid, point] : {std::pair("1", "fan"), {"2", "pump"}, {"3", "fan"}})
    calls.addAlone(uid, QString("<%1 uid='%2'/>").arg(point, uid).toUtf8(), hear(uid));
  clock.advance(5000);
  EXPECT_EQ(bodies(), QStringList("<fan uid='1'/><fan uid='3'/>"));
  http.last().answer("<r><x uid='3'>on</x><x uid='1'>on</x></r>");
  clock.advance(100);
  EXPECT_EQ(bodies().last(), "<pump uid='2'/>");
  EXPECT_EQ(heard, QStringList({"3=on", "1=on"}));
}

TEST_F(StationCallsTest, ASlowReplyCountsBesideThoseToItsParts) {
  askValue("a");
  askValue("b");
  // The shared request leaves at 100, and 10 seconds later, still without a reply, its two calls
  // are also sent singly: 1 + 2 = 3 requests.
  clock.advance(10'100);
  ASSERT_EQ(http.calls().size(), 3u) << "each is asked apart, too";
  askValue("c");
  askValue("d");
  clock.advance(100);
  // The late reply to the shared request still serves both callers. The single replies after it
  // must not call them a second time.
  http.calls()[0]->answer("<r><x uid='a'>1</x><x uid='b'>2</x></r>");
  http.calls()[1]->answer("<r><x uid='a'>1</x></r>");
  http.calls()[2]->answer("<r><x uid='b'>2</x></r>");
  ask("long");
  clock.advance(5000);
  EXPECT_EQ(http.calls().size(), 4u) << "the second request is still under way";
  // With c and d now asked singly as well, the fourth request no longer holds up the others, and
  // "long" leaves too: 4 + 3 = 7.
  clock.advance(5100);
  ASSERT_EQ(http.calls().size(), 7u);
  http.calls()[4]->answer("<r><x uid='c'>3</x></r>");
  EXPECT_FALSE(http.calls()[3]->isRunning()) << "of no more use";
  http.calls()[5]->answer("<r><x uid='d'>4</x></r>");
  http.calls()[6]->answer("<r><x uid='long'>5</x></r>");
  EXPECT_EQ(heard, QStringList({"a=1", "b=2", "c=3", "d=4", "long=5"}));
  EXPECT_EQ(Messages::log, QStringList());
}

TEST_F(StationCallsTest, WhatIsNeverAnsweredFailsAfterTenMinutes) {
  calls.answersLater = true;
  ask("a");
  ask("b", "fan on");
  clock.advance(100);
  http.calls()[0]->answer("<r/>");
  // Keeps the polls answered for 599 seconds, just short of the ten minutes, so that no silence of
  // the station ends the calls early.
  for (int second = 0; second < 599; ++second) {
    http.last().answer("<r/>");
    clock.advance(1000);
  }
  EXPECT_TRUE(heard.isEmpty());
  clock.advance(17'000);
  heard.sort();
  EXPECT_EQ(heard, QStringList({"a=failed", "b=failed"}));
  EXPECT_EQ(messages.toasts.size(), 1);
  http.last().answer("<r><x uid='a'>late</x></r>");
  clock.advance(60'000);
  EXPECT_EQ(heard.size(), 2);
  EXPECT_FALSE(http.last().isRunning());
}

TEST_F(StationTest, RequestsSayWhetherTheStationMayTakeItsTime) {
  const TimeZone utc("UTC");
  api->getTags({});
  clock.advance(100);
  EXPECT_TRUE(
      envelope().startsWith("<SarvikRequest version=\"1\" compress=\"true\" async=\"true\" "
                            "time=\"2023-11-14T22:13:20+00:00\"><Method "
                            "name=\"getTags\" uid=\""))
      << qPrintable(envelope());
  EXPECT_EQ(http.last().request.address, "http://h:81/sarvik");
  http.last().answer("<r/>");
  clock.advance(1000);
  // A poll carries neither methods nor a time; it only collects what is still owed.
  EXPECT_EQ(envelope(), "<SarvikRequest version=\"1\" compress=\"true\" async=\"true\"></SarvikRequest>");

  const TimeZone west("America/St_Johns");
  api->setHttps(true);
  api->setSecondaryApi(make<RazorudSarvikAPI>("h:81"));
  api->secondaryApi()->setSynchronous(true);
  api->secondaryApi()->getTags({});
  clock.advance(100);
  // Only the first connector was told to use HTTPS, yet its secondary one follows.
  EXPECT_EQ(http.last().request.address, "https://h:81/sarvik");
  // The clock has moved by 100 + 1000 + 100 milliseconds, which turns 22:13:20 into 22:13:21, and
  // the zone is three and a half hours behind UTC.
  EXPECT_TRUE(envelope().contains(" async=\"false\" time=\"2023-11-14T18:43:21-03:30\""))
      << qPrintable(envelope());
}

}  // namespace
}  // namespace sarvik
