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
    enum Kind : uint8_t { Relativize, RelativizeHosts, Unrelativize, Replace } kind;
    QString find;
    QString replacement;
    int operations = 0;

    bool isMove() const;  // of a component ord, and all that lies under it, to another place
    void run(Container& child) const;
  };
  void remember(const Step& step, bool isPending);
  bool covers(const Step& step);

  std::vector<Step> steps_;
};

}  // namespace sarvik
