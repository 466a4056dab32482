/*
 * Loads the history of a point into a collection of samples, to which polled readings are added as
 * well. A reload waits a moment and then polls; poll() sends a history request when one is due,
 * and getTrendReturn() replaces the samples with the answer and dispatches an event. After a
 * failure retries_ decides when to ask again, otherwise the interval does. Request numbers and
 * point keys sort out answers that come late or belong to another point.
 */
#include "live/values/value_series.h"

#include "core/calendar.h"
#include "core/class_info.h"
#include "core/known_words.h"
#include "live/contracts/api.h"
#include "live/values/time_value_pair.h"

namespace sarvik {

KV_REGISTER(SeriesCollection, ObservableList, "com.tolvane.sarvik.datatypes");

// The default interval has an empty key and is left out of the known words.
static QStringList intervalKeys() {
  QStringList keys;
  for (const Value& row : SarvikValueSeries::intervalCollection()->source()->items())
    if (const QString key = row.object()->get("data"_n).toText(); !key.isEmpty()) keys += key;
  return keys;
}

KV_REGISTER(SarvikValueSeries, SarvikValue, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SarvikValueSeries")
    .feature(KnownWords{"interval", intervalKeys})
    .property("series", &SarvikValueSeries::series, &SarvikValueSeries::setSeries)
    .transient()
    .property("interval", &SarvikValueSeries::interval, &SarvikValueSeries::setInterval)
    .property("liveMode", &SarvikValueSeries::liveMode, &SarvikValueSeries::setLiveMode)
    .property("maxLiveModePoints", &SarvikValueSeries::maxLiveModePoints,
              &SarvikValueSeries::setMaxLiveModePoints)
    .property("dateFormat", &SarvikValueSeries::dateFormat, &SarvikValueSeries::setDateFormat)
    .property("useServerTime", &SarvikValueSeries::useServerTime, &SarvikValueSeries::setUseServerTime)
    .property("trendLoaded", &SarvikValueSeries::trendLoaded)
    .property("trendLoadInProgress", &SarvikValueSeries::trendLoadInProgress)
    .property("allowLiveModeChange", &SarvikValueSeries::allowLiveModeChange)
    .method("reloadSeries", &SarvikValueSeries::reloadSeries)
    .event("getTrendReturn");

// --- the interval table ---

const Ref<ObservableList>& SarvikValueSeries::intervalCollection() {
  struct Row {
    const char* label;
    const char* key;
    int minutes;
  };
  // A month counts as 30 days and a year as 12 such months: 30 * 1440 = 43200 minutes and 12 *
  // 43200 = 518400, which is 360 days.
  static constexpr Row rows[] = {{"Default Interval", "", 15},         {"1 Minute", "oneMinute", 1},
                                 {"5 Minutes", "fiveMinutes", 5},      {"10 Minutes", "tenMinutes", 10},
                                 {"15 Minutes", "fifteenMinutes", 15}, {"20 Minutes", "twentyMinutes", 20},
                                 {"30 Minutes", "thirtyMinutes", 30},  {"1 Hour", "oneHour", 60},
                                 {"2 Hours", "twoHours", 120},         {"3 Hours", "threeHours", 180},
                                 {"4 Hours", "fourHours", 240},        {"6 Hours", "sixHours", 360},
                                 {"12 Hours", "twelveHours", 720},     {"1 Day", "oneDay", 1440},
                                 {"2 Days", "twoDays", 2880},          {"1 Week", "oneWeek", 10080},
                                 {"1 Month", "oneMonth", 43200},       {"2 Months", "twoMonths", 86400},
                                 {"3 Months", "threeMonths", 129600},  {"4 Months", "fourMonths", 172800},
                                 {"6 Months", "sixMonths", 259200},    {"1 Year", "oneYear", 518400}};
  // Built on the first call and never destroyed, so it can still be used while other statics are
  // torn down. Callers share the one list.
  static const auto& table = *new Ref<ObservableList>([] {
    auto list = make<ObservableList>();
    for (const Row& row : rows)
      list->addItem(Record::of({{"label"_n, row.label}, {"data"_n, row.key}, {"interval"_n, row.minutes}}));
    return list;
  }());
  return table;
}

static Value intervalField(const QString& key, Name field) {
  for (const Value& row : SarvikValueSeries::intervalCollection()->source()->items())
    if (row.object()->get("data"_n).toText() == key) return row.object()->get(field);
  return {};
}

// "twoHours" gives 120. An unknown key gives 0, and since no age is below 0, isTrendDue() then
// finds a loaded history due whenever it is asked.
double SarvikValueSeries::valueToInterval(const QString& key) {
  const Value minutes = intervalField(key, "interval"_n);
  return minutes.isNone() ? 0 : minutes.toNumber();
}

QString SarvikValueSeries::valueToString(const QString& key) {
  const Value label = intervalField(key, "label"_n);
  return label.isNone() ? QString("") : label.toText();
}

// --- settings ---

SarvikValueSeries::SarvikValueSeries() : series_(make<SeriesCollection>(this)) {}
SarvikValueSeries::~SarvikValueSeries() = default;

// The owner is reused while serverAhead stays the same. Another offset gets a new owner instead of
// altering the one already handed out.
SampleOwner* SarvikValueSeries::sampleOwner(double serverAhead) {
  if (!sampleOwner_ || sampleOwner_->serverAhead() != serverAhead)
    sampleOwner_ = make<SampleOwner>(this, serverAhead);
  return sampleOwner_;
}

void SarvikValueSeries::setSeries(const Ref<SeriesCollection>& samples) {
  // Null becomes an empty collection, so the methods below can use series_ without a check.
  assign(series_, samples ? samples : make<SeriesCollection>(this), "series"_n);
}

void SarvikValueSeries::setInterval(const QString& key) {
  interval_ = key;
  // Without autoupdate nothing is reloaded here, but the next isTrendDue() already measures by the
  // new interval.
  if (autoupdate()) reloadSeries();
}

void SarvikValueSeries::setLiveMode(bool live) {
  assign(liveMode_, live, "liveMode"_n, [this] {
    // Leaving live mode replaces the samples gathered by polling with a loaded history; entering
    // it keeps what is there.
    if (!liveMode_) reloadSeries();
  });
}

void SarvikValueSeries::setDateFormat(const QString& format) {
  // The format "server" doubles as the switch for server time, and a change to another format
  // turns that off again, even if it was set directly.
  assign(dateFormat_, format, "dateFormat"_n,
         [this] { setUseServerTime(dateFormat_ == QLatin1String("server")); });
}

void SarvikValueSeries::setUseServerTime(bool server) {
  assign(useServerTime_, server, "useServerTime"_n, [this] { series_->refresh(); });
}

void SarvikValueSeries::setApproved(bool approved) {
  SarvikValue::setApproved(approved);
  // With a queryId, poll() asks for no history before approval, so the load has to be started
  // here.
  if (approved) reloadSeries();
}

// --- loading ---

void SarvikValueSeries::reloadSeries() {
  if (std::exchange(reloadPending_, true)) return;
  after(soon, this, [this] {
    // Cleared before poll(), so that a call made during the poll can schedule another reload.
    reloadPending_ = false;
    // Otherwise askForTrend() would wait for the earlier request, which may concern the old
    // settings.
    trendLoadInProgress_ = false;
    trendLoaded_ = false;
    // If request 3 was the latest, this becomes 4: samples that still arrive for 3 are refused,
    // and the next request gets number 4.
    oldestTrend_ = latestTrend_ + 1;  // those before may be about another range
    retries_.reset();
    expectFirstPoll();
    poll();
  });
}

void SarvikValueSeries::poll() {
  // Keeps the object alive if something called from here drops the last other reference.
  const Ref<SarvikValueSeries> self = this;
  if (putOffFirstPoll()) return;
  // The current reading is asked for separately; the checks below hold back only the history.
  if (liveMode_) SarvikValue::poll();
  if (!queryId().isEmpty() && !approved()) return;
  if (!enabled()) return;
  if (const Ref<SarvikDataDefinition> definition = dataDefinition()) definition->retryUpdate();
  if (isTrendDue()) askForTrend();
}

bool SarvikValueSeries::isTrendDue() const {
  if (!dataDefinition() || !dataDefinition()->instancePropertiesSet()) return false;
  if (rollup().isNull() || interval_.isNull() || dateRange().isNull()) return false;
  // After a failure the interval does not count, so a long one such as "oneWeek" does not delay
  // the next attempt.
  if (trendFailed_) return retries_.isDue();
  if (!trendLoaded_) return true;
  const double interval = valueToInterval(interval_) * 60'000;
  const double age = wallTime() - lastPollTime().time;  // below 0 when the clock was set back
  // With "oneHour" the interval is 3,600,000 ms, so a history asked for 20 minutes ago is not due.
  // A negative age is due at once, or a clock set back would hold up loading. With "oneDay" a
  // request from 23:50 is due again just after midnight.
  return !(age >= 0 && age < interval) || (interval >= dayLength && isFromAnotherDay());
}

// Histories of days, weeks and months grow at midnight, at whatever time they were asked for. One that polls
// has only what it saw itself.
bool SarvikValueSeries::isFromAnotherDay() const {
  return !liveMode_ && calendarOf({wallTime()}).day != calendarOf(lastPollTime()).day;
}

void SarvikValueSeries::askForTrend() {
  const Ref<SarvikDataDefinition> definition = dataDefinition();
  const Ref<ISarvikAPI> connector = SarvikAPI::getInstance(definition->actualHost());
  // A history may take long, but one that never comes is asked for again.
  const double patience = std::max(60'000.0, connector->requestTimeout());
  // Patience is at least a minute: a timeout of 30 seconds still gives 60, one of 90 gives 90. The
  // monotonic clock keeps changes of the wall clock out of this.
  if (trendLoadInProgress_ && monotonicTime() - trendRequestedAt_ <= patience) return;
  // An overdue request counts as failed before the next one leaves. This also ends its first poll,
  // so that beginFirstPoll() below starts a new pair.
  if (trendLoadInProgress_) noteFailedTrend();
  if (trendFailed_) retries_.noteAttempt();
  beginFirstPoll();
  trendLoadInProgress_ = true;
  trendRequestedAt_ = monotonicTime();
  setLastPollTime(Date{wallTime()});
  // Kept because the definition may change before the answer comes; the samples belong to the
  // point asked for.
  askedPoint_ = pointKey();
  // A slow host may answer only after it was asked again.
  auto take = [this, request = ++latestTrend_, point = askedPoint_](const Ref<ObservableList>& samples) {
    // Say requests 5 and 6 are both under way. Samples for 5 are shown and later replaced by those
    // for 6, but if 6 answers first, 5 is refused. A null answer to 5 is ignored, because 6 may
    // still succeed.
    const bool isNews = samples ? request >= oldestTrend_ && point == askedPoint_ : request == latestTrend_;
    if (!isNews) return;
    oldestTrend_ = request;
    getTrendReturn(samples);
  };
  // The callback holds a plain this, so it is tied to the life of the object.
  connector->getTrend(whileAlive(this, std::move(take)), *definition, this);
}

// In live mode the status is that of the polled value.
void SarvikValueSeries::noteFailedTrend() {
  const Ref<SarvikValueSeries> self = this;
  endFirstPoll();
  trendFailed_ = true;
  // Old samples stay after a failure if they are of the point asked for. Those of another point
  // are removed, or they would pass for its history.
  if (shownPoint_ && shownPoint_ != askedPoint_) {
    shownPoint_ = 0;
    series_->removeAll();
  }
  if (!liveMode_) noteMissedPoll(trendLoaded_);
}

void SarvikValueSeries::getTrendReturn(const Ref<ObservableList>& samples) {
  trendLoadInProgress_ = false;
  // Null means that the request failed, while an empty list is a good answer and clears the
  // series.
  if (!samples) return noteFailedTrend();
  retries_.reset();
  // The status is set back only after a failed history, so one that came from elsewhere is not
  // overwritten.
  if (std::exchange(trendFailed_, false) && !liveMode_) {
    noteAnsweredPoll();
    setStatus(QStringLiteral("ok"));
  }
  endFirstPoll();
  trendLoaded_ = true;
  shownPoint_ = askedPoint_;
  // Works on a copy of the list, so post-processing does not reorder or shorten the one that was
  // passed in.
  std::vector<Value> items = samples->source()->items();
  if (dataDefinition()) items = dataDefinition()->postProcessTrendData(std::move(items));
  series_->setSource(make<List>(std::move(items)));
  dispatch("getTrendReturn"_n);
}

void SarvikValueSeries::pollValueReturn(const Value& value, const QString& status,
                                        const QString& errorMessage) {
  const Ref<SarvikValueSeries> self = this;
  // Must come first, since the sample below is made from rawValue().
  SarvikValue::pollValueReturn(value, status, errorMessage);
  std::vector<Value> sample{make<SarvikTimeValuePair>(lastPollTime(), lastPollTime(), rawValue(), this)};
  if (dataDefinition()) sample = dataDefinition()->postProcessTrendData(std::move(sample));
  // Post-processing may drop the sample, and then nothing is added. The oldest samples go once the
  // limit is passed: with a limit of 100, the 101st pushes out the first.
  if (!sample.empty()) series_->addItem(sample.front());
  while (series_->length() > maxLiveModePoints_) series_->removeItemAt(0);
}

}  // namespace sarvik
