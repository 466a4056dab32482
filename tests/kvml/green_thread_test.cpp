/*
 * Checks how a green thread spreads queued work over beats of limited time. Calls queued by the
 * fixture each spend 10 ms of a hand-driven clock and write to a log that also takes the thread's
 * events, so one list shows how much fitted into a beat and in which order. Three tests run the
 * frames themselves, and one lets the clock bring the beats.
 */
#include "kvml/threads/green_thread.h"

#include <gtest/gtest.h>

#include "core/frames.h"
#include "error_log.h"
#include "kvml/threads/queue_process.h"

namespace sarvik {
namespace {

class GreenThreads : public testing::Test {
 protected:
  // A queue of so many calls that take 10 ms each.
  Ref<QueueProcess> work(const QString& name, int calls) {
    auto process = make<QueueProcess>();
    for (int i = 0; i < calls; ++i)
      process->addToQueue([this, name] {
        time_.spend(10);
        log_ += name;
      });
    return process;
  }
  // Listeners are added before the thread opens, so nothing it sends from then on is missed.
  Ref<GreenThread> thread(std::vector<Ref<AbstractProcess>> processes, const QString& trigger) {
    auto thread = make<GreenThread>(processes, 24, 0.5, true);  // 21 ms a beat
    thread->setTriggerType(trigger);
    for (Name type : {"processComplete"_n, "complete"_n, "cycle"_n})
      thread->addEventListener(type, Listener(nullptr, [this, type](Event&) { log_ += type.text(); }));
    thread->open();
    return thread;
  }
  // Emptying the log first makes the result that of this one run.
  QStringList beat() {
    log_.clear();
    Frames::instance().run();
    return log_;
  }

  ManualClock time_;
  QStringList log_;
};

TEST_F(GreenThreads, SpreadWorkOverBeatsAndPayBackOverruns) {
  const size_t living = Object::liveCount();
  {
    const WeakRef<GreenThread> running = thread({work("a", 6)}, GreenThread::FRAME_TRIGGER).get();
    ASSERT_TRUE(running) << "it lives without being held";
    EXPECT_EQ(beat(), QStringList({"a", "a", "a", "cycle"})) << "30 ms of 21";
    EXPECT_EQ(beat(), QStringList({"a", "a", "cycle"})) << "17 ms are left";
    // This is the sixth and last call, but the end of the queue is noticed only in the next beat.
    EXPECT_EQ(beat(), QStringList({"a", "cycle"}));
    EXPECT_EQ(beat(), QStringList({"processComplete", "complete", "cycle"}));
    EXPECT_FALSE(running && running->isOpen());
  }
  beat();
  EXPECT_EQ(Object::liveCount(), living);
}

// The process listed last is served first. Two calls use 20 of the 21 ms, and only one process
// retires in that beat. After yielding nothing runs until the thread is opened again, and the
// other process then retires in the second beat.
TEST_F(GreenThreads, RetireProcessesWhenAnEndIsSeenAgain) {
  const auto first = work("first", 1);
  const auto second = work("second", 1);
  const auto both = thread({first, second}, GreenThread::FRAME_TRIGGER);
  EXPECT_EQ(beat(), QStringList({"second", "first", "processComplete", "cycle"}));
  both->yield();
  EXPECT_EQ(beat(), QStringList());
  both->open();
  EXPECT_EQ(beat(), QStringList("cycle"));
  EXPECT_EQ(beat(), QStringList({"processComplete", "complete", "cycle"}));
}

// Work goes on for 100 calls of 10 ms, then one beat stays empty. Closing leaves the last 50 of
// the 250 calls undone.
TEST_F(GreenThreads, LetAFrameBeDrawnAfterAWholeSecondOfWork) {
  const auto busy = thread({work("a", 250)}, GreenThread::SKIP_FRAME_TRIGGER);
  EXPECT_EQ(beat().count("a"), 100);
  EXPECT_EQ(beat(), QStringList());
  EXPECT_EQ(beat().count("a"), 100);
  EXPECT_EQ(busy->diagnostic()->numErrors(), 1);
  EXPECT_EQ(busy->close()->peak(), 1000);
  EXPECT_EQ(beat(), QStringList());
}

// An unknown trigger falls back on time, with a beat every 42 ms, about 1000 / 24. The beat whose
// call throws sends no cycle event, yet the next call still runs.
TEST_F(GreenThreads, GoOnAfterAnErrorAndWithAnUnknownTrigger) {
  QStringList errors;
  const ErrorLog log(errors);
  auto process = make<QueueProcess>();
  process->addToQueue([] { throw Error("broken"); });
  process->addToQueue([this] { log_ += "next"; });
  const auto timed = thread({process}, "NoSuchTrigger");
  time_.advance(42);
  EXPECT_EQ(errors, QStringList("broken"));
  time_.advance(42);
  EXPECT_EQ(log_, QStringList({"next", "cycle"}));
  time_.advance(42);
  EXPECT_FALSE(timed->isOpen());
}

// 1000 / 24 * 0.5 is 20.8, so 21 ms; 1000 / 60 * 0.8 is 13.3, so 13 for three processes together.
// Twenty would get less than one each and are raised to one, beyond the share. An empty list is
// refused.
TEST(GreenThread, DividesABeatAmongItsProcesses) {
  const auto allocation = [](int processes, int hertz, double share) {
    std::vector<Ref<AbstractProcess>> all;
    for (int i = 0; i < processes; ++i) all.push_back(make<QueueProcess>());
    return make<GreenThread>(all, hertz, share)->totalAllocation();
  };
  EXPECT_EQ(allocation(1, 24, 0.5), 21);
  EXPECT_EQ(allocation(1, 24, 0.8), 33);
  EXPECT_EQ(allocation(3, 60, 0.8), 13);
  EXPECT_EQ(allocation(20, 60, 0.8), 20) << "a millisecond each";
  EXPECT_THROW(allocation(0, 24, 0.5), Error);
}

}  // namespace
}  // namespace sarvik
