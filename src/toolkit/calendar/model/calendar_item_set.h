#pragma once

#include "toolkit/calendar/model/calendar_item.h"

namespace sarvik {

class CalendarDataProvider;
class CalendarView;

struct ItemSetColors {
  uint32_t accent, ground, text;

  static ItemSetColors of(uint32_t color);  // the text can be read on the ground, whatever the colour
};

// Events that belong together, and are shown or hidden together.
class CalendarItemSet : public Object {
  KV_OBJECT(CalendarItemSet)
  KV_MEMBER(QString, name, setName)
  KV_MEMBER(bool, readOnly, setReadOnly, false)
  KV_MEMBER_THEN(bool, visible, setVisible, refreshView, true)
  KV_MEMBER(bool, changed, setChanged, false)

 public:
  CalendarItemSet();
  ~CalendarItemSet() override;

  const std::vector<Ref<CalendarItem>>& items() const { return items_; }
  virtual void addItem(CalendarItem* item);  // takes it out of its former set
  virtual void removeItem(CalendarItem* item);
  virtual void markChanged() { setChanged(true); }
  std::vector<Occurrence> occurrences(const Period& within) const;

  virtual bool isEditable() const { return !readOnly_; }
  virtual ItemSetColors itemSetColors() const;
  CalendarView* view() const;

 protected:
  void replaceItems(std::vector<Ref<CalendarItem>> items);  // announces none of them
  void refreshView();

 private:
  friend class CalendarDataProvider;
  void tell(Name type, CalendarItem* item);

  std::vector<Ref<CalendarItem>> items_;
  WeakRef<CalendarDataProvider> provider_;
};

}  // namespace sarvik
