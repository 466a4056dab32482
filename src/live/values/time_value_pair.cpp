/*
 * Keeps samples small. A plain one has its local time, a number and an owner that the series hands
 * out for a given clock difference. Text, further values, a row or a server time that the shared
 * owner cannot express move the sample to a Rest of its own, which then replaces the shared owner
 * for good. Getters therefore look for a Rest first.
 */
#include "live/values/time_value_pair.h"

#include "core/class_info.h"
#include "live/values/value_series.h"

namespace sarvik {

KV_REGISTER(SarvikTimeValuePair, Object, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SarvikTimeValuePair")
    .property("serverTimeStamp", &SarvikTimeValuePair::serverTimeStamp,
              &SarvikTimeValuePair::setServerTimeStamp)
    .transient()
    .property("localTimeStamp", &SarvikTimeValuePair::localTimeStamp, &SarvikTimeValuePair::setLocalTimeStamp)
    .transient()
    .property("timestamp", &SarvikTimeValuePair::timestamp)
    .property("value", &SarvikTimeValuePair::value, &SarvikTimeValuePair::setValue)
    .property("sarvikValueSeries", &SarvikTimeValuePair::sarvikValueSeries,
              &SarvikTimeValuePair::setSarvikValueSeries)
    .transient()
    .property("xvalue", &SarvikTimeValuePair::xvalue, &SarvikTimeValuePair::setXvalue)
    .property("rvalue", &SarvikTimeValuePair::rvalue, &SarvikTimeValuePair::setRvalue)
    .property("row", &SarvikTimeValuePair::row, &SarvikTimeValuePair::setRow)
    .transient();

SampleOwner::SampleOwner(SarvikValueSeries* series, double serverAhead)
    : series_(series), serverAhead_(serverAhead) {}

SarvikValueSeries* SampleOwner::series() const {
  // The cast holds because the constructor and place put nothing but a series there.
  return static_cast<SarvikValueSeries*>(series_.get());
}

SarvikTimeValuePair::SarvikTimeValuePair(Date serverTime, Date localTime, const Value& value,
                                         SarvikValueSeries* series, const Value& xvalue, const Value& rvalue,
                                         const QString& row)
    : localTime_(localTime) {
  place(series, serverTime);
  setValue(value);
  // Passing on an undefined value would still create a Rest, and the sample would no longer be
  // small.
  if (!xvalue.isUndefined()) setXvalue(xvalue);
  if (!rvalue.isUndefined()) setRvalue(rvalue);
  if (!row.isNull()) setRow(row);
}

Date SarvikTimeValuePair::serverTimeStamp() const {
  if (rest()) return rest()->serverTime;
  // A local time of 1000 with the server 250 ahead reads as 1250.
  return owner_ ? Date{localTime_.time + owner_->serverAhead()} : localTime_;
}

void SarvikTimeValuePair::setLocalTimeStamp(Date time) {
  // Server time may be derived from local time, so it is read before the change and put back after
  // it.
  const Date serverTime = serverTimeStamp();
  localTime_ = time;
  setServerTimeStamp(serverTime);
}

Date SarvikTimeValuePair::timestamp() const {
  const SarvikValueSeries* series = sarvikValueSeries();
  return series && series->useServerTime() ? serverTimeStamp() : localTime_;
}

void SarvikTimeValuePair::place(SarvikValueSeries* series, Date serverTime) {
  const double ahead = same(serverTime.time, localTime_.time) ? 0 : serverTime.time - localTime_.time;
  // The sum is checked because rounding could make it miss the server time. A difference without a
  // series needs a Rest, as there is nobody to share an owner with.
  if (!rest() && (ahead == 0 || (series && localTime_.time + ahead == serverTime.time))) {
    owner_ = series ? series->sampleOwner(ahead) : nullptr;
    return;
  }
  ensureRest().serverTime = serverTime;
  // The owner is a Rest by now, so this changes one sample and not its neighbours.
  owner_->series_ = series;
}

SarvikTimeValuePair::Rest& SarvikTimeValuePair::ensureRest() {
  if (rest()) return *rest();
  const auto made = make<Rest>(sarvikValueSeries(), 0);
  made->isRest_ = true;
  // Time and number are copied before the owner is replaced, since afterwards both would be read
  // from the Rest.
  made->serverTime = serverTimeStamp();
  made->value = number_;
  owner_ = made;
  return *rest();
}

void SarvikTimeValuePair::setValue(const Value& value) {
  const Value old = this->value();
  if (same(old, value)) return;
  // Once there is a Rest, numbers go there too, because value() no longer looks at number_.
  if (value.isNumber() && !rest())
    number_ = value.toNumber();
  else
    ensureRest().value = value;
  announce("value"_n, old, value);
}

void SarvikTimeValuePair::changeRest(Name member, Value Rest::*field, const Value& value) {
  // The new value is in place before the announcement, so listeners read it and not the old one.
  const Value old = std::exchange(ensureRest().*field, value);
  if (!same(old, value)) announce(member, old, value);
}

void SarvikTimeValuePair::setXvalue(const Value& value) {
  changeRest("xvalue"_n, &Rest::xvalue, value);
}

void SarvikTimeValuePair::setRvalue(const Value& value) {
  changeRest("rvalue"_n, &Rest::rvalue, value);
}

void SarvikTimeValuePair::setRow(const QString& key) {
  ensureRest().row = key;
}

}  // namespace sarvik
