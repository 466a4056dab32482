#pragma once

#include "core/clock.h"
#include "live/contracts/while_alive.h"

namespace sarvik {

// The one request of a query that may be under way. An answer for settings that have changed since is
// dropped, and one new request follows it. A request without an answer in time counts as lost; its answer is
// still taken until another one has begun.
class SingleFetch {
 public:
  SingleFetch(Object& owner, std::function<void()> pollAgain,
              std::function<void(bool isBusy)> busyChanged = {})
      : owner_(owner), pollAgain_(std::move(pollAgain)), busyChanged_(std::move(busyChanged)) {}
  SingleFetch(const SingleFetch&) = delete;

  // Does nothing while it is busy. `send` runs on the next frame; when it returns false, nothing was sent.
  void begin(double timeLimit, std::function<bool()> send);
  void outdate() { isOutdated_ = true; }
  void drop();  // as if it had never begun
  bool isBusy() const { return isBusy_; }

  // Callbacks for the connector. They call `take` while the request is wanted; an answer ends it, a step
  // gives it its time anew.
  template <class Take>
  auto answer(Take take) {
    return step([this, take, number = number_](const auto&... reply) {
      take(reply...);
      if (number == number_) end();
    });
  }
  template <class Take>
  auto step(Take take) {
    return whileAlive(&owner_, [this, take, number = number_](const auto&... reply) {
      if (number != number_) return;
      if (isOutdated_) return end();
      limitTime();
      take(reply...);
    });
  }

 private:
  void limitTime();
  void end();
  void setBusy(bool busy);

  Object& owner_;
  const std::function<void()> pollAgain_;
  const std::function<void(bool)> busyChanged_;
  PendingCall loss_;
  double timeLimit_ = 0;
  uint32_t number_ = 0;
  bool isBusy_ = false;
  bool isOutdated_ = false;
};

}  // namespace sarvik
