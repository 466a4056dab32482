#pragma once

#include "core/function.h"
#include "toolkit/controls/rule.h"
#include "toolkit/controls/styled_node.h"
#include "toolkit/sliders/ranged_control.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

class KeyboardEvent;
class PointerEvent;

// A thumb on a track, with the minimum at the left or at the bottom. It can be grabbed anywhere in the
// control. Without `liveDragging` the value changes when it is let go. Writing `value`, also the same again,
// puts a thumb back that nobody holds.
class Slider : public RangedControl {
  KV_OBJECT(Slider)
  KV_MEMBER_THEN(RuleDirection, direction, setDirection, invalidateLayout, RuleDirection::Horizontal)
  KV_MEMBER(double, snapInterval, setSnapInterval, 0)
  KV_MEMBER(bool, liveDragging, setLiveDragging, false)
  KV_MEMBER(bool, allowTrackClick, setAllowTrackClick, true)
  KV_MEMBER(bool, magnetic, setMagnetic, false)              // a tick near the thumb pulls it
  KV_MEMBER(bool, smoothMovement, setSmoothMovement, false)  // the held thumb does not jump from step to step
  KV_MEMBER_THEN(double, tickInterval, setTickInterval, invalidateLayout, 0)
  KV_MEMBER_THEN(Ref<List>, tickValues, setTickValues, invalidateLayout)
  KV_MEMBER_THEN(Ref<List>, labels, setLabels, invalidateLayout)  // spread evenly along the track
  KV_MEMBER(bool, showDataTip, setShowDataTip, true)
  KV_MEMBER(Ref<Function>, dataTipFormatFunction, setDataTipFormatFunction)

 public:
  Slider();

  void setValue(double value) override;
  void setEnabled(bool enabled) override;
  bool isDragged() const { return dragged_.has_value(); }
  QRectF thumbRect() const;
  bool containsPoint(QPointF local) const override { return QRectF(QPointF(), ownSize()).contains(local); }

 protected:
  void commitProperties() override;
  void measure() override;
  void updateDisplay(QSizeF size) override;
  void styleChanged(Name name) override;
  virtual QString dataTipText(double value) const;

 private:
  bool isVertical() const { return direction_ == RuleDirection::Vertical; }
  QSizeF turned(QSizeF size) const { return isVertical() ? size.transposed() : size; }
  QRectF rectAt(double along, double length, double across, double thickness) const;
  std::vector<double> ticks() const;
  double labelRoom() const;
  double roomBeforeTrack() const;
  double trackLine() const;
  double endMargin() const;
  double placeOf(double value) const;
  double valueAt(double place) const;
  double pointerPlace(QPointF stagePoint) const;
  void makeLabels();
  void placeLabels();
  void drawMarks();

  void pressed(PointerEvent& event);
  void pointerMoved(PointerEvent& event);
  void released();
  void dragTo(double place);
  void endDrag();
  void setHovered(bool hovered);
  void keyPressed(KeyboardEvent& event);
  void showTip();

  StyledNode track_{Layer::Behind};
  StyledNode thumb_{Layer::Above};
  Ref<Shape> marks_;
  std::vector<Ref<TextField>> labelFields_;
  std::optional<double> dragged_;
  double heldAt_ = 0;      // the value at which the held thumb stands
  double grabOffset_ = 0;  // of the pointer from the thumb's middle
  double lag_ = 0;         // of a thumb that slides to its place
  bool isHovered_ = false;
  WeakRef<Node> tip_;
};

class HSlider : public Slider {
  KV_OBJECT(HSlider)
};

class VSlider : public Slider {
  KV_OBJECT(VSlider)

 public:
  VSlider() { setDirection(RuleDirection::Vertical); }
};

}  // namespace sarvik
