#include "connectors/script/data_requests.h"

#include <gtest/gtest.h>

#include "core/clock.h"
#include "platform/fake_http.h"

namespace sarvik {
namespace {

struct DataRequestsTest : testing::Test {
  DataRequestsTest() {
    requests.renewSession = [this](const auto& then) {
      ++expiries;
      then(false);
    };
  }

  void ask(const char* method, const QString& path, const Object* asker = nullptr) {
    requests.ask(
        DataMethod(method).add("path", path),
        [this, path](const XmlView& answer) { heard += path + '=' + (answer ? answer.text() : "failed"); },
        asker);
  }
  static QString body(const FakeHttp::Call& call) { return call.request.body; }

  ManualClock clock;
  FakeHttp http;
  Ref<Object> owner = make<Object>();
  DataRequests requests{*owner};
  QStringList heard;
  int expiries = 0;
};

TEST_F(DataRequestsTest, QuestionsOfAFrameTravelTogetherAndShareAnswers) {
  requests.session = "7&8";
  ask("GetValue", "/a");
  ask("GetNode", "/b <1>");
  ask("GetValue", "/a");
  clock.advance(20);
  ask("GetValue", "/a");  // while the answer is on its way
  ask("GetValue", "/c");
  clock.advance(20);
  ASSERT_EQ(http.calls().size(), 2u);
  EXPECT_EQ(body(*http.calls()[0]),
            "<OrvaltRequest session=\"7&amp;8\"><Method name=\"GetValue\"><path>/a</path></Method>"
            "<Method name=\"GetNode\"><path>/b &lt;1&gt;</path></Method></OrvaltRequest>");
  http.last().answer("<r><x>3</x></r>");
  http.calls()[0]->answer("<r><x>1</x><y>2</y></r>");
  EXPECT_EQ(heard, QStringList({"/c=3", "/a=1", "/a=1", "/a=1", "/b <1>=2"}));

  ask("GetValue", "/a");  // an answered question is a new one
  clock.advance(20);
  EXPECT_EQ(http.calls().size(), 3u);
}

TEST_F(DataRequestsTest, WhatIsNoAnswerFailsAllOfItsQuestions) {
  const struct {
    QString body;
    int status;
  } replies[] = {{"<r/>", 200},
                 {"<r><x/><x/><x/></r>", 200},
                 {"<r><x/>", 200},
                 {"<html><head/><body/></html>", 200},
                 {"<r><x/><x/></r>", 500},
                 {"<r><x/><x/></r>", 403}};
  for (const auto& [reply, status] : replies) {
    heard.clear();
    ask("GetValue", "/a");
    ask("GetValue", "/b");
    clock.advance(20);
    for (size_t i = http.calls().size() - 1; i < http.calls().size(); ++i)  // each is asked alone, too
      Ref(http.calls()[i])->answer(reply, status);
    EXPECT_EQ(heard, QStringList({"/a=failed", "/b=failed"})) << qPrintable(reply) << status;
  }
  EXPECT_EQ(expiries, 5) << "all but a fault of the server";
}

TEST_F(DataRequestsTest, CommandsGoOutAsOftenAsTheyAreGivenAndNeverAgain) {
  for (int i = 0; i < 2; ++i) ask("Invoke", "/fan");
  ask("GetValue", "/fan");
  clock.advance(61'000);
  for (int i = 0; i < 2; ++i) ask("GetValue", "/fan");  // an answer that takes a minute is asked for again
  clock.advance(20);
  ASSERT_EQ(http.calls().size(), 3u);
  EXPECT_EQ(body(*http.calls()[0]).count("Invoke"), 2);
  EXPECT_EQ(body(*http.calls()[2]).count("Method name"), 1);
  http.last().answer("<r><x>on</x></r>");
  EXPECT_EQ(heard, QStringList({"/fan=on", "/fan=on", "/fan=on"}));
  ask("GetValue", "/fan");
  http.calls()[0]->answer("<r><x>1</x><x>2</x></r>");
  http.calls()[1]->answer("<r><x>old</x></r>");
  EXPECT_EQ(heard.mid(3), QStringList({"/fan=1", "/fan=2"})) << "late, it answers no later question";
  clock.advance(20);
  http.last().answer("<r><x>off</x></r>");
  EXPECT_EQ(heard.last(), "/fan=off");
}

TEST_F(DataRequestsTest, WhatWasAskedBeforeACommandIsAskedAnew) {
  ask("GetValue", "/fan");
  clock.advance(20);
  ask("Invoke", "/fan");
  clock.advance(20);
  http.last().answer("<r><x><result>ok</result></x></r>");
  ask("GetValue", "/fan");
  clock.advance(20);
  EXPECT_EQ(http.calls().size(), 3u);
}

TEST_F(DataRequestsTest, WhatTheHostFailedOnTravelsAloneOnceForAllWhoAsk) {
  const auto label = make<Object>(), gauge = make<Object>();
  ask("GetValue", "/good");
  ask("GetValue", "/bad", label);
  clock.advance(20);
  http.last().answer("", 500);
  ASSERT_EQ(http.calls().size(), 3u);
  http.calls()[1]->answer("<r><x>1</x></r>");
  http.calls()[2]->answer("", 500);
  heard.clear();
  ask("GetValue", "/bad", label);
  ask("GetValue", "/good");
  ask("GetValue", "/bad", gauge);
  clock.advance(20);
  ASSERT_EQ(http.calls().size(), 5u);
  EXPECT_LE(http.last().request.timeLimit, 20'000) << "others may wait behind it";
  http.last().answer("<r><x>2</x></r>");
  EXPECT_EQ(heard, QStringList({"/bad=2", "/bad=2"}));
}

TEST_F(DataRequestsTest, WhoAsksAgainMeanwhileHearsOnce) {
  const auto value = make<Object>();
  for (int tick = 0; tick < 3; ++tick) {
    ask("GetValue", "/a", value);
    clock.advance(5000);
  }
  ASSERT_EQ(http.calls().size(), 1u);
  http.last().answer("<r><x>1</x></r>");
  EXPECT_EQ(heard, QStringList("/a=1"));
}

}  // namespace
}  // namespace sarvik
