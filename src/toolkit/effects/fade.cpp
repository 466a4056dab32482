/*
 * Makes a fade one change of alpha: from 0 up to the present value on show, down to 0 on hide, and
 * to 1 when simply played.
 */
#include "toolkit/effects/fade.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(Fade, Effect, "");

std::vector<Effect::Change> Fade::changesOf(const Node& target, Trigger trigger) const {
  const double present = target.alpha();
  const double from = trigger == Trigger::Show ? 0 : present;
  const double to = trigger == Trigger::Show ? present : trigger == Trigger::Hide ? 0 : 1;
  return {{"alpha"_n, given(alphaFrom(), from), given(alphaTo(), to)}};
}

}  // namespace sarvik
