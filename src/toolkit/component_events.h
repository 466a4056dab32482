#pragma once

#include "core/event.h"

namespace sarvik {

// "resize": the component has another size; the old one comes along.
class ResizeEvent : public Event {
  KV_OBJECT(ResizeEvent)

 public:
  ResizeEvent() : ResizeEvent(0, 0) {}
  ResizeEvent(double oldWidth, double oldHeight)
      : Event("resize"_n), oldWidth_(oldWidth), oldHeight_(oldHeight) {}
  double oldWidth() const { return oldWidth_; }
  double oldHeight() const { return oldHeight_; }
  Ref<Event> clone() const override { return make<ResizeEvent>(oldWidth_, oldHeight_); }

 private:
  double oldWidth_;
  double oldHeight_;
};

}  // namespace sarvik
