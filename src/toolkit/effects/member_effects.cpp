/*
 * Turns the settings of each effect into a list of changes, each from one number to another.
 * Rotate and Zoom put theirs behind the x and y entries of PivotedEffect, whose look shifts the
 * target at each step so that the pivot stays where it was.
 */
#include "toolkit/effects/member_effects.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(Resize, Effect, "");
KV_REGISTER(PivotedEffect, Effect, "");
KV_REGISTER(Rotate, PivotedEffect, "");
KV_REGISTER(Zoom, PivotedEffect, "");
KV_REGISTER(AnimateStyle, Effect, "");

std::vector<Effect::Change> Resize::changesOf(const Node& target, Trigger) const {
  std::vector<Change> changes;
  addChange(changes, "width"_n, target.width(), widthFrom(), widthTo(), widthBy());
  addChange(changes, "height"_n, target.height(), heightFrom(), heightTo(), heightBy());
  return changes;
}

namespace {

class PivotLook : public Effect::Look {
 public:
  PivotLook(Node& target, QPointF pivot)
      : target_(&target), pivot_(pivot), place_(target.matrix().map(pivot)) {}

  void show(double) override {
    if (!target_) return;
    // place_ is where the pivot was mapped when the look was made. If that was (50, 50) and the
    // matrix now gives (60, 45), x goes down by 10 and y up by 5.
    const QPointF drift = target_->matrix().map(pivot_) - place_;
    target_->setX(target_->x() - drift.x());
    target_->setY(target_->y() - drift.y());
  }

 private:
  WeakRef<Node> target_;
  QPointF pivot_, place_;
};

}  // namespace

// The look moves the target; named here, its place is given back after a trigger.
std::vector<Effect::Change> PivotedEffect::changesOf(const Node& target, Trigger) const {
  return {{"x"_n, target.x(), target.x()}, {"y"_n, target.y(), target.y()}};
}

std::unique_ptr<Effect::Look> PivotedEffect::lookOf(Node& target, Trigger) const {
  const QSizeF half = target.ownSize() / 2;
  return std::make_unique<PivotLook>(
      target, QPointF(given(originX(), half.width()), given(originY(), half.height())));
}

std::vector<Effect::Change> Rotate::changesOf(const Node& target, Trigger trigger) const {
  std::vector<Change> changes = PivotedEffect::changesOf(target, trigger);
  const double from = given(angleFrom(), target.rotation());
  // The full turn counts from the starting angle, not from the present one: an angleFrom of 90
  // alone leads to 450.
  changes.push_back({"rotation"_n, from, given(angleTo(), from + 360)});
  return changes;
}

std::vector<Effect::Change> Zoom::changesOf(const Node& target, Trigger trigger) const {
  std::vector<Change> changes = PivotedEffect::changesOf(target, trigger);
  // Each axis starts from its own scale unless scaleFrom is set, but both end at scaleTo, so an
  // uneven scale is evened out.
  changes.push_back({"scaleX"_n, given(scaleFrom(), target.scaleX()), scaleTo()});
  changes.push_back({"scaleY"_n, given(scaleFrom(), target.scaleY()), scaleTo()});
  return changes;
}

std::vector<Effect::Change> AnimateStyle::changesOf(const Node& target, Trigger) const {
  const auto* client = dynamic_cast<const IStyleClient*>(&target);
  // A target that has no styles, or an effect that names none, yields no change.
  if (!client || !style()) return {};
  return {{style(), given(fromValue(), client->number(style())), toValue(), true}};
}

}  // namespace sarvik
