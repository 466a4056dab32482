#pragma once

#include "core/event.h"

namespace sarvik {

// About one tab of a bar: "itemClick", "tabClose", "tabUpdated".
class TabEvent : public Event {
  KV_OBJECT(TabEvent)

 public:
  TabEvent() = default;
  TabEvent(Name type, int index, bool cancelable = false) : Event(type, false, cancelable), index_(index) {}

  int index() const { return index_; }
  Ref<Event> clone() const override { return make<TabEvent>(type(), index_, cancelable()); }

 private:
  int index_ = -1;
};

}  // namespace sarvik
