#pragma once

#include "core/observable_list.h"

namespace sarvik {

// Where a link to another widget, or the end of a duct, connects; in the widget's own coordinates.
class SnappingPoint : public Object {
  KV_OBJECT(SnappingPoint)
  KV_MEMBER(double, x, setX, 0)
  KV_MEMBER(double, y, setY, 0)
  KV_MEMBER(bool, saved, setSaved, true)

 public:
  explicit SnappingPoint(double x = 0, double y = 0) : x_(x), y_(y) {}

  static double distance(const SnappingPoint& a, const SnappingPoint& b);
  Ref<SnappingPoint> add(const SnappingPoint& other) const;
};

// A component with such points. Links name them by their index.
class ISnapping {
 public:
  static const ClassInfo& staticClass();
  virtual ~ISnapping() = default;

  virtual Ref<ObservableList> snappingPoints() const = 0;  // none without any
  virtual void setSnappingPoints(const Ref<ObservableList>& points) = 0;
};

}  // namespace sarvik
