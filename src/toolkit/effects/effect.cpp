/*
 * Moves members or styles of the target nodes from one value to another over time. start() records
 * a track for each change with the value before it, run() tweens progress_, apply() turns that
 * into values, and end() finishes. An effect triggered through a component's styles also gives the
 * component its recorded values back at the end; one started by play() leaves them where they are.
 */
#include "toolkit/effects/effect.h"

#include "core/class_info.h"
#include "core/known_words.h"
#include "core/weak_table.h"
#include "toolkit/effects/tween.h"

namespace sarvik {

KV_REGISTER(Effect, Object, "")
    .abstract()
    .feature(KnownWords{"easing", easingNames})
    .property("target", &Effect::target, &Effect::setTarget)
    .bindingOnly()
    .property("targets", &Effect::targets, &Effect::setTargets)
    .bindingOnly()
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
  start();
}

void Effect::start() {
  tracks_.clear();
  looks_.clear();
  for (const WeakRef<Node>& target : targets_) {
    if (!target) continue;
    const auto* client = dynamic_cast<const IStyleClient*>(target.get());
    for (const Change& change : changesOf(*target, trigger_))
      tracks_.push_back(
          {target, change, change.isStyle ? client->getStyle(change.member) : target->get(change.member)});
    if (auto look = lookOf(*target, trigger_)) looks_.push_back(std::move(look));
  }
  progress_ = 0;
  apply(0);
  dispatch("effectStart"_n);
  run();
}

// Starts over with the recorded tracks; recording them again would take half-way values for the
// ones to give back.
void Effect::rewind() {
  if (!isPlaying()) return;
  apply(progress_ = 0);
  run();
}

void Effect::addChange(std::vector<Change>& changes, Name member, double present, double from, double to,
                       double by) {
  if (std::isnan(from) && std::isnan(to) && std::isnan(by)) return;
  // NaN stands for a value not given. With a present value of 10, by = 5 goes from 10 to 15, to =
  // 30 with by = 5 goes from 25 to 30, and from = 0 alone goes from 0 to 10.
  from = given(from, given(to - by, present));
  changes.push_back({member, from, given(to, given(from + by, present))});
}

// The tween runs by the time alone, so that it can go on from anywhere.
void Effect::run() {
  const Tween::Target progress{"progress"_n, 1, false, [this] { return progress_; },
                               [this](double part) { apply(progress_ = part); }};
  // Only the rest of the duration is run: of 400 at progress 0.25, 300. The tween is linear
  // because apply() does the easing.
  Tween::start(this, duration() * (1 - progress_), {progress},
               {.easing = sarvik::easing(QStringLiteral("Linear.easeIn")), .onEnd = [this] { end(); }});
}

void Effect::Track::write(const Value& value) const {
  if (!target) return;
  if (change.isStyle)
    dynamic_cast<IStyleClient&>(*target).setStyle(change.member, value);
  else
    target->set(change.member, value);
}

void Effect::apply(double part) {
  // The ends bypass the easing, so they are exactly 0 and 1.
  const double way = part <= 0 ? 0 : part < 1 ? sarvik::easing(easing())(part) : 1;
  // Loops over copies, as a write can run code that starts or stops this effect and so empties the
  // vectors.
  for (const Track& track : std::vector(tracks_))
    track.write(std::lerp(track.change.from, track.change.to, way));
  for (const auto& look : std::vector(looks_)) look->show(way);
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
  // Both last until end(), so either one shows that something is still to be undone, though no
  // tween runs.
  const bool isPaused = trigger_ != Trigger::None || !looks_.empty();
  if (!isPlaying() && !isPaused) return;
  Tween::cancel(this);
  end();
}

void Effect::end() {
  // The table of triggered effects may hold the last reference, and endTrigger() removes it.
  const Ref<Effect> kept = this;
  progress_ = 1;
  std::exchange(looks_, {}).clear();
  if (trigger_ != Trigger::None) endTrigger();
  dispatch("effectEnd"_n);
}

// --- triggers ---

namespace {

WeakTable<Ref<Effect>>& triggered() {
  static auto& effects = *new WeakTable<Ref<Effect>>;
  return effects;
}

// A style may hold an effect, the name of an effect class or the class itself; the last two make a
// new effect each time. Anything else gives null.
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

void Effect::componentCreated(Component& component) {
  const Ref<Effect> effect = effectFor(component.getStyle("creationCompleteEffect"_n));
  if (!effect || !component.visible()) return;
  // An effect still running on the component has to give back its values first, or start() would
  // record half-way ones.
  endTriggered(component);
  effect->playFor(component, Trigger::Show);
}

Ref<Effect> Effect::inStyle(const Component& component, Name style) {
  return triggered().contains(&component) ? nullptr : effectFor(component.getStyle(style));
}

void Effect::playAfterChange(Component& component) {
  callLater(&component, [effect = Ref<Effect>(this), &component] {
    if (!triggered().contains(&component)) effect->playFor(component, Trigger::Show);
  });
}

void Effect::playFor(Component& component, Trigger trigger) {
  stop();  // it may be playing for another component, which still has to get its own values back
  // The component has to be seen while it goes; endTrigger() hides it again.
  if (trigger == Trigger::Hide) component.showSilently(true);
  triggered()[&component] = this;
  setTarget(&component);
  // Set after stop(), which clears it, and before start(), which reads it.
  trigger_ = trigger;
  start();
}

void Effect::endTrigger() {
  const Trigger trigger = std::exchange(trigger_, Trigger::None);
  const Ref<Node> component = target();
  if (!component) return;
  // Hidden before the old values return, so that they do not show.
  if (trigger == Trigger::Hide) component->showSilently(false);
  for (const Track& track : tracks_) track.write(track.before);
  triggered().remove(component);
}

void Effect::endTriggered(Component& component) {
  // The copied Ref keeps the effect alive while stop() removes its table entry.
  if (const Ref<Effect>* effect = triggered().find(&component)) Ref<Effect>(*effect)->stop();
}

void Effect::endAllTriggered() {
  for (const Ref<Object>& component : triggered().keys()) endTriggered(static_cast<Component&>(*component));
}

}  // namespace sarvik
