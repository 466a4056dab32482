/*
 * Drives all polling from one timer and looks after its period, which is kept on the device or in
 * a file on a host. Members are raw pointers that know their own index; one that leaves becomes a
 * null hole, and tick closes the holes after its calls. Joining or listening to "pollTrigger"
 * starts the timer, and a tick that finds neither stops it.
 */
#include "live/values/poll_scheduler.h"

#include "core/class_info.h"
#include "core/error.h"
#include "core/numbers.h"
#include "core/rest.h"
#include "live/contracts/api.h"
#include "platform/local_store.h"

namespace sarvik {

KV_REGISTER(SarvikPollScheduler, Object, "")
    .abstract()  // there is one
    .property("pollInterval", &SarvikPollScheduler::pollInterval, &SarvikPollScheduler::setPollInterval)
    .event("pollTrigger");

namespace {

constexpr double usualPeriod = 5000;
constexpr double shortestPeriod = 1000;

// 200 becomes 1000, and a period that is not a finite number becomes 5000.
double normalised(double milliseconds) {
  return std::isfinite(milliseconds) ? std::max(shortestPeriod, milliseconds) : usualPeriod;
}

LocalStore& store() {
  return LocalStore::open(QStringLiteral("PollScheduler"));
}

double keptPeriod() {  // 0 without one
  const Value kept = store().get("interval"_n);
  return kept.isNumber() ? kept.toNumber() : 0;
}

}  // namespace

ISarvikPollable::~ISarvikPollable() {
  // The scheduler holds a raw pointer, so a member must take itself out before it goes.
  if (placeOnTick_ >= 0) SarvikPollScheduler::instance().leave(*this);
}

SarvikPollScheduler& SarvikPollScheduler::instance() {
  // Never destroyed, so that members which go at exit can still leave.
  static auto& scheduler = *new Ref<SarvikPollScheduler>(make<SarvikPollScheduler>());
  return *scheduler;
}

SarvikPollScheduler::SarvikPollScheduler() : timer_(make<Timer>()) {
  const double kept = keptPeriod();
  timer_->addEventListener("timer"_n, Listener(this, &SarvikPollScheduler::tick));
  apply(kept > 0 ? normalised(kept) : usualPeriod);
}

void SarvikPollScheduler::apply(double milliseconds) {
  timer_->stop();
  timer_->setDelay(milliseconds);
  timer_->start();
}

void SarvikPollScheduler::setPollInterval(double milliseconds) {
  const double period = normalised(milliseconds);
  if (periodHost_.isEmpty() || periodFile_.isEmpty()) {
    store().set("interval"_n, period);
  } else {
    SarvikAPI::getInstance(periodHost_)->uploadFile({}, periodFile_, numberToText(period).toUtf8());
    // A period left on the device would be read at the next start and would hold off
    // setDefaultInterval.
    store().remove("interval"_n);
  }
  apply(period);
}

void SarvikPollScheduler::setDefaultInterval(double milliseconds) {
  if (!(keptPeriod() > 0)) apply(normalised(milliseconds));
}

void SarvikPollScheduler::setIntervalPath(const QString& host, const QString& fileOrd) {
  periodHost_ = host;
  periodFile_ = fileOrd;
  SarvikAPI::getInstance(host)->getNodeDocumentFromOrd(
      whileAlive(this,
                 [this](const FileContent& content, const QString&, const QString&) {
                   if (!content.text.isEmpty()) apply(normalised(textToNumber(content.text)));
                 }),
      fileOrd);
}

void SarvikPollScheduler::join(ISarvikPollable& member) {
  if (member.placeOnTick_ >= 0) return;
  member.placeOnTick_ = int(members_.size());
  members_.push_back(&member);
  timer_->start();
}

void SarvikPollScheduler::leave(ISarvikPollable& member) {
  if (member.placeOnTick_ < 0) return;
  // Erasing here would shift the others under a running callMembers, which would then skip one.
  members_[member.placeOnTick_] = nullptr;
  member.placeOnTick_ = -1;
  ++holes_;
}

void SarvikPollScheduler::addEventListener(Name type, const Listener& listener, bool capture, int priority) {
  Object::addEventListener(type, listener, capture, priority);
  if (type == "pollTrigger"_n) timer_->start();
}

void SarvikPollScheduler::callMembers(void (ISarvikPollable::*call)()) {
  const size_t count = members_.size();  // who joins now is called next time
  // Goes by index because a call may join members and move the vector's storage; a place may also
  // turn null on the way.
  for (size_t i = 0; i < count; ++i)
    if (members_[i]) guard(this, [&] { (members_[i]->*call)(); });
}

void SarvikPollScheduler::tick() {
  // Stops before the calls, so that whoever joins during this tick can start the timer again.
  if (members_.size() == holes_ && !hasEventListener("pollTrigger"_n)) timer_->stop();
  dispatch("pollTrigger"_n);
  callMembers(&ISarvikPollable::poll);
  dispatch("polled"_n);
  if (pollInterval() > usualPeriod)
    Rest::after(ISarvikPollable::longestSilence, this,
                [this] { callMembers(&ISarvikPollable::checkSilence); });

  if (holes_ == 0) return;
  std::erase(members_, nullptr);
  holes_ = 0;
  // leave relies on these places: with a hole at 1, the member at 2 moves to 1.
  for (size_t i = 0; i < members_.size(); ++i) members_[i]->placeOnTick_ = int(i);
}

}  // namespace sarvik
