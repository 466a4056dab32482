#include "live/values/poll_scheduler.h"

#include <gtest/gtest.h>

#include "live/contracts/api.h"
#include "live/values/alarm_manager.h"
#include "platform/local_store.h"

namespace sarvik {
namespace {

class PlantConnector : public ISarvikAPI {
 public:
  PlantConnector() : ISarvikAPI("plant") { SarvikAPI::registerAPIInstance("plant", this); }
  void getNodeDocumentFromOrd(DocumentReply reply, const QString&, bool) override {
    reply({file, {}}, {}, {});
  }
  void uploadFile(TextReply, const QString&, const QByteArray& data, Done, bool, bool) override {
    file = QString::fromUtf8(data);
  }
  void pollAlarmClasses(AlarmClassReply reply) override {
    ++alarmPolls;
    answerAlarms = [reply] { reply(make<ObservableList>(std::vector<Value>{"A", "B"}), 2); };
    answerAlarms();
  }
  QString file = "250";
  int alarmPolls = 0;
  std::function<void()> answerAlarms;
};

struct SarvikPollSchedulerTest : testing::Test {
  ~SarvikPollSchedulerTest() override { store.clear(); }

  ManualClock clock;
  LocalStore& store = LocalStore::open("PollScheduler");
};

TEST_F(SarvikPollSchedulerTest, KeepsASensiblePeriod) {
  const struct {
    Value kept;
    double atStart;
  } cases[] = {{{}, 5000}, {500, 1000}, {0, 5000}, {-3, 5000}, {"x", 5000}, {3000, 3000}};
  for (const auto& c : cases) {
    store.set("interval"_n, c.kept);
    EXPECT_EQ(make<SarvikPollScheduler>()->pollInterval(), c.atStart) << c.kept.toText().toStdString();
  }
  const auto scheduler = make<SarvikPollScheduler>();
  scheduler->setDefaultInterval(10'000);  // the user's own period wins
  EXPECT_EQ(scheduler->pollInterval(), 3000);
  scheduler->setPollInterval(0);
  EXPECT_EQ(scheduler->pollInterval(), 1000);
  EXPECT_EQ(store.get("interval"_n).toNumber(), 1000);
  scheduler->setPollInterval(std::numeric_limits<double>::quiet_NaN());
  EXPECT_EQ(scheduler->pollInterval(), 5000);
  store.remove("interval"_n);
  scheduler->setDefaultInterval(10'000);
  EXPECT_EQ(scheduler->pollInterval(), 10'000);
  EXPECT_FALSE(store.has("interval"_n));
}

TEST_F(SarvikPollSchedulerTest, BeginsANewPeriodAtOnceAndFollowsAFile) {
  const auto connector = make<PlantConnector>();
  const auto scheduler = make<SarvikPollScheduler>();
  int ticks = 0;
  scheduler->addEventListener("pollTrigger"_n, Listener(nullptr, [&](Event&) { ++ticks; }));
  clock.advance(4000);
  scheduler->setPollInterval(2000);
  clock.advance(1999);
  EXPECT_EQ(ticks, 0);
  clock.advance(1);
  EXPECT_EQ(ticks, 1);

  scheduler->setIntervalPath("plant", "file:!core/interval.xml");
  EXPECT_EQ(scheduler->pollInterval(), 1000);
  scheduler->setPollInterval(7000);
  EXPECT_EQ(connector->file, "7000");
  EXPECT_FALSE(store.has("interval"_n));
  connector->file = "";
  scheduler->setIntervalPath("plant", "file:!core/interval.xml");
  EXPECT_EQ(scheduler->pollInterval(), 7000);
}

TEST_F(SarvikPollSchedulerTest, AlarmClassesAreKeptCurrent) {
  const auto connector = make<PlantConnector>();
  const auto alarms = make<SarvikAlarmManager>();
  alarms->start();
  clock.advance(20'000);
  EXPECT_EQ(connector->alarmPolls, 0);
  EXPECT_EQ(alarms->alarmClassNames()->length(), 1);
  alarms->setHost("plant");
  alarms->start();
  clock.advance(3000);
  alarms->start();
  clock.advance(19'000);
  EXPECT_EQ(connector->alarmPolls, 3);
  EXPECT_EQ(alarms->alarmClassNames()->length(), 2);
  EXPECT_EQ(alarms->unackedAlarmCount(), 2);
  alarms->stop();
  connector->answerAlarms();  // late, when somebody else may have logged in
  EXPECT_EQ(alarms->unackedAlarmCount(), 0);
}

}  // namespace
}  // namespace sarvik
