/*
 * Builds up a list of steps while a container still waits for children, and runs that list on each
 * child handed to replay(). The public operations turn their arguments into a Step and pass it to
 * remember(), which clears the list, folds the step into what is there or appends it. Order
 * matters, as later steps work on what earlier ones left in the child.
 */
#include "dashboard/relativization/relativization_history.h"

#include "dashboard/relativization/display_names.h"
#include "dashboard/relativization/relativization_helper.h"
#include "live/contracts/irelativizable.h"

namespace sarvik {

bool RelativizationHistory::Step::isMove() const {
  return kind == Replace && operations == (FIND_REPLACE_OPERATION_NODE_ORD_STRICT_PATH |
                                           FIND_REPLACE_OPERATION_DATA_STRINCT_PATH);
}

void RelativizationHistory::Step::run(Container& child) const {
  if (kind == Replace)
    RelativizationHelper::findAndReplace(&child, find, replacement, operations);
  else if (kind == Unrelativize)
    RelativizationHelper::unrelativize(&child);
  else
    RelativizationHelper::relativize(&child, kind == RelativizeHosts);
}

void RelativizationHistory::remember(const Step& step, bool isPending) {
  if (!isPending)
    steps_.clear();
  else if (!covers(step))
    steps_.push_back(step);
}

// A dashboard may be saved, and its components moved, for weeks before a child comes, and each step is a walk
// through it. So a way over several places leads straight to the last one, and nothing is done twice.
bool RelativizationHistory::covers(const Step& step) {
  // Making everything absolute undoes the host-only steps directly before it, so they are dropped.
  // Relativize, RelativizeHosts, Unrelativize thus becomes Relativize, Unrelativize.
  if (step.kind == Step::Unrelativize)
    while (!steps_.empty() && steps_.back().kind == Step::RelativizeHosts) steps_.pop_back();
  if (steps_.empty()) return false;
  // Two moves in a row fold into one: A to B followed by B to C is kept as A to C.
  if (Step& last = steps_.back(); step.isMove() && last.isMove() && last.replacement == step.find) {
    last.replacement = step.replacement;
    return true;
  }
  // Moves are passed over in this search, so of Unrelativize, move, Unrelativize the last is
  // dropped. A step of any other kind in between ends it.
  const auto before = std::find_if_not(steps_.rbegin(), steps_.rend(), std::mem_fn(&Step::isMove));
  return (step.kind == Step::RelativizeHosts || step.kind == Step::Unrelativize) && before != steps_.rend() &&
         before->kind == step.kind;
}

void RelativizationHistory::relativize(bool hostItemsOnly, bool isPending) {
  remember({hostItemsOnly ? Step::RelativizeHosts : Step::Relativize, {}, {}}, isPending);
}

void RelativizationHistory::unrelativize(bool isPending) {
  remember({Step::Unrelativize, {}, {}}, isPending);
}

void RelativizationHistory::findAndReplace(const QString& find, const QString& replacement, int operations,
                                           bool isPending) {
  remember({Step::Replace, find, replacement, operations}, isPending);
}

bool RelativizationHistory::hasReplacements() const {
  return std::ranges::count(steps_, Step::Replace, &Step::kind) > 0;
}

void RelativizationHistory::replay(Container& child, bool isPending) {
  RelativizationHelper::updateDisplayNamesOnLoad(&child);
  QString place;
  for (const Step& step : steps_) {
    step.run(child);
    if (step.kind == Step::Replace) place = step.replacement;
  }
  // The last Replace step decides the place. Without one it stays null, and the names set on load
  // are left as they are.
  if (!place.isNull()) RelativizationHelper::resetDisplayNames(&child, place);
  if (!isPending) steps_.clear();
}

}  // namespace sarvik
