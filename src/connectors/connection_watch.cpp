/*
 * Keeps one record for a host of whether it answers, and one notice that lists the hosts that are
 * lost. Questions start a timer and failures are timed against the first of them; either can turn
 * a doubt into a loss, and reset() ends both. The notice is built from the whole table, so a
 * change at one host writes it anew for the others too.
 */
#include "connectors/connection_watch.h"

#include <map>

#include "connectors/notices.h"
#include "live/values/poll_scheduler.h"
#include "platform/locale.h"

namespace sarvik {

namespace {

constexpr double onePoll = 500;  // requests that fail within this time count as one
constexpr double shortSilence = 5000;

// The pointers are weak, so the table keeps no watch alive; a watch takes its own entry out when
// it goes.
std::map<QString, std::weak_ptr<ConnectionWatch>>& watches() {
  static auto& all = *new std::map<QString, std::weak_ptr<ConnectionWatch>>;
  return all;
}

}  // namespace

std::shared_ptr<ConnectionWatch> ConnectionWatch::of(const QString& host) {
  std::shared_ptr<ConnectionWatch> watch = watches()[host].lock();
  if (!watch) watches()[host] = watch = std::make_shared<ConnectionWatch>(host);
  return watch;
}

ConnectionWatch::~ConnectionWatch() {
  // Out of the table first, so that a notice rebuilt by reset() no longer names this host.
  watches().erase(host_);
  reset();
}

void ConnectionWatch::expectAnswer() {
  // A timer that runs is not started again: the silence counts from the first question without an
  // answer.
  if (isLost_ || silence_.isPending()) return;
  beginDoubt();
  const double usualAge = ISarvikPollable::longestSilence + SarvikPollScheduler::instance().pollInterval();
  const bool isAfterRest = lastAnswerAt_ && monotonicTime() - *lastAnswerAt_ > usualAge;
  silence_ =
      after(isAfterRest ? shortSilence : ISarvikPollable::longestSilence, nullptr, [this] { setLost(true); });
}

void ConnectionWatch::noteFailure() {
  silence_.cancel();
  beginDoubt();
  const double now = monotonicTime();
  if (!firstFailureAt_) firstFailureAt_ = now;
  const bool hadNewsLately = !lastAnswerAt_ || now - *lastAnswerAt_ < ISarvikPollable::longestSilence;
  // Failures at 0 and 300 ms count as one, and another at 600 ms makes the loss. If the last
  // answer is too old, the first failure is enough.
  if (!hadNewsLately || now - *firstFailureAt_ > onePoll) setLost(true);
}

void ConnectionWatch::noteRefusal() {
  isRefused_ = true;
  if (isLost_) updateNotice();
}

void ConnectionWatch::reset() {
  isRefused_ = false;
  silence_.cancel();
  doubtSince_ = firstFailureAt_ = std::nullopt;
  lastAnswerAt_ = monotonicTime();
  setLost(false);
}

void ConnectionWatch::resetAll() {
  for (const auto& [host, weak] : watches())
    if (const auto watch = weak.lock()) watch->reset();
}

// Keeps the earliest moment, which the notice shows. Both ways to a loss come through here first,
// so updateNotice() finds a time.
void ConnectionWatch::beginDoubt() {
  if (!doubtSince_) doubtSince_ = wallTime();
}

void ConnectionWatch::setLost(bool lost) {
  if (std::exchange(isLost_, lost) != lost) updateNotice();
}

void ConnectionWatch::updateNotice() {
  QStringList lines;
  for (const auto& [host, weak] : watches())
    if (const auto watch = weak.lock(); watch && watch->isLost_)
      lines += (watch->isRefused_ ? QStringLiteral("Logged out of %1 since %2. Please log in again.")
                                  : QStringLiteral("No answer from %1 since %2."))
                   .arg(host, formatDate({*watch->doubtSince_}, DateStyle::Medium, DateStyle::Short));
  if (lines.isEmpty()) return Notices::instance().hideLasting();
  lines += QStringLiteral("The values shown are out of date.");
  Notices::instance().showLasting(lines.join(u'\n'), QStringLiteral("Connection lost"));
}

}  // namespace sarvik
