/*
 * Frames a target and lets go of it by itself. setTarget() moves the two listeners from the old
 * target to the new one and ties visibility to having one. cover() sets place and size
 * independently of that, so showing the frame in the right place takes both calls.
 */
#include "docking/geometry/base_hint.h"

#include "core/class_info.h"
#include "core/listening.h"
#include "toolkit/styles/built_in_styles.h"

namespace sarvik {

KV_REGISTER(BaseHint, Component, "net.pranto.mx.dockable")
    .property("target", &BaseHint::target, &BaseHint::setTarget)
    .transient()
    .silent()
    .style("hintColorIn", StyleType::Color)
    .style("hintColorOut", StyleType::Color)
    .style("hintRadius", StyleType::Number)
    .style("hintAlpha", StyleType::Number);
KV_REGISTER(DockHint, BaseHint, "net.pranto.mx.dockable").style("hintAlpha", StyleType::Number, 1);
KV_REGISTER(DividerHint, BaseHint, "net.pranto.mx.dockable");

// The editor takes its highlight colour from this declaration too.
static const BuiltInStyles hintStyles("net.pranto.mx.dockable.BaseHint", {{"hintColorIn", 0x009DFF},
                                                                          {"hintColorOut", 0xCCEBFF},
                                                                          {"hintRadius", 10},
                                                                          {"hintAlpha", 0.8}});

BaseHint::BaseHint() {
  setMouseEnabled(false);
  setIncludeInLayout(false);
}

void BaseHint::setTarget(Node* target) {
  // Null goes on even when there is no target, so that clean() also hides a frame whose target has
  // died or that has not had one yet.
  if (target && target == target_) return;
  const Listener cleaning(this, &BaseHint::clean);
  moveListeners(target_, target, {{"resize"_n, cleaning}, {"removedFromStage"_n, cleaning}});
  target_ = target;
  setVisible(target);
}

void BaseHint::clean() {
  setTarget(nullptr);
}

void BaseHint::cover(const QRectF& area) {
  // Normalized first, since a mirrored target can give a rectangle of negative size, then rounded
  // to whole units.
  const QRectF crisp = area.normalized().toRect();
  setActualSize(crisp.width(), crisp.height());
  move(crisp.x(), crisp.y());
}

void BaseHint::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  setAlpha(number("hintAlpha"_n, 0.5));
  const QRectF area(QPointF(), size);
  const double radius = number("hintRadius"_n, 4) / 2;
  drawing().clear();
  drawing().lineStyle(2, color("hintColorIn"_n));
  drawing().beginFill(color("hintColorIn"_n), 0.08);
  drawing().roundRect(area.adjusted(3, 3, -3, -3), radius);
  drawing().endFill();
  drawing().lineStyle(2, color("hintColorOut"_n));
  drawing().roundRect(area.adjusted(1, 1, -1, -1), radius);
  drawing().noLine();
}

}  // namespace sarvik
