#pragma once

#include "core/event.h"

namespace sarvik {

// "childChange": a dock container's children, its selection or a tab's label have changed.
class ChildChangeEvent : public Event {
  KV_OBJECT(ChildChangeEvent)
  KV_MEMBER(QString, newTitle, setNewTitle, "")  // what its panel should show

 public:
  explicit ChildChangeEvent(Name type = "childChange"_n, bool bubbles = false, bool cancelable = false)
      : Event(type, bubbles, cancelable) {}

  Ref<Event> clone() const override;
};

}  // namespace sarvik
