/*
 * Keeps the query on the shared timer of its period while it has a taker and the period is above
 * 0. The period is also what finds the timer, so a change leaves the old one before the new value
 * is set.
 */
#include "sheets/queries/polled_query.h"

#include "core/frames.h"
#include "runtime/timing/timer.h"

namespace sarvik {

PolledQuery::~PolledQuery() {
  if (hasTaker_ && period_ > 0) SarvikTimer::getTimer(period_).removeTheGone();
}

void PolledQuery::setPeriod(uint32_t seconds, Name property) {
  if (seconds == period_) return;
  leaveTimer();
  assign(period_, seconds, property, [this] { joinTimer(); });
}

void PolledQuery::setHasTaker(bool hasTaker) {
  leaveTimer();
  hasTaker_ = hasTaker;
  joinTimer();
}

void PolledQuery::setUpdating(bool now) {
  assign(isUpdating_, now, "update"_n, [this] {
    // The reset to false comes through here as well and must not poll again.
    if (!isUpdating_) return;
    callLater(this, [this] { setUpdating(false); });
    pollAgain();
    dispatch("update"_n);
  });
}

void PolledQuery::joinTimer() {
  if (hasTaker_ && period_ > 0) SarvikTimer::getTimer(period_).addCallback(this, &PolledQuery::pollAgain);
}

void PolledQuery::leaveTimer() {
  if (period_ > 0) SarvikTimer::getTimer(period_).removeCallback(this, &PolledQuery::pollAgain);
}

}  // namespace sarvik
