#include "toolkit/effects/move.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(Move, Effect, "");

std::vector<Effect::Change> Move::changesOf(const Node& target, Trigger) const {
  std::vector<Change> changes;
  auto add = [&changes](Name member, double present, double from, double to, double by) {
    if (std::isnan(from) && std::isnan(to) && std::isnan(by)) return;
    if (std::isnan(from)) from = !std::isnan(to) && !std::isnan(by) ? to - by : present;
    if (std::isnan(to)) to = std::isnan(by) ? present : from + by;
    changes.push_back({member, from, to});
  };
  add("x"_n, target.x(), xFrom(), xTo(), xBy());
  add("y"_n, target.y(), yFrom(), yTo(), yBy());
  return changes;
}

}  // namespace sarvik
