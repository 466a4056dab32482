#pragma once

#include "dashboard/contracts/idock_parts.h"
#include "toolkit/container.h"

namespace sarvik {

class DockFinder;

// A divided box of the docked layout: it holds panels and boxes of the other direction.
class IDockableDividedBox : public IDockHolder {
 public:
  static const ClassInfo& staticClass();

  // Chooses the range of children beside which a panel would dock, and returns where its hint lies.
  virtual QRectF getHintArea(const DockFinder& finder, const Node& space) = 0;
  virtual void orginize() = 0;
  virtual void updatedIncludeInLayout(Component* child) = 0;  // it left or rejoined the layout; may be none
  virtual Container* getAdvancedSingleArea() const = 0;       // the child when the range covers only one
};

}  // namespace sarvik
