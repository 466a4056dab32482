#pragma once

#include "toolkit/charts/axes/axis.h"

namespace sarvik {

class CartesianSeries;

enum class Dimension : uint8_t { Horizontal, Vertical, Radius };
KV_ENUM(Dimension, "h", "v", "radiusAxis");

// The axes that a series is drawn against at present: its own, else its set's, else its chart's.
class DataTransform : public Object {
  KV_OBJECT(DataTransform)

 public:
  explicit DataTransform(CartesianSeries* element = nullptr);

  CartesianSeries* element() const;
  Axis* getAxis(Dimension dimension) const { return axes_[size_t(dimension)]; }
  void setAxis(Dimension dimension, Axis* axis);  // until the series is given another one

 private:
  WeakRef<Object> element_;
  std::array<Ref<Axis>, 3> axes_;
};

}  // namespace sarvik
