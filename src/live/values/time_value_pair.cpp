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

SampleOwner::SampleOwner(SarvikValueSeries* series) : series_(series) {}

SarvikValueSeries* SampleOwner::series() const {
  return static_cast<SarvikValueSeries*>(series_.get());
}

SarvikTimeValuePair::SarvikTimeValuePair(Date serverTime, Date localTime, const Value& value,
                                         SarvikValueSeries* series, const Value& xvalue, const Value& rvalue,
                                         const QString& row)
    : serverTime_(serverTime), localTime_(localTime) {
  setValue(value);
  setSarvikValueSeries(series);
  if (!xvalue.isUndefined()) setXvalue(xvalue);
  if (!rvalue.isUndefined()) setRvalue(rvalue);
  if (!row.isNull()) setRow(row);
}

Date SarvikTimeValuePair::timestamp() const {
  const SarvikValueSeries* series = sarvikValueSeries();
  return series && series->useServerTime() ? serverTime_ : localTime_;
}

void SarvikTimeValuePair::setSarvikValueSeries(SarvikValueSeries* series) {
  owner_ = series ? series->sampleOwner() : nullptr;
}

SarvikTimeValuePair::Rest& SarvikTimeValuePair::rest() {
  if (!rest_) rest_ = std::make_unique<Rest>(Rest{number_, {}, {}, {}});
  return *rest_;
}

void SarvikTimeValuePair::setValue(const Value& value) {
  const Value old = this->value();
  if (same(old, value)) return;
  const bool isRow =
      rest_ && !(rest_->xvalue.isUndefined() && rest_->rvalue.isUndefined() && rest_->row.isNull());
  if (value.isNumber() && !isRow) {
    number_ = value.toNumber();
    rest_.reset();
  } else {
    rest().value = value;
  }
  announce("value"_n, old, value);
}

void SarvikTimeValuePair::changeRest(Name member, Value Rest::*field, const Value& value) {
  const Value old = std::exchange(rest().*field, value);
  if (!same(old, value)) announce(member, old, value);
}

void SarvikTimeValuePair::setXvalue(const Value& value) {
  changeRest("xvalue"_n, &Rest::xvalue, value);
}

void SarvikTimeValuePair::setRvalue(const Value& value) {
  changeRest("rvalue"_n, &Rest::rvalue, value);
}

void SarvikTimeValuePair::setRow(const QString& key) {
  rest().row = key;
}

}  // namespace sarvik
