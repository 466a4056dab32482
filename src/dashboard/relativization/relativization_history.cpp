#include "dashboard/relativization/relativization_history.h"

#include "dashboard/relativization/display_names.h"
#include "dashboard/relativization/relativization_helper.h"

namespace sarvik {

void RelativizationHistory::remember(Step step, bool isPending) {
  if (isPending)
    steps_.push_back(std::move(step));
  else
    steps_.clear();
}

void RelativizationHistory::relativize(bool hostItemsOnly, bool isPending) {
  remember({[=](Container& child) { RelativizationHelper::relativize(&child, hostItemsOnly); }, {}},
           isPending);
}

void RelativizationHistory::unrelativize(bool isPending) {
  remember({[](Container& child) { RelativizationHelper::unrelativize(&child); }, {}}, isPending);
}

void RelativizationHistory::findAndReplace(const QString& find, const QString& replacement, int operations,
                                           bool isPending) {
  const auto run = [=](Container& child) {
    RelativizationHelper::findAndReplace(&child, find, replacement, operations);
  };
  remember({run, replacement}, isPending);
}

bool RelativizationHistory::hasReplacements() const {
  return std::ranges::any_of(steps_, [](const Step& step) { return !step.replacement.isNull(); });
}

void RelativizationHistory::replay(Container& child, bool isPending) {
  RelativizationHelper::updateDisplayNamesOnLoad(&child);
  QString place;
  for (const Step& step : steps_) {
    step.run(child);
    if (!step.replacement.isNull()) place = step.replacement;
  }
  if (!place.isNull()) RelativizationHelper::resetDisplayNames(&child, place);
  if (!isPending) steps_.clear();
}

}  // namespace sarvik
