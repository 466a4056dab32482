#pragma once

#include "core/clock.h"
#include "core/watch.h"
#include "toolkit/calendar/model/calendar_data_provider.h"
#include "toolkit/calendar/views/day_grid.h"
#include "toolkit/calendar/views/month_grid.h"
#include "toolkit/container.h"
#include "toolkit/controls/buttons/button.h"

namespace sarvik {

class GestureEvent;

enum class CalendarForm : uint8_t { Automatic, Day, Week, Month };  // Automatic: a week where there is room
KV_ENUM(CalendarForm, "auto", "day", "week", "month");

// The events of a day, a week or a month, below a bar that turns the pages; so does a swipe. It changes no
// event itself: taps go to its item editor.
class CalendarView : public CalendarSheet {
  KV_OBJECT(CalendarView)
  KV_MEMBER_THEN(CalendarForm, mode, setMode, refresh, CalendarForm::Automatic)
  KV_MEMBER_THEN(Date, date, setDate, refresh, Date{unset})           // a day in view; unset: always today
  KV_MEMBER(Ref<Object>, itemEditor, setItemEditor)                   // an ICalendarItemEditor
  KV_MEMBER(Ref<CalendarItemSet>, currentItemSet, setCurrentItemSet)  // whose free time can be tapped

 public:
  CalendarView();

  CalendarDataProvider* dataProvider() const { return provider_; }
  void setDataProvider(CalendarDataProvider* provider);
  int timeStep() const { return timeStep_; }  // minutes
  void setTimeStep(int minutes);
  int firstDayOfWeek() const { return firstDayOfWeek_; }  // 0 for Sunday; the locale's at first
  void setFirstDayOfWeek(int day);
  int minimalDaysInFirstWeek() const { return minimalDaysInFirstWeek_; }
  void setMinimalDaysInFirstWeek(int days);
  const ClassInfo& dayEventRenderer() const { return *dayEventRenderer_; }
  void setDayEventRenderer(const ClassInfo& type);  // only an EventRenderer is taken

  void refresh();
  void turn(int pages);
  void showDay(QDate day);

  // --- what is in view ---
  CalendarForm form() const;  // never Automatic
  QDate shownDay() const;
  QDate firstDay() const;
  int dayCount() const;
  int weekNumber(QDate day) const;
  std::vector<Occurrence> shownItems() const;
  DayGrid& dayGrid() const { return *dayGrid_; }
  MonthGrid& monthGrid() const { return *monthGrid_; }

 protected:
  void styleChanged(Name name) override;
  void commitProperties() override;
  void measure() override { setMeasured(640, 480); }
  void draw(QSizeF size) override;

 private:
  Ref<Button> addButton(const QString& label, std::function<void()> act);
  QDate weekStart(QDate day) const;
  QString title() const;
  double placeBar(double width);  // returns its height
  void fitHours(double room);
  void swiped(GestureEvent& event);
  void followClock();

  Ref<CalendarDataProvider> provider_;
  const ClassInfo* dayEventRenderer_ = &EventRenderer::staticClass();
  int timeStep_ = 30, firstDayOfWeek_, minimalDaysInFirstWeek_;

  Ref<Button> back_, forward_, today_;
  std::vector<Ref<Button>> forms_;  // day, week, month
  const Ref<DayHeads> heads_ = make<DayHeads>(this);
  const Ref<DayGrid> dayGrid_ = make<DayGrid>(this);
  const Ref<MonthGrid> monthGrid_ = make<MonthGrid>(this);
  Ref<Container> hours_;
  Subscription scrolling_;
  PendingCall nextMinute_;
};

}  // namespace sarvik
