/*
 * Tests delayed calls, the frame queue and timers on a clock that moves only when told to.
 * Whatever falls due within a step runs during advance(), in order of its time, so the results can
 * be compared right after it.
 */
#include <gtest/gtest.h>

#include "core/frames.h"
#include "core/timer.h"

namespace sarvik {
namespace {

TEST(Clock, CallsRunInOrderOfTimeUnlessTheirReceiverIsGone) {
  ManualClock clock;
  QStringList ran;
  auto receiver = make<Object>();
  after(20, nullptr, [&] { ran += "20"; });
  after(10, nullptr, [&] {
    ran += "10";
    // Due at 10 + 5 = 15, counted from the time of the call that runs, although the clock is
    // advanced to 20 in one go.
    after(5, nullptr, [&] { ran += "15"; });
  });
  // Still pending when its receiver is released below, and therefore dropped without running.
  after(12, receiver, [&] { ran += "gone"; });
  PendingCall cancelled = after(13, nullptr, [&] { ran += "cancelled"; });
  cancelled.cancel();
  receiver = nullptr;
  clock.advance(20);
  EXPECT_EQ(ran, QStringList({"10", "15", "20"}));
}

TEST(Frames, ACallQueuedWhileTheQueueRunsWaitsForTheNextFrame) {
  ManualClock clock;
  QStringList ran;
  callLater(nullptr, [&] {
    ran += "first";
    callLater(nullptr, [&] { ran += "third"; });
  });
  callLater(nullptr, [&] { ran += "second"; });
  const auto frames = Frames::instance().count();
  Frames::instance().run();
  EXPECT_EQ(ran, QStringList({"first", "second"}));
  // One frame takes the call left over and the rest of the second brings none, so the count rises
  // by two in all: this frame and the one run by hand.
  clock.advance(1000);
  EXPECT_EQ(ran.size(), 3);
  EXPECT_EQ(Frames::instance().count(), frames + 2) << "with nothing to do no frame comes";
}

TEST(Timer, CountsItsTicksAndEndsWithItsHolder) {
  ManualClock clock;
  auto timer = make<Timer>(10, 3);
  int ticks = 0;
  bool complete = false;
  timer->addEventListener("timer"_n, Listener(nullptr, [&](Event&) { ++ticks; }));
  timer->addEventListener("timerComplete"_n, Listener(nullptr, [&](Event&) { complete = true; }));
  timer->start();
  clock.advance(25);
  // Two ticks have come, at 10 and 20. The new delay counts from now, at 25, and not from the last
  // tick, so the third is due at 125.
  timer->setDelay(100);
  clock.advance(99);
  EXPECT_EQ(ticks, 2);
  clock.advance(1);
  EXPECT_TRUE(complete);
  EXPECT_FALSE(timer->running());
  timer->reset();
  timer->start();
  // The timer is running again here. Nothing else keeps it alive, so releasing it ends the ticks.
  timer = nullptr;
  clock.advance(1000);
  EXPECT_EQ(ticks, 3);
  EXPECT_THROW(make<Timer>(-1), std::exception);
}

}  // namespace
}  // namespace sarvik
