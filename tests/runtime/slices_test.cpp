/*
 * Checks work that is cut into slices: timers shared by period, threads that run in steps within a
 * frame, and a pool of reusable instances. Time is moved by a ManualClock, from outside with
 * advance() or within a step with spend(), so the number of calls and steps is exact. Several
 * cases change the set of callbacks or threads from inside one that is running.
 */
#include <gtest/gtest.h>

#include "core/frames.h"
#include "error_log.h"
#include "runtime/objects/instance_pool.h"
#include "runtime/timing/orvalt_thread.h"
#include "runtime/timing/timer.h"

namespace sarvik {
namespace {

struct Poller : Object {
  explicit Poller(QStringList& log) : log(log) {}
  void poll() { log += "poll"; }
  // Returning true ends the registration, whereas poll returns nothing and stays.
  bool once() {
    log += "once";
    return true;
  }
  bool removesPoll() {
    log += "removes";
    SarvikTimer::getTimer(5).removeCallback(this, &Poller::poll);
    return true;
  }
  bool again() {
    log += "again";
    // Added while it runs, and the true returned below does not undo that; after the third call it
    // is not added again.
    if (log.count("again") < 3) SarvikTimer::getTimer(5).addCallback(this, &Poller::again);
    return true;
  }
  QStringList& log;
};

TEST(SarvikTimer, SharesOneTimerAPeriod) {
  // Periods are held between 1 and 3600 seconds, and 0 ms counts as 1000.
  EXPECT_EQ(&SarvikTimer::getTimer(-3), &SarvikTimer::getTimer(1));
  EXPECT_EQ(&SarvikTimer::getTimer(5000), &SarvikTimer::getTimer(3600));
  EXPECT_EQ(&SarvikTimer::getTimerMs(0), &SarvikTimer::getTimerMs(1000));

  ManualClock clock;
  QStringList log;
  auto poller = make<Poller>(log);
  SarvikTimer& timer = SarvikTimer::getTimer(5);
  timer.addCallback(poller.get(), &Poller::poll);
  // A second registration of the same pair changes nothing: two rounds of 5 seconds give two
  // polls.
  timer.addCallback(poller.get(), &Poller::poll);
  timer.addCallback(poller.get(), &Poller::once);
  clock.advance(10'000);
  EXPECT_EQ(log, QStringList({"poll", "once", "poll"}));

  log.clear();
  timer.removeCallback(poller.get(), &Poller::poll);
  timer.addCallback(poller.get(), &Poller::removesPoll);
  // Registered behind removesPoll, so it is gone before its turn comes in the first round.
  timer.addCallback(poller.get(), &Poller::poll);
  timer.addCallback(poller.get(), &Poller::again);
  clock.advance(20'000);
  EXPECT_EQ(log, QStringList({"removes", "again", "again", "again"}));

  log.clear();
  timer.addCallback(poller.get(), &Poller::poll);
  // The timer does not keep its target alive, and drops it silently.
  poller = nullptr;
  clock.advance(10'000);
  EXPECT_TRUE(log.isEmpty());
}

class Threads : public testing::Test {
 protected:
  // Works for so many steps of 100 ms and returns their number.
  OrvaltThread::Iteration steps(int count) {
    // An undefined value means not done yet. The count done lives in the function, so runs are
    // separate, while steps_ adds up over the threads.
    return [this, count, done = 0]() mutable {
      clock_.spend(100);
      ++steps_;
      return ++done == count ? Value(done) : Value();
    };
  }
  OrvaltThread::Completion logged() {
    return [this](const Value& result) { results_ += result.toText(); };
  }
  static void frame() { Frames::instance().run(); }

  ManualClock clock_;
  int steps_ = 0;
  QStringList results_;
  Ref<OrvaltThread> first_ = make<OrvaltThread>();
  Ref<OrvaltThread> second_ = make<OrvaltThread>();
};

TEST_F(Threads, ShareTheTimeOfAFrame) {
  first_->start(nullptr, logged(), steps(5));
  // A step starts while time is left: after 300 of 301 ms a fourth still runs. With two threads,
  // 100 of 151 ms leave room for a second step, and the first thread needs only one to finish.
  frame();
  EXPECT_EQ(steps_, 4) << "301 ms for one thread";
  second_->start(nullptr, logged(), steps(9));
  frame();
  EXPECT_EQ(steps_, 4 + 1 + 2) << "151 ms each for two";
  EXPECT_EQ(results_, QStringList("5"));
  frame();
  frame();
  EXPECT_EQ(results_, QStringList({"5", "9"}));
  const auto frames = Frames::instance().count();
  clock_.advance(1000);
  EXPECT_LE(Frames::instance().count(), frames + 1) << "without threads no frame is asked for";
}

TEST_F(Threads, AnswerOnceHoweverTheyEnd) {
  const ErrorLog log(results_);
  auto owner = make<Object>();
  first_->start(nullptr, logged());
  second_->start(nullptr, logged(), []() -> Value { throw Error("broken"); });
  auto third = make<OrvaltThread>();
  third->start(owner, logged(), steps(100));
  frame();
  EXPECT_EQ(results_, QStringList({"undefined", "broken"}));
  owner = nullptr;
  frame();
  EXPECT_EQ(results_, QStringList({"undefined", "broken", "undefined"}))
      << "nobody is left to hear the third";

  results_.clear();
  first_->start(
      nullptr, [this](const Value&) { first_->start(nullptr, logged(), steps(1)); }, steps(1));
  frame();
  EXPECT_TRUE(first_->isRunning()) << "its completion started it again";
  first_->stop();
  frame();
  EXPECT_EQ(results_, QStringList("undefined")) << "without the result of the earlier run";
}

TEST(SarvikInstancePool, HandsOutTheLatestReleasedOne) {
  SarvikInstancePool pool(Object::staticClass());
  const auto a = pool.getInstance(), b = pool.getInstance();
  pool.releaseInstance(a);
  pool.releaseInstance(b);
  EXPECT_EQ(pool.getInstance(), b);
  EXPECT_EQ(pool.getInstance(), a);
  EXPECT_NE(pool.getInstance(), a);
}

TEST_F(Threads, MayBeStartedAnewByTheirOwnIteration) {
  const auto state = std::make_shared<int>();
  first_->start(nullptr, logged(), [this, state, &outside = state]() -> Value {
    // Taken before start(), which might destroy this function and its captures; the reference then
    // leads to the test's own variable. A destroyed function would bring the count down to 1.
    const auto& watched = outside;
    first_->start(nullptr, logged(), [] { return Value("second"); });
    EXPECT_EQ(watched.use_count(), 2) << "the running function lives on";
    return "first";
  });
  frame();
  frame();
  EXPECT_EQ(results_, QStringList("second"));
}

}  // namespace
}  // namespace sarvik
