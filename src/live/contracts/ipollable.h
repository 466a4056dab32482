#pragma once

namespace sarvik {

// Something that asks its server for news on every tick, once it has joined SarvikPollScheduler. It leaves by
// itself when it goes.
class ISarvikPollable {
 public:
  ISarvikPollable() = default;
  ISarvikPollable(const ISarvikPollable&) = delete;
  virtual ~ISarvikPollable();

  virtual bool pollInProgress() const = 0;  // a request of this object is under way
  virtual void poll() = 0;                  // ask now
  virtual void checkSilence() {}            // between ticks that lie far apart

  static constexpr double longestSilence = 30'000;  // after which what a host has said is out of date

 private:
  friend class SarvikPollScheduler;
  int placeOnTick_ = -1;
};

}  // namespace sarvik
