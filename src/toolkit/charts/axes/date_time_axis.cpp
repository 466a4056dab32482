/*
 * Places dates as milliseconds on a numeric axis and labels them at calendar steps in UTC or local
 * time. findRange() settles the bounds and empties the label cache; getLabels() then tries steps
 * through labelsAt(), which fills that cache, until the labels stand clear of each other. The
 * texts come from the virtual format methods, chosen by the unit of the step, unless a label
 * function replaces them.
 */
#include "toolkit/charts/axes/date_time_axis.h"

#include <QDateTime>
#include <QLocale>

#include "core/class_info.h"
#include "core/clock.h"
#include "core/stored_unless.h"
#include "platform/locale.h"

namespace sarvik {

namespace {

// In milliseconds, on both sides of zero; times beyond it have no place on the axis.
constexpr double farthestTime = 8e15;

double timeOf(const Value& value) {
  double time = value.isDate() ? value.date().time : chartNumber(value);
  // Text is read as an ISO date only when it is no number. NaN fails the comparison below and
  // comes out as unset.
  if (std::isnan(time) && value.isText())
    if (const QDateTime read = QDateTime::fromString(value.toText(), Qt::ISODateWithMs); read.isValid())
      time = double(read.toMSecsSinceEpoch());
  return std::abs(time) <= farthestTime ? time : unset;
}

Value dateOrNone(double time) {
  return std::isnan(time) ? Value(nullptr) : Value(Date{time});
}

// The day depends on the zone: 23:30 in UTC is already the next day in a zone one hour ahead.
QDate dayOf(Date date, Zone zone) {
  const Calendar fields = calendarOf(date, zone);
  return {fields.year, fields.month, fields.day};
}

}  // namespace

// Redefines both bounds as dates over the numbers that the numeric axis keeps. A bound that was
// not assigned is left out when stored, though reading it still gives the one in use.
KV_REGISTER(DateTimeAxis, NumericAxis, "mx.charts")
    .element("mx", "DateTimeAxis")
    .property(
        "minimum", [](const DateTimeAxis& axis) { return dateOrNone(axis.minimum()); },
        [](DateTimeAxis& axis, const Value& date) { axis.setMinimum(timeOf(date)); })
    .changes("minimumChange")
    .everyWrite()
    .with(storedUnless<NumericAxis>([](const NumericAxis& it) { return std::isnan(it.assignedMinimum()); }))
    .property(
        "maximum", [](const DateTimeAxis& axis) { return dateOrNone(axis.maximum()); },
        [](DateTimeAxis& axis, const Value& date) { axis.setMaximum(timeOf(date)); })
    .changes("maximumChange")
    .everyWrite()
    .with(storedUnless<NumericAxis>([](const NumericAxis& it) { return std::isnan(it.assignedMaximum()); }));

double DateTimeAxis::numberOf(const Value& value) const {
  if (!parseFunction()) return timeOf(value);
  // The reference holds the function while it runs, even if it replaces itself on the axis.
  return timeOf(Ref(parseFunction())->invoke({value}));
}

double DateTimeAxis::slotSpan(const DataExtent& extent) const {
  // Stated units win over the samples: "minutes" with an interval of 15 gives 900000. An interval
  // that is unset, zero or negative counts as 1.
  if (const auto unit = enumFromText<TimeUnit>(dataUnits_))
    return std::min(TimeStep{*unit}.milliseconds() * (dataInterval_ > 0 ? dataInterval_ : 1), farthestTime);
  // One sample alone has no spacing, which leaves it infinite; its column is then a day wide.
  return std::isfinite(extent.spacing) ? extent.spacing : TimeStep{TimeUnit::Days}.milliseconds();
}

NumericAxis::Range DateTimeAxis::findRange(const DataExtent& given) {
  const double hour = TimeStep{TimeUnit::Hours}.milliseconds();
  // Cached labels hold positions within the old bounds and texts of the old settings.
  labelsOfSteps_.clear();
  DataExtent extent = given;
  if (extent.isEmpty()) {
    // Without data the axis shows 24 hours up to the next full hour: at 10:20 UTC it ends at
    // 11:00.
    const double end = std::ceil(wallTime() / hour) * hour;
    extent = {.minimum = end - 24 * hour, .maximum = end};
  }
  edge_ = extent.needsSlots ? slotSpan(extent) / 2 : 0;
  const Range range = rangeOf(extent, hour);
  // The limits differ by an hour, so bounds that both lie beyond one end still leave an hour
  // between them.
  return {std::clamp(range.from, -farthestTime, farthestTime - hour),
          std::clamp(range.to, hour - farthestTime, farthestTime)};
}

std::vector<AxisLabel> DateTimeAxis::labelsAt(const TimeStep& step) {
  const std::pair key(step.unit, step.count);
  if (const auto known = labelsOfSteps_.find(key); known != labelsOfSteps_.end()) return known->second;
  // The edges are taken off first, so that room for columns does not count as another day. Hourly
  // columns from 0:00 to 23:00 make the axis begin at 23:30 the day before, yet the samples lie on
  // one day and midnight keeps its time.
  const bool showsDays = step.unit < TimeUnit::Days && step.unit >= TimeUnit::Minutes && marksDays() &&
                         dayOf({range().from + edge_}, zone()) != dayOf({range().to - edge_}, zone());
  std::vector<AxisLabel> labels;
  Value previous;
  for (const double time : step.instants(range().from, range().to, zone(), firstDay())) {
    const Date date{time};
    const Calendar fields = calendarOf(date, zone());
    const bool isDay = showsDays && fields.hour == 0 && fields.minute == 0;
    labels.push_back(
        {positionOf(time), labelText(date, previous, format(date, isDay ? TimeUnit::Days : step.unit))});
    previous = date;
  }
  return labelsOfSteps_[key] = labels;
}

AxisLabelSet DateTimeAxis::getLabels(double length) {
  const double span = range().to - range().from;
  const auto pitchOf = [&](const TimeStep& step) { return step.milliseconds() / span * length; };
  const std::optional<TimeUnit> unit = enumFromText<TimeUnit>(labelUnits_);
  AxisLabelSet set;
  // A unit with an interval of 1 or more is used as it is, even if labels overlap, while they are
  // 2 pixels apart. Hours over 30 days on 600 pixels are 0.83 apart, so the round steps below take
  // over.
  if (const TimeStep asked{unit.value_or(TimeUnit()), interval() >= 1 ? int(std::min(interval(), 1e5)) : 0};
      unit && pitchOf(asked) >= 2) {
    set.labels = labelsAt(asked);
  } else {
    // A unit that was asked for holds as long as some round number of it fits.
    const double closest = room().format.size * (room().isVertical ? 1 : 2);
    for (const TimeStep& step : roundTimeSteps()) {
      // Steps that are too close are dropped before any label is made: with a font size of 12 that
      // is under 24 pixels along a horizontal axis and 12 along a vertical one.
      if ((unit && step.unit < *unit) || !(pitchOf(step) >= std::max(closest, 2.0))) continue;
      std::vector<AxisLabel> labels = labelsAt(step);
      // A coarse step may have no instant in range, as months have none between 3 and 20 May; the
      // labels of the step before then stay, even if tight.
      if (labels.empty() && !set.labels.empty()) break;
      set.labels = std::move(labels);
      if (labelsFit(set.labels, length, unit ? 0 : 0.3)) break;
    }
  }
  for (const AxisLabel& label : set.labels) set.ticks.push_back(label.position);
  return set;
}

// The comparisons need TimeUnit to run from the finest unit to the coarsest.
QString DateTimeAxis::format(Date date, TimeUnit unit) const {
  if (unit == TimeUnit::Milliseconds) return formatMilliseconds(date);
  if (unit == TimeUnit::Seconds) return formatSeconds(date);
  if (unit <= TimeUnit::Hours) return formatMinutes(date);
  if (unit <= TimeUnit::Weeks) return formatDays(date);
  return unit == TimeUnit::Months ? formatMonths(date) : formatYears(date);
}

// With as much of the time as it has.
QString DateTimeAxis::formatForScreen(const Value& value) const {
  const Date date{timeOf(value)};
  if (std::isnan(date.time)) return QStringLiteral("");
  const Calendar fields = calendarOf(date, zone());
  const QString day = formatDays(date);
  // The time is written by this class's own methods, even where a subclass overrides them for
  // labels, while the day above does go through the override. Milliseconds are not shown.
  if (fields.second != 0) return day + u' ' + DateTimeAxis::formatSeconds(date);
  return fields.hour == 0 && fields.minute == 0 ? day : day + u' ' + DateTimeAxis::formatMinutes(date);
}

QString DateTimeAxis::formatMilliseconds(Date date) const {
  return formatDate(date, hasHalfDays() ? "h:mm:ss.SSS a" : "HH:mm:ss.SSS", zone());
}

QString DateTimeAxis::formatSeconds(Date date) const {
  return formatDate(date, hasHalfDays() ? "h:mm:ss a" : "HH:mm:ss", zone());
}

QString DateTimeAxis::formatMinutes(Date date) const {
  return formatDate(date, hasHalfDays() ? "h:mm a" : "HH:mm", zone());
}

QString DateTimeAxis::formatDays(Date date) const {
  return QLocale().toString(dayOf(date, zone()), QLocale::ShortFormat);
}

QString DateTimeAxis::formatMonths(Date date) const {
  return QLocale().toString(dayOf(date, zone()), u"MMM yyyy");
}

QString DateTimeAxis::formatYears(Date date) const {
  return QString::number(calendarOf(date, zone()).year);
}

}  // namespace sarvik
