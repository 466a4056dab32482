/*
 * Moves a share to 0 or 1, at once or by a tween keyed to the owner, and reports each value
 * through the callback.
 */
#include "viewer/controls/reveal.h"

#include "toolkit/effects/tween.h"

namespace sarvik {

void Reveal::jumpTo(bool shown) {
  Tween::cancel(&owner_);
  setShare(shown ? 1 : 0);
}

void Reveal::slideTo(bool shown, double milliseconds, const QString& easingName) {
  const double goal = shown ? 1 : 0;
  // Already there: jumpTo still cancels a running slide and reports the share.
  if (share_ == goal) return jumpTo(shown);
  // Lets the owner answer to the new direction before the first frame.
  setShare(share_);
  Tween::start(&owner_, milliseconds,
               {{.member = "revealed"_n,
                 .to = goal,
                 .read = [this] { return share_; },
                 .write = [this](double share) { setShare(share); }}},
               {.easing = easing(easingName), .onEnd = [this, goal] { setShare(goal); }});
}

void Reveal::setShare(double share) {
  share_ = share;
  show_(share);
}

}  // namespace sarvik
