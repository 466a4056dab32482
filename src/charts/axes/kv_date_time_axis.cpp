/*
 * A time axis that can lay several periods over each other. `setCompareMode` picks the period,
 * `numberOf` then moves each sample into one fixed stretch of 2000 or 2010 before it is placed,
 * and the format methods drop the parts of a label that this makes meaningless. The date format
 * decides which clock labels and histories use. Comparing also turns off the chart's horizontal
 * zoom, which is reached through the renderer that is the axis's parent.
 */
#include "charts/axes/kv_date_time_axis.h"

#include "charts/axes/kv_axis_renderers.h"
#include "charts/series/kv_series.h"
#include "charts/widgets/kv_column_chart.h"
#include "live/values/value_series.h"
#include "runtime/texts/globalization.h"

namespace sarvik {

KV_REGISTER(KvDateTimeAxis, DateTimeAxis, "com.tolvane.sarvik.components.chartHelpers")
    .element("charthelpers", "KvDateTimeAxis")
    .include([](auto& builder) { KvDateTimeAxis::registerAxis(builder); })
    .property("compareMode", &KvDateTimeAxis::compareMode, &KvDateTimeAxis::setCompareMode)
    .property("sarvikLabelUnits", &KvDateTimeAxis::sarvikLabelUnits, &KvDateTimeAxis::setSarvikLabelUnits)
    .property("sarvikDataUnits", &KvDateTimeAxis::sarvikDataUnits, &KvDateTimeAxis::setSarvikDataUnits)
    .property("sarvikDataInterval", &KvDateTimeAxis::sarvikDataInterval,
              &KvDateTimeAxis::setSarvikDataInterval)
    .property("autodetectDataInterval", &KvDateTimeAxis::autodetectDataInterval,
              [](KvDateTimeAxis&, const Value&) {})
    .transient();

KvDateTimeAxis::KvDateTimeAxis() {
  // Fits the default date format "local", as `clockChanged` runs only when the format changes.
  setDisplayLocalTime(true);
}

ChartBase* KvDateTimeAxis::chart() const {
  const auto* renderer = dynamic_cast<KvAxisRenderer*>(parent());
  return renderer ? renderer->getChart() : nullptr;
}

// --- units and clock ---

void KvDateTimeAxis::setSarvikLabelUnits(const QString& units) {
  // The toolkit gets an empty text for "auto", while the member keeps the word, so that reading
  // the property gives back what was written.
  setLabelUnits(units == u"auto" ? QString() : units);
  assign(sarvikLabelUnits_, units, "sarvikLabelUnits"_n);
}

void KvDateTimeAxis::setSarvikDataUnits(const QString& units) {
  setDataUnits(units == u"auto" ? QString() : units);
  assign(sarvikDataUnits_, units, "sarvikDataUnits"_n);
}

void KvDateTimeAxis::setSarvikDataInterval(double interval) {
  setDataInterval(interval);
  assign(sarvikDataInterval_, interval, "sarvikDataInterval"_n);
}

bool KvDateTimeAxis::autodetectDataInterval() const {
  const auto* columns = dynamic_cast<KvColumnChart*>(chart());
  // A chart that is no column chart, or no chart at all, counts as detecting the interval.
  return !columns || columns->autodetectDataInterval();
}

void KvDateTimeAxis::clockChanged() {
  // "server" shows local time too; its difference lies in the format passed to the histories
  // below.
  setDisplayLocalTime(!isUtc());
  for (const Ref<DataTransform>& transform : transforms()) {
    const Ref<SarvikValueSeries> history = transform->element() ? historyOf(*transform->element()) : nullptr;
    if (!history) continue;
    history->setDateFormat(dateFormat_);
    if (history->series()) history->series()->refresh();
  }
  // Of the periods, only the week is folded by the axis's own clock, so only its samples get new
  // positions here. The others are folded in local time whatever the format.
  if (period_ == Period::Week) dataChanged();
}

// --- comparing periods ---

void KvDateTimeAxis::setCompareMode(const QString& mode) {
  // The position in this list is cast to Period, so both must keep the same order: "month" is at
  // 2, as is Period::Month.
  static const QStringList modes{"none", "year", "month", "week", "day", "hour"};
  assign(compareMode_, mode, "compareMode"_n, [this] {
    if (const qsizetype known = modes.indexOf(compareMode_); known >= 0) period_ = Period(known);
    dataChanged();
  });
  stopZoomWhileComparing();
}

// A renderer may join its chart only after it got its axis.
void KvDateTimeAxis::setParent(Object* holder) {
  // An equal listener is built at each call, so the one added to the previous holder can be
  // removed. That must happen before the base class overwrites the parent.
  const Listener joined(this, &KvDateTimeAxis::stopZoomWhileComparing);
  if (parent()) parent()->removeEventListener("addedToStage"_n, joined);
  WithLabelsMode::setParent(holder);
  if (dynamic_cast<KvAxisRenderer*>(holder)) holder->addEventListener("addedToStage"_n, joined);
  stopZoomWhileComparing();
}

void KvDateTimeAxis::stopZoomWhileComparing() {
  // Mode, holder and stage may come in any order, so each of them calls this. Without a chart the
  // cast gives null and nothing happens.
  if (auto* switches = dynamic_cast<IZoomSwitches*>(chart()); switches && isComparing())
    switches->setEnableHorizontalZoom(false);
}

double KvDateTimeAxis::numberOf(const Value& value) const {
  if (period_ == Period::None) return DateTimeAxis::numberOf(value);
  const Date date = value.date();
  // A date that is not a number has no calendar fields to fold and passes through as it is.
  return std::isnan(date.time) ? date.time : folded(date).time;
}

// The year 2000 has a 29 February, its January 31 days, and 1 August 2010 was a Sunday.
Date KvDateTimeAxis::folded(Date date) const {
  const Zone clock = period_ == Period::Week ? zone() : Zone::Local;
  Calendar fields = calendarOf(date, clock);
  if (period_ == Period::Week) {
    fields.year = 2010;
    fields.month = 8;
    // Sunday, weekday 0, becomes 1 August and Wednesday, weekday 3, becomes 4 August, which was a
    // Wednesday. The time of day stays.
    fields.day = 1 + fields.weekday;
    return dateOf(fields, clock);
  }
  fields.year = 2000;
  // The comparisons rest on the order of Period, and each finer period drops one more field. 17
  // May 2023 14:30 becomes 17 May 2000 14:30 for a year, 17 January 14:30 for a month, 1 January
  // 14:30 for a day and 1 January 00:30 for an hour.
  if (period_ >= Period::Month) fields.month = 1;
  if (period_ >= Period::Day) fields.day = 1;
  if (period_ >= Period::Hour) fields.hour = 0;
  return dateOf(fields, clock);
}

// The weeks of months that lie over each other begin with the first.
int KvDateTimeAxis::firstDay() const {
  // Counted in days from 1 January 1970: 30 years of 365 days and 7 leap days.
  constexpr int firstOfJanuary2000 = 10957;
  return period_ == Period::Month ? firstOfJanuary2000 : DateTimeAxis::firstDay();
}

// --- labels leave out what folding makes meaningless ---

static QString withoutHour(const QString& time) {
  // "3:07 PM" gives "07" and "14:05:09" gives "05:09". Without a colon the search gives -1, so the
  // cut starts at 0 and the hour stays.
  return time.mid(time.indexOf(u':') + 1).section(u' ', 0, 0);  // nor "AM"
}

QString KvDateTimeAxis::finestLabel(const QString& standard) const {
  if (compareMode_ == u"hour") return withoutHour(standard);
  // Periods longer than an hour have no use for labels this fine and leave them empty.
  return isComparing() ? QStringLiteral("") : standard;
}

QString KvDateTimeAxis::formatMilliseconds(Date date) const {
  return finestLabel(DateTimeAxis::formatMilliseconds(date));
}

QString KvDateTimeAxis::formatSeconds(Date date) const {
  return finestLabel(DateTimeAxis::formatSeconds(date));
}

QString KvDateTimeAxis::formatMinutes(Date date) const {
  if (compareMode_ == u"hour") return withoutHour(DateTimeAxis::formatMinutes(date));
  if (compareMode_ != u"day" || sarvikLabelUnits_ != u"hours") return DateTimeAxis::formatMinutes(date);
  QString time = SarvikGlobalization::formatMediumTime(date, isUtc(), QStringLiteral("short"));
  // Full hours lose their minutes, "3:00 PM" becoming "3 PM", while "3:30 PM" stays whole.
  const qsizetype minutes = time.indexOf(u":00");
  return minutes < 0 ? time : time.remove(minutes, 3);
}

QString KvDateTimeAxis::shortDateWithout(Date date, std::initializer_list<QString> fields) const {
  QString pattern = SarvikGlobalization::getOSShortDateFormat();
  // Each pass strips the pattern left by the one before, so the order of fields in the system's
  // format is kept.
  for (const QString& field : fields) pattern = SarvikGlobalization::stripField(pattern, field);
  return SarvikGlobalization::formatShortDate(date, isUtc(), pattern);
}

QString KvDateTimeAxis::formatDays(Date date) const {
  using namespace SarvikGlobalization;
  // Folding has set the year to 2000, and for months also the month to January, so neither may
  // show. Weeks show the name of the day, since their dates in August 2010 mean nothing.
  if (compareMode_ == u"year") return shortDateWithout(date, {STRIP_YEAR});
  if (compareMode_ == u"month") return shortDateWithout(date, {STRIP_MONTH, STRIP_YEAR});
  return formatShortDate(date, isUtc(), compareMode_ == u"week" ? QStringLiteral("E") : QString());
}

QString KvDateTimeAxis::formatMonths(Date date) const {
  if (compareMode_ != u"year") return shortDateWithout(date, {SarvikGlobalization::STRIP_DAY});
  return SarvikGlobalization::formatShortDate(date, isUtc(), QStringLiteral("MMM"));
}

}  // namespace sarvik
