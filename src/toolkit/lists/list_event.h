#pragma once

#include "toolkit/component.h"

namespace sarvik {

// "change", "itemClick", "itemDoubleClick", "itemRollOver", "itemRollOut", "itemEditBegin", "itemEditEnd".
class ListEvent : public Event {
  KV_OBJECT(ListEvent)

 public:
  ListEvent() = default;
  explicit ListEvent(Name type) : Event(type, false, true) {}

  int rowIndex = -1;
  int columnIndex = 0;
  Value item;
  Ref<Component> itemRenderer;  // none while the row is not in view
  QString text;                 // that an edit ends with

  Ref<Event> clone() const override;
};

}  // namespace sarvik
