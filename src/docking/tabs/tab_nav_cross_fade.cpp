/*
 * Fades a picture of the page that leaves over the page that comes. The hide trigger takes the
 * picture and stores it with its time; the show trigger takes it out of the member, puts it up as
 * a pop-up and tweens its alpha to 0.
 */
#include "docking/tabs/tab_nav_cross_fade.h"

#include "core/class_info.h"
#include "docking/effects/snapshot.h"
#include "docking/geometry/dock_helper.h"
#include "toolkit/controls/containers/view_stack.h"
#include "toolkit/effects/tween.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(AnimationAssert, Component, "net.pranto.mx.dockable");
KV_REGISTER(TabNavCrossFade, Effect, "net.pranto.mx.dockable");

void AnimationAssert::draw(const QRectF& area) {
  const StyleDeclaration* styles = StyleSheet::instance().find(QStringLiteral("AnimationAsset"));
  constexpr uint32_t white = 0xFFFFFF;
  drawing().clear();
  drawing().fillRect(QRectF(QPointF(), area.size()),
                     styles ? toColorNumber(styles->getStyle("defaultBackgroundColor"_n), white) : white);
  removeChrome(std::exchange(picture_, nullptr));
  if (Ref<Bitmap> picture = snapshotOf(Stage::instance(), area)) picture_ = addChrome(std::move(picture));
  move(area.x(), area.y());
  setWidth(area.width());
  setHeight(area.height());
  setMouseEnabled(false);
  setMouseChildren(false);
}

void TabNavCrossFade::playFor(Component& page, Trigger trigger) {
  const auto* stack = dynamic_cast<ViewStack*>(page.parent());
  // A page that is alone in its stack has no other page to fade into.
  if (!page.includeInLayout() || (stack && stack->numChildren() == 1)) return;
  if (trigger == Trigger::Hide)
    takeSnapshot(page);
  else
    fadeSnapshot(page);
}

void TabNavCrossFade::takeSnapshot(Component& page) {
  // Dropped before the checks, so that an early return leaves no older picture to be faded.
  snapshot_ = nullptr;
  snapshotTime_ = monotonicTime();
  if (!enabled || !page.stage() || page.width() == 0 || page.height() == 0) return;
  snapshot_ = make<AnimationAssert>();
  // The page is shown just for the picture and hidden again, without the usual notices.
  page.showSilently(true);
  snapshot_->draw(DockHelper::getRect(page, Stage::instance()));
  page.showSilently(false);
}

void TabNavCrossFade::fadeSnapshot(Component& page) {
  constexpr double staysFresh = 1000;
  const Ref<AnimationAssert> snapshot = std::exchange(snapshot_, nullptr);
  // A picture taken at 5000 still fades at 6000 but is discarded at 6001.
  if (!snapshot || !enabled || monotonicTime() - snapshotTime_ > staysFresh) return;
  PopUps::add(snapshot, &page);
  Tween::start(snapshot, duration(), {{"alpha"_n, 0}},
               {.onEnd = [snapshot = snapshot.get()] { PopUps::remove(snapshot); }});
}

}  // namespace sarvik
