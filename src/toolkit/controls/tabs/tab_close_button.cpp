/*
 * Moves a single button from tab to tab. showOn picks the tab and, while there is one, listens to
 * the stage, so that a pointer over neither the tab nor the button lets it go. place lays the
 * button over the tab's close area, or hides it.
 */
#include "toolkit/controls/tabs/tab_close_button.h"

#include "core/class_info.h"
#include "toolkit/input/pointer.h"
#include "toolkit/stage.h"

namespace sarvik {

KV_REGISTER(TabCloseButton, CloseButton, "");

TabCloseButton::TabCloseButton() {
  setVisible(false);
}

void TabCloseButton::showOn(PositionedTab* tab) {
  if (tab_ == tab) return;
  tab_ = tab;
  const Listener moved(this, &TabCloseButton::pointerMoved);
  Stage& stage = Stage::instance();
  if (tab)
    stage.addEventListener("mouseMove"_n, moved, true);
  else
    stage.removeEventListener("mouseMove"_n, moved, true);
  // The finger that brings it out means the tab, also where the button now lies, and so does a double tap.
  arming_.cancel();
  setMouseEnabled(!stage.isPointerAFinger());
  if (!mouseEnabled()) stage.addEventListener("mouseUp"_n, Listener(this, &TabCloseButton::fingerLeft), true);
  place();
}

void TabCloseButton::fingerLeft() {
  Stage::instance().removeEventListener("mouseUp"_n, Listener(this, &TabCloseButton::fingerLeft), true);
  // Another showOn within this time cancels the call, so an earlier finger's wait can't arm the
  // button on the next tab.
  arming_ = after(Pointer::doubleClickTime, this, [this] { setMouseEnabled(true); });
}

void TabCloseButton::pointerMoved(Event& event) {
  if (event.target() != this && event.target() != tab_) showOn(nullptr);
}

void TabCloseButton::place() {
  if (!tab_ || !parent() || tab_->parent() != parent()) return setVisible(false);
  const QRectF area = (tab_->matrix() * parent()->childrenToOwn()).mapRect(tab_->closeButtonArea());
  // A clip that cuts off even part of the area hides the button; without a clip the area is tested
  // against itself.
  setVisible(parent()->childrenClip().value_or(area).contains(area));
  setActualSize(area.width(), area.height());
  move(area.x(), area.y());
}

}  // namespace sarvik
