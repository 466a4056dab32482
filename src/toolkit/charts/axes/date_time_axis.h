#pragma once

#include <map>

#include "core/calendar.h"
#include "toolkit/charts/axes/numeric_axis.h"
#include "toolkit/charts/axes/time_steps.h"

namespace sarvik {

// By name its bounds are dates. Units are "milliseconds", "seconds", "minutes", "hours", "days", "weeks",
// "months" and "years"; any other text is automatic.
class DateTimeAxis : public NumericAxis {
  KV_OBJECT(DateTimeAxis)
  KV_MEMBER_THEN(bool, displayLocalTime, setDisplayLocalTime, invalidateLabels, false)
  KV_MEMBER_THEN(QString, labelUnits, setLabelUnits, invalidateLabels)
  KV_MEMBER_THEN(QString, dataUnits, setDataUnits, invalidateLabels)
  KV_MEMBER_THEN(double, dataInterval, setDataInterval, invalidateLabels, unset)

 public:
  double numberOf(const Value& value) const override;
  Value valueOfNumber(double number) const override { return Date{number}; }
  QString formatForScreen(const Value& value) const override;
  double baseNumber() const override { return range().from; }
  AxisLabelSet getLabels(double length) override;
  Zone zone() const { return displayLocalTime_ ? Zone::Local : Zone::Utc; }

 protected:
  Range findRange(const DataExtent& extent) override;
  double slotSpan(const DataExtent& extent) const override;

  // The text of a label, by the unit of the labels. Among hours and minutes, midnight is labelled as a day
  // when marksDays() and the axis spans more than one.
  virtual QString formatMilliseconds(Date date) const;  // these begin with the hour and a colon
  virtual QString formatSeconds(Date date) const;
  virtual QString formatMinutes(Date date) const;  // hours too
  virtual QString formatDays(Date date) const;     // weeks too
  virtual QString formatMonths(Date date) const;
  virtual QString formatYears(Date date) const;
  virtual bool marksDays() const { return !parseFunction(); }
  virtual int firstDay() const { return TimeStep::aMonday; }  // from which labels count days and weeks

 private:
  QString format(Date date, TimeUnit unit) const;
  std::vector<AxisLabel> labelsAt(const TimeStep& step);

  std::map<std::pair<TimeUnit, int>, std::vector<AxisLabel>> labelsOfSteps_;  // a layout asks again and again
  double edge_ = 0;  // that columns need beyond the first and the last sample
};

}  // namespace sarvik
