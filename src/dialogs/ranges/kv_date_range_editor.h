#pragma once

#include "dialogs/ranges/date_range_popup.h"
#include "gauges/indicators/kv_text_indicator.h"
#include "runtime/dates/date_range_util.h"

namespace sarvik {

// Shows a range expression on a dashboard, steps it back and forth, and lets the user pick another one.
// Histories and queries are bound to its forms. Every write of `value` sends "change".
class KvDateRangeEditor : public KvTextIndicator {
  KV_OBJECT(KvDateRangeEditor)
  // The kinds of range that the drop-down offers.
  KV_MEMBER(bool, showDay, setShowDay, true)
  KV_MEMBER(bool, showWeek, setShowWeek, true)
  KV_MEMBER(bool, showMonth, setShowMonth, true)
  KV_MEMBER(bool, showYear, setShowYear, true)
  KV_MEMBER(bool, showRange, setShowRange, true)
  KV_MEMBER(bool, showFullTime, setShowFullTime, true)
  KV_MEMBER(bool, showRelative, setShowRelative, true)
  // These follow `value` and the calendar.
  KV_MEMBER(QString, prevValue, setPrevValue)
  KV_MEMBER(QString, nextValue, setNextValue)
  KV_MEMBER(QString, valueSkyspark, setValueSkyspark)
  KV_MEMBER(QString, valueNiagara, setValueNiagara)

 public:
  KvDateRangeEditor();
  ~KvDateRangeEditor() override { closeDropDown(); }

  const QString& value() const { return value_; }
  void setValue(const QString& expression);  // none counts as the empty one
  // Triggers: true steps once, and is false again a frame later.
  bool prev() const { return prev_; }
  void setPrev(bool prev) { trigger(prev_, prev, "prev"_n, &DateRangeUtil::getPrevRange); }
  bool next() const { return next_; }
  void setNext(bool next) { trigger(next_, next, "next"_n, &DateRangeUtil::getNextRange); }

  DateRangePopup* dropDown() const { return dropDown_; }  // none before it is first opened
  bool containsPoint(QPointF local) const override { return QRectF(QPointF(), ownSize()).contains(local); }

 private:
  using Step = QString (DateRangeUtil::*)(const QString&) const;

  void trigger(bool& flag, bool value, Name name, Step step);
  void showDates();
  void followClock();
  void leaveStage();
  void openDropDown();
  void closeDropDown();

  QString value_;
  QString shownDates_;  // the text as it was last made from `value`
  bool prev_ = false, next_ = false;
  Ref<DateRangePopup> dropDown_;
};

}  // namespace sarvik
