#pragma once

#include "toolkit/gauges/gauge_element.h"

namespace sarvik {

// Shows one value on the gauge's scale, and glides from one value to the next.
class ValueRenderer : public GaugeElement {
  KV_OBJECT(ValueRenderer)
  // Documents carry these; no gauge of a dashboard lets its values be dragged.
  KV_MEMBER(bool, editable, setEditable, false)
  KV_MEMBER(QString, editMode, setEditMode, "discrete")
  KV_MEMBER(QString, mouseMode, setMouseMode, "shape")
  KV_MEMBER(bool, liveDragging, setLiveDragging, false)

 public:
  const Value& value() const { return value_; }
  void setValue(const Value& value);  // the first one and none show at once

  double shownFraction() const;  // of the scale, also halfway through a move
  bool isMoving() const { return progress_ < 1; }

 private:
  Value value_ = nullptr;
  double startFraction_ = 0;
  double progress_ = 1;
};

}  // namespace sarvik
