#include "toolkit/effects/effect.h"

#include "core/class_info.h"
#include "core/weak_table.h"
#include "toolkit/effects/tween.h"

namespace sarvik {

KV_REGISTER(Effect, Object, "")
    .abstract()
    .property("target", &Effect::target, &Effect::setTarget)
    .property("targets", &Effect::targets, &Effect::setTargets)
    .property("isPlaying", &Effect::isPlaying)
    .silent()
    .method("play", &Effect::play)
    .method("pause", &Effect::pause)
    .method("resume", &Effect::resume)
    .method("stop", &Effect::stop)
    .event("effectStart")
    .event("effectEnd");

Node* Effect::target() const {
  return targets_.empty() ? nullptr : targets_.front().get();
}

void Effect::setTarget(Node* target) {
  targets_.assign(1, target);
}

Ref<List> Effect::targets() const {
  auto list = make<List>();
  for (const WeakRef<Node>& target : targets_) list->add(target);
  return list;
}

void Effect::setTargets(const Ref<List>& targets) {
  targets_.clear();
  if (!targets) return;
  for (const Value& target : *targets) targets_.emplace_back(target.as<Node>());
}

// --- playing ---

void Effect::play() {
  stop();
  tracks_.clear();
  for (const WeakRef<Node>& target : targets_) {
    if (!target) continue;
    for (const Change& change : changesOf(*target, trigger_))
      tracks_.push_back({target, change, target->get(change.member).toNumber()});
  }
  progress_ = 0;
  apply(0);
  dispatch("effectStart"_n);
  run();
}

// The tween runs by the time alone, so that it can go on from anywhere.
void Effect::run() {
  const Tween::Target progress{"progress"_n, 1, false, [this] { return progress_; },
                               [this](double part) { apply(progress_ = part); }};
  Tween::start(this, duration() * (1 - progress_), {progress},
               {.easing = sarvik::easing(QStringLiteral("Linear.easeIn")), .onEnd = [this] { end(); }});
}

void Effect::apply(double part) {
  const double way = part <= 0 ? 0 : part < 1 ? sarvik::easing(easing())(part) : 1;
  for (const Track& track : std::vector(tracks_))
    if (track.target)
      track.target->set(track.change.member, track.change.from + (track.change.to - track.change.from) * way);
}

bool Effect::isPlaying() const {
  return Tween::isTweened(this);
}

void Effect::pause() {
  Tween::cancel(this);
}

void Effect::resume() {
  if (!isPlaying() && progress_ > 0 && progress_ < 1) run();
}

void Effect::stop() {
  if (!isPlaying()) return;
  Tween::cancel(this);
  end();
}

void Effect::end() {
  const Ref<Effect> kept = this;
  progress_ = 1;
  if (trigger_ != Trigger::None) endTrigger();
  dispatch("effectEnd"_n);
}

// --- triggers ---

namespace {

WeakTable<Ref<Effect>>& triggered() {
  static auto& effects = *new WeakTable<Ref<Effect>>;
  return effects;
}

Ref<Effect> effectFor(const Value& style) {
  if (auto* effect = style.as<Effect>()) return effect;
  const ClassInfo* info = style.isText() ? ClassInfo::find(style.toText()) : style.classInfo();
  const Ref<Object> made = info && info->isA(Effect::staticClass()) ? info->create() : Ref<Object>();
  return dynamic_cast<Effect*>(made.get());
}

}  // namespace

void Effect::componentShown(Component& component, bool shown) {
  const Ref<Effect> effect = effectFor(component.getStyle(shown ? "showEffect"_n : "hideEffect"_n));
  if (effect) effect->playFor(component, shown ? Trigger::Show : Trigger::Hide);
}

void Effect::playFor(Component& component, Trigger trigger) {
  stop();  // it may be playing for another component, which still has to get its own values back
  if (trigger == Trigger::Hide) component.showSilently(true);
  triggered()[&component] = this;
  setTarget(&component);
  trigger_ = trigger;
  play();
}

void Effect::endTrigger() {
  const Trigger trigger = std::exchange(trigger_, Trigger::None);
  const Ref<Node> component = target();
  if (!component) return;
  triggered().remove(component);
  if (trigger == Trigger::Hide) component->showSilently(false);
  for (const Track& track : tracks_) component->set(track.change.member, track.before);
}

void Effect::endTriggered(Component& component) {
  if (const Ref<Effect>* effect = triggered().find(&component)) Ref<Effect>(*effect)->stop();
}

}  // namespace sarvik
