#pragma once

#include "toolkit/effects/effect.h"
#include "toolkit/transitions/page_motions.h"

namespace sarvik {

// Turns the page of a view stack. All its pages have the same one as "hideEffect" and "showEffect". While it
// plays neither page is painted, and snapshots of them move in their place; however it ends, the real page is
// there.
class PageTransition : public Effect {
  KV_OBJECT(PageTransition)
  KV_MEMBER(PageMotion, motion, setMotion, PageMotion::Fade)
  KV_MEMBER(int, numColumns, setNumColumns, 4)  // of the grids
  // "horizontal" or "vertical"; a slide also knows "left", "right", "up" and "down".
  KV_MEMBER(QString, direction, setDirection, QStringLiteral("horizontal"))

 protected:
  void playFor(Component& page, Trigger trigger) override;
  std::unique_ptr<Look> lookOf(Node& page, Trigger trigger) const override;

 private:
  WeakRef<Component> leaving_;  // from its hiding until the next page is shown
};

}  // namespace sarvik
