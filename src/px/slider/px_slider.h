#pragma once

#include "px/widgets/px_widget.h"
#include "toolkit/sliders/slider.h"

namespace sarvik {

// Shows a number on a slider. The user can move the thumb, of which it tells by the slider's events; `value`
// stays, and no point is written. It is grey and without a thumb until its point has answered.
class PxSlider : public PxWidget {
  KV_OBJECT(PxSlider)
  KV_MEMBER_THEN(QString, orientation, setOrientation, invalidateProperties,
                 PxOrientation::ORIENTATION_HORIZONTAL)
  KV_MEMBER_THEN(double, increment, setIncrement, invalidateProperties, 1)
  KV_MEMBER_THEN(double, min, setMin, invalidateProperties, 0)
  KV_MEMBER_THEN(double, max, setMax, invalidateProperties, 100)
  KV_MEMBER_THEN(QString, thumbBrush, setThumbBrush, brushChanged)
  KV_MEMBER_THEN(QString, trackBrush, setTrackBrush, brushChanged)

 public:
  PxSlider();
  void registerSetters() override;

  double value() const { return value_; }
  void setValue(double value);  // the same again puts the thumb back
  Slider* content() const { return content_; }
  void setEnabled(bool enabled) override;

 protected:
  void commitProperties() override;
  void measure() override { measureAround(*content_); }
  void updateDisplay(QSizeF size) override;

 private:
  bool awaitsPoint() const;
  void brushChanged();
  void forward(Event& event) { dispatch(event.type()); }

  Ref<Slider> content_ = make<Slider>();
  double value_ = 50;
  bool isSample_ = true;
  bool valueChanged_ = true;
  bool brushChanged_ = false;
};

}  // namespace sarvik
