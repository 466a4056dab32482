/*
 * Lays the content of a docked panel over the whole canvas and gives it back. growFrom pins the
 * panel to a starting area, and grow, run once the panel is created, moves its edges out while the
 * layout beneath fades. Restoring and closing both pass through uncoverCanvas, which fades the
 * layout in again and tells the selection and the stage; restoring also returns the content to the
 * origin and shrinks a picture onto it.
 */
#include "docking/states/maximu_panel.h"

#include "core/class_info.h"
#include "docking/effects/dockable_animation_constants.h"
#include "docking/effects/snapshot.h"
#include "docking/geometry/dock_helper.h"
#include "docking/panels/panel_events.h"
#include "docking/selection/selection_manager.h"
#include "toolkit/effects/tween.h"
#include "toolkit/pop_ups.h"
#include "toolkit/stage.h"
#include "toolkit/visibility.h"

namespace sarvik {

KV_REGISTER(MaximuPanel, BaseFloatPanel, "net.pranto.mx.dockable")
    .element("dockable", "MaximuPanel")
    .method("restorePanel", &MaximuPanel::restorePanel)
    .style("closeButtonStyleName", StyleType::Text, "DockRestoreButton");

void MaximuPanel::restoreAllOn(Container& canvas) {
  // Runs backwards because restorePanel takes the panel off the canvas, which shifts the indices
  // after it.
  for (int i = canvas.numChildren() - 1; i >= 0; --i)
    if (auto* maximized = dynamic_cast<MaximuPanel*>(canvas.getChildAt(i))) maximized->restorePanel();
}

void MaximuPanel::setOrigin(DockablePanel* origin) {
  BaseFloatPanel::setOrigin(origin);
  if (origin) setProperty(origin->property());
  // Its close button restores, so it shows also where the tabs may not be closed.
  setShown(closeButton(), true);
  setShowMinButton(false);
  setShowMaxButton(false);
}

void MaximuPanel::updateToolButtons() {
  BaseFloatPanel::updateToolButtons();
  setToolTip(closeButton(), "MaximuPanel.restoreButton_toolTip");
}

Node* MaximuPanel::addChildAt(Node* child, int index) {
  // The held content is read before the base class replaces it.
  const Ref<Container> held = getDockContainer(), kept = this;
  BaseFloatPanel::addChildAt(child, index);
  // What was held goes to whatever origin() is now, so new content must be added before the origin
  // is changed to the new one. Adding the same child again sends nothing back.
  if (origin() && held && held != child) origin()->addChild(held);
  return child;
}

// --- the way there ---

void MaximuPanel::growFrom(const QRectF& area) {
  // The panel must already be on its canvas. The edges are distances from the four sides: in a
  // canvas of 1000 by 800, an area at (200, 100) sized 300 by 400 gives left 200, top 100, right
  // 500 and bottom 300.
  const QSizeF room = parent()->ownSize();
  setStyle("left"_n, area.left());
  setStyle("top"_n, area.top());
  setStyle("right"_n, room.width() - area.right());
  setStyle("bottom"_n, room.height() - area.bottom());
  addEventListener("creationComplete"_n, Listener(this, &MaximuPanel::grow));
}

void MaximuPanel::grow() {
  // It may have been taken off again before its creation was complete.
  if (!parent()) return;
  const double duration = DockableAnimationConstants::maximizePanelDuration;
  std::vector<Tween::Target> edges;
  // The edges are styles, not properties, so each target brings its own getter and setter;
  // rounding keeps them on whole pixels.
  for (const Name edge : {"left"_n, "top"_n, "right"_n, "bottom"_n})
    edges.push_back({edge, 0, false, [this, edge] { return number(edge); },
                     [this, edge](double distance) { setStyle(edge, std::round(distance)); }});
  Tween::start(this, duration, std::move(edges), {.easing = easing(QStringLiteral("Quartic.easeOut"))});
  if (canvasMainChild_) Tween::start(canvasMainChild_, duration, {{"alpha"_n, 0}});
}

// --- and back ---

void MaximuPanel::restorePanel() {
  const Ref<MaximuPanel> kept = this;
  removeFloatTitle();
  // The picture is taken while the content is still here, and uncoverCanvas runs while containerOf
  // can still find the canvas. Hence the content goes back after them and the panel leaves last.
  if (stage() && origin()) shrinkPictureOntoOrigin();
  uncoverCanvas();
  if (origin() && mainChild()) origin()->addChild(mainChild());
  DockHelper::removeFromParent(*this);
}

void MaximuPanel::contentClosed() {
  uncoverCanvas();
  BaseFloatPanel::contentClosed();
}

void MaximuPanel::uncoverCanvas() {
  if (canvasMainChild_)
    Tween::start(canvasMainChild_, DockableAnimationConstants::restorePanelDuration, {{"alpha"_n, 1}});
  SelectionManager::instance().panelRestored(origin(), this, DockHelper::containerOf(*this));
  Stage::instance().dispatchEvent(*make<PanelStateChangedEvent>(this, PanelStateChangedEvent::Restored));
}

void MaximuPanel::shrinkPictureOntoOrigin() {
  // Both areas are measured on the stage because the picture is a pop-up there, outside the
  // canvas. The caller has checked that the stage and the origin exist.
  const QRectF from = DockHelper::getRect(*this, *stage()), to = DockHelper::getRect(*origin(), *stage());
  auto picture = make<Likeness>(*this);
  picture->place(from);
  PopUps::add(picture);
  // The picture does not fade out fully; it is removed at 0.4, once it lies over the origin.
  constexpr double lastAlpha = 0.4;
  Tween::start(picture, DockableAnimationConstants::restorePanelDuration,
               {{"x"_n, to.x()},
                {"y"_n, to.y()},
                {"width"_n, to.width()},
                {"height"_n, to.height()},
                {"alpha"_n, lastAlpha}},
               {.onEnd = [picture = picture.get()] { PopUps::remove(picture); }});
}

}  // namespace sarvik
