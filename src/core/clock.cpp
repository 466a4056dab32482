/*
 * Keeps the calls that are to run later in one schedule for the whole process and tells the time
 * they go by. A call is filed under its due time, and either the platform timer or a manual
 * clock's advance() takes out what has fallen due and runs it. On the platform clock, arm()
 * follows a change to the waiting calls and sets the timer to the earliest. During a rest, calls
 * that may wait sit in a map of their own and keep their due times.
 */
#include "core/clock.h"

#include <QCoreApplication>
#include <QTimer>
#include <chrono>
#include <map>
#include <unordered_map>

#include "core/census.h"
#include "core/error.h"
#include "core/rest.h"

namespace sarvik {

namespace {

// All calls that are to come, by time; one platform timer waits for the earliest.
class Schedule {
 public:
  static Schedule& instance() {
    static auto& schedule = *new Schedule;
    return schedule;
  }

  double now() const {
    if (manual_) return manualNow_;
    using namespace std::chrono;
    return duration<double, std::milli>(steady_clock::now().time_since_epoch()).count();
  }
  double wallTime() const {
    if (manual_) return manualNow_ + wallOffset_;
    using namespace std::chrono;
    return double(duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count());
  }

  enum class AtRest : uint8_t { Runs, Waits };
  uint64_t add(double milliseconds, Object* receiver, std::function<void()> action, AtRest atRest) {
    const uint64_t id = ++lastId_;
    // A negative delay counts as 0, and so does NaN, since std::max keeps its first argument when
    // the comparison fails.
    const double due = now() + std::max(0.0, milliseconds);
    auto& place = rest_ && atRest == AtRest::Waits ? resting_ : calls_;
    place.emplace(Key{due, id}, Call{receiver, std::move(action), atRest});
    due_.emplace(id, due);
    arm();
    return id;
  }
  void cancel(uint64_t id) {
    auto found = due_.find(id);
    if (found == due_.end()) return;
    const Key key{found->second, id};
    // The node lives until the function returns, so what the action holds is destroyed only after
    // the maps agree and the timer is set. Such a destructor may call cancel() again.
    auto call = (resting_.contains(key) ? resting_ : calls_).extract(key);
    due_.erase(found);
    arm();
  }
  bool isPending(uint64_t id) const { return due_.contains(id); }
  size_t size() const { return calls_.size(); }

  bool isAsleep() const {
    return std::ranges::all_of(calls_, [](const auto& call) { return call.second.receiver.expired(); });
  }
  uint64_t rest() const { return rest_; }
  void setResting(bool resting) {
    if (resting == (rest_ != 0)) return;
    // Rests draw on the same counter as calls, so each has its own number and 0 means none.
    rest_ = resting ? ++lastId_ : 0;
    // Calls that fell due during the rest come back with their old times, so they run at once,
    // earliest first.
    calls_.merge(resting_);
    for (auto next = calls_.begin(); resting && next != calls_.end();)
      if (const auto call = next++; call->second.atRest == AtRest::Waits)
        resting_.insert(calls_.extract(call));
    arm();
  }

  void runDue(double until) {
    while (!calls_.empty() && calls_.begin()->first.first <= until) {
      // Taken out before it runs, because the action may add or cancel calls: begin() is looked up
      // afresh each turn, and isPending() is already false for the running call.
      auto node = calls_.extract(calls_.begin());
      due_.erase(node.key().second);
      // After advance(50) from 1000, a call due at 1010 sees 1010. If it spends 30, a call due at
      // 1030 runs at 1040, as time must not step back.
      if (manual_) manualNow_ = std::max(manualNow_, node.key().first);
      Call& call = node.mapped();
      if (call.receiver.expired()) continue;
      const Ref<Object> receiver = call.receiver.get();
      guard(receiver, call.action);
    }
  }

  void setManual(bool manual, double wall) {
    while (!due_.empty()) cancel(due_.begin()->first);  // what a call holds may cancel others as it goes
    manual_ = manual;
    manualNow_ = 1000;
    // Has to follow the reset of manualNow_, from which the offset is reckoned.
    setWall(wall);
    arm();
  }
  void advance(double milliseconds) {
    const double end = manualNow_ + milliseconds;
    runDue(end);
    manualNow_ = std::max(manualNow_, end);
  }
  void spend(double milliseconds) { manualNow_ += milliseconds; }
  void setWall(double time) { wallOffset_ = time - manualNow_; }

 private:
  using Key = std::pair<double, uint64_t>;
  struct Call {
    WeakRef<Object> receiver;
    std::function<void()> action;
    AtRest atRest;
  };

  void arm() {
    if (manual_ || !QCoreApplication::instance()) return;
    if (!timer_) {
      timer_ = new QTimer(QCoreApplication::instance());
      timer_->setSingleShot(true);
      timer_->setTimerType(Qt::PreciseTimer);
      QObject::connect(timer_, &QTimer::timeout, [this] {
        runDue(now());
        // The single-shot timer has fired. Without this, arm() would take an unchanged earliest
        // time for armed and leave the timer stopped.
        armedFor_ = -1;
        arm();
      });
    }
    if (calls_.empty()) {
      timer_->stop();
      armedFor_ = -1;
      return;
    }
    const double due = calls_.begin()->first.first;
    if (due == armedFor_) return;
    armedFor_ = due;
    // Rounded up, so 0.3 ms waits 1 ms instead of firing early. A wait beyond the cap, which keeps
    // it within int, is armed again for the remainder.
    timer_->start(int(std::clamp(std::ceil(due - now()), 0.0, 1e9)));
  }

  std::map<Key, Call> calls_;
  std::unordered_map<uint64_t, double> due_;
  std::map<Key, Call> resting_;  // taken out of them for the time of a rest
  uint64_t rest_ = 0;
  uint64_t lastId_ = 0;
  QTimer* timer_ = nullptr;
  double armedFor_ = -1;
  bool manual_ = false;
  double manualNow_ = 0;
  double wallOffset_ = 0;
};

}  // namespace

double monotonicTime() {
  return Schedule::instance().now();
}
double wallTime() {
  return Schedule::instance().wallTime();
}

void PendingCall::cancel() {
  Schedule::instance().cancel(std::exchange(id_, 0));
}
bool PendingCall::isPending() const {
  return id_ && Schedule::instance().isPending(id_);
}

PendingCall after(double milliseconds, Object* receiver, std::function<void()> call) {
  return PendingCall(
      Schedule::instance().add(milliseconds, receiver, std::move(call), Schedule::AtRest::Runs));
}

void Rest::set(bool resting) {
  Schedule::instance().setResting(resting);
}
bool Rest::isAsleep() {
  return Schedule::instance().isAsleep();
}
uint64_t Rest::current() {
  return Schedule::instance().rest();
}
PendingCall Rest::after(double milliseconds, Object* receiver, std::function<void()> call) {
  return PendingCall(
      Schedule::instance().add(milliseconds, receiver, std::move(call), Schedule::AtRest::Waits));
}

size_t census::pendingCalls() {
  return Schedule::instance().size();
}

ManualClock::ManualClock(double wallTime) {
  Schedule::instance().setManual(true, wallTime);
}
ManualClock::~ManualClock() {
  Schedule::instance().setManual(false, 0);
}
void ManualClock::advance(double milliseconds) {
  Schedule::instance().advance(milliseconds);
}
void ManualClock::spend(double milliseconds) {
  Schedule::instance().spend(milliseconds);
}
void ManualClock::setWallTime(double time) {
  Schedule::instance().setWall(time);
}

}  // namespace sarvik
