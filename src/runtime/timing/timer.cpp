/*
 * Polls callbacks at fixed periods, with one shared timer kept for each period asked for. The
 * first callback added starts the ticking, each tick schedules the next before it calls anybody,
 * and the pending call is cancelled once no callback is left. The shared timers are never
 * destroyed, so references to them stay good.
 */
#include "runtime/timing/timer.h"

#include <map>

#include "core/error.h"
#include "core/rest.h"

namespace sarvik {

SarvikTimer& SarvikTimer::getTimer(int64_t seconds) {
  static auto& timers = *new std::map<int64_t, SarvikTimer>;
  seconds = std::clamp<int64_t>(seconds, 1, 3600);
  return timers.try_emplace(seconds, double(seconds) * 1000).first->second;
}

SarvikTimer& SarvikTimer::getTimerMs(int milliseconds) {
  static auto& timers = *new std::map<int, SarvikTimer>;
  // 0 becomes 1000. This map is apart from that of getTimer(), so getTimerMs(1000) and getTimer(1)
  // are two timers.
  milliseconds = milliseconds < 1 ? 1000 : std::min(milliseconds, 3'600'000);
  return timers.try_emplace(milliseconds, milliseconds).first->second;
}

void SarvikTimer::add(std::shared_ptr<Callback> callback) {
  for (const auto& known : callbacks_)
    if (known->equals(*callback)) {
      known->addedAgain = true;
      return;
    }
  callbacks_.push_back(std::move(callback));
  if (!next_.isPending()) schedule();
}

void SarvikTimer::remove(const Callback& callback) {
  std::erase_if(callbacks_, [&callback](const auto& known) { return known->equals(callback); });
  if (callbacks_.empty()) next_.cancel();
}

void SarvikTimer::removeTheGone() {
  std::erase_if(callbacks_, [](const auto& known) { return known->isGone(); });
  if (callbacks_.empty()) next_.cancel();
}

void SarvikTimer::schedule() {
  next_ = Rest::after(period_, nullptr, [this] { tick(); });
}

void SarvikTimer::tick() {
  schedule();
  // A copy, as callbacks may add and remove others; it also keeps the running one alive.
  const auto round = callbacks_;
  for (const auto& callback : round) {
    const auto registered = [this, &callback] {
      return std::find(callbacks_.begin(), callbacks_.end(), callback);
    };
    if (registered() == callbacks_.end()) continue;  // removed in this very tick
    callback->addedAgain = false;
    bool finished = false;
    guard(nullptr, [&] { finished = callback->call(); });
    // Looked up anew, since the call may have removed itself.
    if (finished && !callback->addedAgain && registered() != callbacks_.end()) callbacks_.erase(registered());
  }
  if (callbacks_.empty()) next_.cancel();
}

}  // namespace sarvik
