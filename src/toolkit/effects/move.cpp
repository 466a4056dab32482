/*
 * Gives a move one change for x and one for y, leaving out an axis with no value set.
 */
#include "toolkit/effects/move.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(Move, Effect, "");

std::vector<Effect::Change> Move::changesOf(const Node& target, Trigger) const {
  std::vector<Change> changes;
  addChange(changes, "x"_n, target.x(), xFrom(), xTo(), xBy());
  addChange(changes, "y"_n, target.y(), yFrom(), yTo(), yBy());
  return changes;
}

}  // namespace sarvik
