#pragma once

#include "core/timer.h"
#include "live/contracts/ipollable.h"

namespace sarvik {

// The one clock of live data. On each tick it sends "pollTrigger" and polls all who joined, in the order of
// joining, so that connectors can put the questions of one moment into one request.
class SarvikPollScheduler : public Object {
  KV_OBJECT(SarvikPollScheduler)

 public:
  static SarvikPollScheduler& instance();
  SarvikPollScheduler();

  void join(ISarvikPollable& member);  // joining twice counts once
  void leave(ISarvikPollable& member);
  // The clock stands while nobody has joined and nobody listens to "pollTrigger". "polled", which follows
  // each tick, is for those who go along with it but do not keep it going.
  void addEventListener(Name type, const Listener& listener, bool capture = false, int priority = 0) override;

  // Milliseconds, never below 1000. A new period begins at once and is kept on the device, or in the period
  // file.
  double pollInterval() const { return timer_->delay(); }
  void setPollInterval(double milliseconds);
  void setDefaultInterval(double milliseconds);  // unless the user has kept a period of his own
  void setIntervalPath(const QString& host, const QString& fileOrd);  // from now on a file on a host holds it

 private:
  void apply(double milliseconds);
  void tick();
  void callMembers(void (ISarvikPollable::*call)());

  Ref<Timer> timer_;
  std::vector<ISarvikPollable*> members_;  // with holes where some have left
  size_t holes_ = 0;
  QString periodHost_;
  QString periodFile_;
};

}  // namespace sarvik
