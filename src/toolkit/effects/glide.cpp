/*
 * Lets a component travel to the place or size it is given when its style holds a plain Move or
 * Resize. takesOver looks up the running glide in a table per kind, ends it if the goal has
 * changed, and starts a tween from the present values. The tween calls show, and isWriting_ makes
 * takesOver refuse while show writes, so that those values go straight to the component.
 */
#include "toolkit/effects/glide.h"

#include "core/weak_table.h"
#include "toolkit/effects/effect.h"
#include "toolkit/effects/member_effects.h"
#include "toolkit/effects/move.h"
#include "toolkit/effects/tween.h"

namespace sarvik {

static WeakTable<Ref<Glide>>& glides(Glide::Kind kind) {
  static auto* const tables = new WeakTable<Ref<Glide>>[2];
  return tables[size_t(kind)];
}

bool Glide::takesOver(Component& component, Kind kind, QPointF wanted) {
  const Ref<Glide>* found = glides(kind).size() > 0 ? glides(kind).find(&component) : nullptr;
  const Ref<Glide> running = found ? *found : nullptr;
  if (running ? running->isWriting_ : !component.initialized() || !component.stage()) return false;
  const bool isPlace = kind == Kind::Place;
  const QPointF now =
      isPlace ? QPointF(component.x(), component.y()) : QPointF(component.width(), component.height());
  const QPointF heading = running ? running->to_ : now;
  // An axis left alone keeps the goal of the running glide, not its present value: at x 40 on the
  // way to 100, a new y alone still leads to x 100.
  wanted = {std::isnan(wanted.x()) ? heading.x() : wanted.x(),
            std::isnan(wanted.y()) ? heading.y() : wanted.y()};
  if (wanted == heading) return running;

  if (running) {
    // A cancelled tween does not call onEnd, so end is called here to clear the table and send
    // "effectEnd".
    Tween::cancel(running);
    running->end();
  }
  const Ref<Effect> effect = Effect::inStyle(component, isPlace ? "moveEffect"_n : "resizeEffect"_n);
  if (!effect) return false;
  const ClassInfo& plain = isPlace ? Move::staticClass() : Resize::staticClass();
  if (&effect->classInfo() != &plain || effect->changesMembersOf(component)) {
    effect->playAfterChange(component);
    return false;
  }

  auto glide = make<Glide>();
  glide->component_ = &component;
  glide->effect_ = effect;
  glide->kind_ = kind;
  glide->from_ = now;
  glide->to_ = wanted;
  // The entry must stand before the tween starts: a duration of 0 runs show and end inside
  // Tween::start, and an entry made later would never be removed.
  glides(kind)[&component] = glide;
  effect->dispatch("effectStart"_n);
  Glide* self = glide;
  Tween::start(glide, effect->duration(),
               {{"way"_n, 1, false, [] { return 0.0; }, [self](double way) { self->show(way); }}},
               {.easing = easing(effect->easing()), .onEnd = [self] { self->end(); }});
  return true;
}

void Glide::show(double way) {
  const Ref<Glide> kept = this;
  const Ref<Component> component = component_.get();
  if (!component) return;
  const double x = std::lerp(from_.x(), to_.x(), way), y = std::lerp(from_.y(), to_.y(), way);
  isWriting_ = true;
  if (kind_ == Kind::Place)
    component->move(x, y);
  else
    component->setActualSize(std::max(0.0, x), std::max(0.0, y));
  isWriting_ = false;
}

void Glide::end() {
  // The table may hold the last reference, and effect_ is still needed after the entry is gone.
  const Ref<Glide> kept = this;
  if (component_) {
    glides(kind_).remove(component_);
    if (Component* parent = component_->parent()) parent->invalidateLayout();
  }
  effect_->dispatch("effectEnd"_n);
}

}  // namespace sarvik
