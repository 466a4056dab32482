/*
 * Waits for a layout pass so that the target has its place, takes a picture of it and makes itself
 * large enough for the way up. showPart() turns time into a scale, and paint() draws the picture
 * in strips bent to that scale. When prepare() finds no picture or no way, end() shows the target
 * at once.
 */
#include "docking/effects/genie_effect_component.h"

#include <QPainter>

#include "core/class_info.h"
#include "docking/effects/dockable_animation_constants.h"
#include "docking/effects/snapshot.h"
#include "docking/geometry/dock_helper.h"
#include "docking/panels/dockable_panel.h"
#include "toolkit/passes.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(GenieEffectComponent, Component, "net.pranto.mx.dockable");

GenieEffectComponent::GenieEffectComponent(const Component* source, const Node* space) {
  if (source && space) rectFrom_ = DockHelper::getRect(*source, *space);
}

void GenieEffectComponent::awaitStart() {
  // The reference is weak, so the waiting callback does not keep a dropped effect alive.
  Passes::instance().afterNextLayout([effect = WeakRef<GenieEffectComponent>(this)] {
    if (const Ref<GenieEffectComponent> kept = effect.get()) kept->prepare();
  });
}

void GenieEffectComponent::prepare() {
  if (!target()) return end();
  rectTo_ = DockHelper::getRect(*target(), Stage::instance());
  const Ref<Bitmap> picture = snapshotOf(*target(), QRectF(QPointF(), target()->ownSize()));
  // The source's top must lie below the target's, because paint() divides by that distance.
  if (!picture || rectTo_.isEmpty() || rectFrom_.top() <= rectTo_.top()) return end();
  picture_ = picture->data()->image();

  const auto* panel = dynamic_cast<DockablePanel*>(target());
  if (panel && panel->getDockContainer() && panel->getDockContainer()->numChildren() > 1) setAlpha(0.7);
  const QRectF both = rectFrom_ | rectTo_;
  move(both.left(), rectTo_.top());
  setWidth(both.width());
  setHeight(std::max(rectFrom_.top(), rectTo_.bottom()) - rectTo_.top());
  start();
}

double GenieEffectComponent::duration() const {
  return DockableAnimationConstants::genieDuration;
}

void GenieEffectComponent::showPart(double part) {
  // The first half raises the height at the narrowest width, the second widens at full height:
  // 0.25 gives a height of 0.5, and 0.75 a width halfway between narrowest() and 1.
  squeeze_ =
      part > 0.5 ? QSizeF(std::lerp(narrowest(), 1.0, 2 * part - 1), 1) : QSizeF(narrowest(), 2 * part);
  damage();
}

// Row by row: the lower a row lies, the more it is drawn in towards the source.
void GenieEffectComponent::paint(QPainter& painter) const {
  if (picture_.isNull()) return;
  constexpr double rowHeight = 2;
  // With a way of 400 and a target 300 high, a height of 0.5 puts the picture between 200 and 350.
  const double way = rectFrom_.top() - rectTo_.top(), top = way * (1 - squeeze_.height());
  const double bottom = std::lerp(way, rectTo_.height(), squeeze_.height());
  // This is 1 at the narrowest and 0 at full width. A narrowest() of 1 would divide by zero.
  const double pinch = narrowest() == 1 ? 0 : (1 - squeeze_.width()) / (1 - narrowest());
  const double pictureRow = picture_.height() * rowHeight / std::max(rowHeight, bottom - top);
  for (int row = 0; top + row * rowHeight < bottom; ++row) {
    const double y = top + row * rowHeight, depth = std::min(1.0, y / way);
    // The curve is flat at both ends: a depth of 0.25 gives about 0.16, and 0.5 gives 0.5.
    const double drawnIn = pinch * depth * depth * (3 - 2 * depth);
    const double left = std::lerp(rectTo_.left(), rectFrom_.left(), drawnIn) - x();
    const double width = rectTo_.width() * std::lerp(1.0, narrowest(), drawnIn);
    painter.drawImage(QRectF(left, y, width, std::min(rowHeight, bottom - y)), picture_,
                      QRectF(0, row * pictureRow, picture_.width(), pictureRow));
  }
}

}  // namespace sarvik
