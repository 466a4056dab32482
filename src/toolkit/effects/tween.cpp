/*
 * Keeps one list of running tweens and moves them on from a single function, which asks for
 * another frame while the list is not empty. start takes contested members away from older tweens
 * of the same object, reads where each member stands and then adds the new tween. cancel only
 * marks a tween as ended, and the next frame drops it. Writes and callbacks may start or cancel
 * tweens, so the loops that run them go over copies.
 */
#include "toolkit/effects/tween.h"

#include "core/error.h"
#include "core/frames.h"

namespace sarvik {

namespace {

struct Track {
  Tween::Target target;
  double from;
};

struct Running {
  WeakRef<Object> object;
  double start;
  double duration;
  std::vector<Track> tracks;
  Tween::Options options;
  bool ended = false;

  double read(const Tween::Target& target) const {
    return target.read ? target.read() : object->get(target.member).toNumber();
  }
  void write(const Tween::Target& target, double value) const {
    if (target.write)
      target.write(value);
    else
      object->set(target.member, value);
  }

  // Whether it goes on.
  bool step(double now) {
    const Ref<Object> kept = object.get();
    if (!kept || ended) return false;
    const double part = duration > 0 ? std::min(1.0, (now - start) / duration) : 1;
    // The last step takes 1 whatever the easing would give, so the member arrives at its goal.
    const double way = part < 1 ? options.easing(part) : 1;
    guard(kept, [&] {
      for (const Track& track : std::vector(tracks))
        write(track.target, track.from + (track.target.to - track.from) * way);
      if (options.onUpdate) options.onUpdate();
    });
    // A write or onUpdate may have cancelled or finished this tween; ended then keeps onEnd from
    // being called here.
    if (part < 1) return !ended;
    if (std::exchange(ended, true)) return false;
    if (options.onEnd) guard(kept, options.onEnd);
    return false;
  }
};

std::vector<std::shared_ptr<Running>>& running() {
  static auto& tweens = *new std::vector<std::shared_ptr<Running>>;
  return tweens;
}

void step() {
  const double now = monotonicTime();
  for (const auto& tween : std::vector(running())) tween->ended = !tween->step(now);
  std::erase_if(running(), [](const auto& tween) { return tween->ended; });
  if (!running().empty()) Frames::instance().request();
}

}  // namespace

void Tween::start(Object* object, double milliseconds, std::vector<Target> targets, Options options) {
  Frames::instance().setStep(Frames::Step::Tweens, step);
  auto tween =
      std::make_shared<Running>(Running{object, monotonicTime(), milliseconds, {}, std::move(options)});
  for (const auto& other : running()) {
    if (other->object.get() != object) continue;
    std::erase_if(other->tracks, [&](const Track& track) {
      return std::ranges::any_of(targets,
                                 [&](const Target& target) { return target.member == track.target.member; });
    });
    // An older tween that has lost its last track ends without onEnd; one with tracks left goes on
    // with those.
    other->ended = other->ended || other->tracks.empty();
  }
  for (Target& target : targets) {
    const double from = tween->read(target);
    // From here on the goal is absolute: 20 added to a present value of 30 leads to 50.
    if (target.relative) target.to += from;
    tween->tracks.push_back({std::move(target), from});
  }
  // Put this way, NaN counts as no duration too. The single step writes the goals and calls onEnd
  // before start returns.
  if (!(milliseconds > 0)) {
    tween->step(tween->start);
    return;
  }
  running().push_back(std::move(tween));
  Frames::instance().request();
}

void Tween::cancel(Object* object) {
  for (const auto& tween : running())
    if (tween->object.get() == object) tween->ended = true;
}

void Tween::finish(Object* object) {
  for (const auto& tween : std::vector(running()))
    if (tween->object.get() == object && !tween->ended) tween->step(tween->start + tween->duration);
}

bool Tween::isTweened(const Object* object) {
  return std::ranges::any_of(
      running(), [&](const auto& tween) { return !tween->ended && tween->object.get() == object; });
}

}  // namespace sarvik
