#pragma once

#include "core/observable_list.h"

namespace sarvik {

class ResizeEvent;

// A widget that may stretch like a duct, whose ends keep their shape and their snapping points.
class IResizableDuct {
 public:
  static const ClassInfo& staticClass();
  virtual ~IResizableDuct() = default;

  virtual bool getDuctMode() const = 0;  // whether it stretches so now
  // Moves the points that lie on the stretched ends. The container calls it once a burst of resizes has
  // ended, with the first of them.
  virtual void adjustSnappingPoints(const Ref<ObservableList>& points, const ResizeEvent& firstResize) = 0;
};

}  // namespace sarvik
