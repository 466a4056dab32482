#pragma once

#include "core/event.h"

namespace sarvik {

// "dividerPress", "dividerDrag", "dividerRelease": which divider of a box, and how far it has gone.
class DividerEvent : public Event {
  KV_OBJECT(DividerEvent)

 public:
  DividerEvent() = default;
  DividerEvent(Name type, int index, double delta) : Event(type), index_(index), delta_(delta) {}

  int dividerIndex() const { return index_; }
  double delta() const { return delta_; }
  Ref<Event> clone() const override { return make<DividerEvent>(type(), index_, delta_); }

 private:
  int index_ = -1;
  double delta_ = 0;
};

}  // namespace sarvik
