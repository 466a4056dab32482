/*
 * Turns the pages of a stack at intervals. Changed settings lead to checkCycling, which drops the
 * pending tick and starts a fresh period if all conditions hold. Each tick orders the next one and
 * then selects a page.
 */
#include "containers/page_cycle.h"

#include "core/rest.h"
#include "runtime/application_mode.h"

namespace sarvik {

void PageCycle::setAutocyclingDelay(double seconds) {
  delay_ = seconds;
  checkCycling();
}

void PageCycle::setAutocyclingEnabled(bool enabled) {
  enabled_ = enabled;
  checkLater();
}

void PageCycle::setAutocyclingType(const QString& type) {
  type_ = type;
  checkLater();
}

void PageCycle::checkLater() {
  // Off the stage nothing is lost: the stack checks again when it is added.
  if (stack_.stage()) stack_.callLater([this] { checkCycling(); });
}

void PageCycle::checkCycling() {
  stopCycling();
  // Written as a negation, the test of the delay also stops at NaN.
  if (!enabled_ || isEditMode() || !stack_.stage() || !(delay_ > 0)) return;
  if (stack_.selectedIndex() < 0 && stack_.numChildren() > 0) stack_.setSelectedIndex(0);
  isForward_ = true;
  awaitTick();
}

void PageCycle::awaitTick() {
  constexpr double longest = std::numeric_limits<int>::max();
  tick_ = Rest::after(std::clamp(delay_ * 1000, Frames::interval, longest), &stack_, [this] {
    // Ordered before the page turns, so that whatever the turn sets off can still cancel it.
    awaitTick();
    turnPage();
  });
}

void PageCycle::turnPage() {
  int index = stack_.selectedIndex();
  // There and back again passes every page.
  for (int step = 0; step < 2 * stack_.numChildren(); ++step) {
    index = getNextItemIndex(index);
    if (isInCycle(*stack_.getChildAt(index))) return stack_.setSelectedIndex(index);
  }
}

int PageCycle::getNextItemIndex(int index) {
  const int last = stack_.numChildren() - 1;
  if (last == 0 || index < 0) return 0;
  if (type_ == u"circle") return index >= last ? 0 : index + 1;
  if (type_ != u"pendulum") return 0;
  // The direction flips at the ends: three pages give 0, 1, 2, 1, 0.
  if (index == 0 || index >= last) isForward_ = index == 0;
  return std::min(index, last) + (isForward_ ? 1 : -1);
}

}  // namespace sarvik
