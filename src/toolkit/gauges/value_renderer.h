#pragma once

#include "toolkit/gauges/gauge_element.h"

namespace sarvik {

// Shows one value on the gauge's scale, and glides from one value to the next.
//
// An editable one follows the pointer, in the scale's steps when `editMode` is "discrete". It is seized by
// its "shape" or anywhere in its "area", and sends "change" on release; with `liveDragging`, for each new
// value.
class ValueRenderer : public GaugeElement {
  KV_OBJECT(ValueRenderer)
  KV_MEMBER(bool, editable, setEditable, false)
  KV_MEMBER(QString, editMode, setEditMode, "discrete")
  KV_MEMBER(QString, mouseMode, setMouseMode, "shape")
  KV_MEMBER(bool, liveDragging, setLiveDragging, false)

 public:
  ValueRenderer();

  const Value& value() const { return value_; }
  void setValue(const Value& value);  // the first one and none show at once

  double shownFraction() const;  // of the scale, also halfway through a move
  bool isMoving() const { return progress_ < 1; }
  bool isDragged() const { return isDragged_; }

 protected:
  bool isSeizedAnywhere() const { return editable_ && mouseMode_ == u"area"; }
  virtual double fractionAt(QPointF local) const = 0;  // of the scale

 private:
  void seize(Event& press);
  void dragToPointer();
  void release();
  void tellOfDrag();

  bool isDragged_ = false;
  Value told_;  // what listeners know of a value that is being dragged
  Value value_ = nullptr;
  double startFraction_ = 0;
  double progress_ = 1;
};

}  // namespace sarvik
