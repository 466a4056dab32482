#pragma once

#include "toolkit/container.h"

namespace sarvik {

// For containers that create content late: what was asked of them meanwhile is done again to each child that
// comes. They tell it of every operation, and whether children are still to come; without any there is
// nothing to remember.
class RelativizationHistory {
 public:
  void relativize(bool hostItemsOnly, bool isPending);
  void unrelativize(bool isPending);
  void findAndReplace(const QString& find, const QString& replacement, int operations, bool isPending);

  bool hasReplacements() const;

  // The names of the new child's values come first, then the operations in their order.
  void replay(Container& child, bool isPending);

 private:
  struct Step {
    std::function<void(Container& child)> run;
    QString replacement;  // null unless the step replaces
  };
  void remember(Step step, bool isPending);

  std::vector<Step> steps_;
};

}  // namespace sarvik
