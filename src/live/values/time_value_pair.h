#pragma once

#include "core/object.h"

namespace sarvik {

class SarvikValueSeries;

// What all samples of a series hold in common: the way to it, which keeps it alive no more than a weak
// reference does.
class SampleOwner : public Object {
 public:
  explicit SampleOwner(SarvikValueSeries* series);
  SarvikValueSeries* series() const;

 private:
  WeakRef<Object> series_;
};

// One sample of a series: two readings of its time, and its value, a number or a text. Histories have them by
// the hundred thousand, so a sample that holds a number and nothing more is kept small.
class SarvikTimeValuePair : public Object {
  KV_OBJECT(SarvikTimeValuePair)

 public:
  SarvikTimeValuePair() = default;
  SarvikTimeValuePair(Date serverTime, Date localTime, const Value& value,
                      SarvikValueSeries* series = nullptr, const Value& xvalue = {}, const Value& rvalue = {},
                      const QString& row = {});

  Date serverTimeStamp() const { return serverTime_; }
  void setServerTimeStamp(Date time) { serverTime_ = time; }
  Date localTimeStamp() const { return localTime_; }
  void setLocalTimeStamp(Date time) { localTime_ = time; }
  Date timestamp() const;  // the one that the series shows
  SarvikValueSeries* sarvikValueSeries() const { return owner_ ? owner_->series() : nullptr; }
  void setSarvikValueSeries(SarvikValueSeries* series);

  Value value() const { return rest_ ? rest_->value : Value(number_); }
  void setValue(const Value& value);

  // Of samples that stand for table rows.
  Value xvalue() const { return rest_ ? rest_->xvalue : Value(); }
  void setXvalue(const Value& value);
  Value rvalue() const { return rest_ ? rest_->rvalue : Value(); }  // the radius of a bubble
  void setRvalue(const Value& value);
  QString row() const { return rest_ ? rest_->row : QString(); }
  void setRow(const QString& key);

 private:
  struct Rest {
    Value value;
    Value xvalue;
    Value rvalue;
    QString row;
  };
  void changeRest(Name member, Value Rest::*field, const Value& value);
  Rest& rest();

  Date serverTime_{std::numeric_limits<double>::quiet_NaN()};
  Date localTime_{std::numeric_limits<double>::quiet_NaN()};
  double number_ = std::numeric_limits<double>::quiet_NaN();
  Ref<SampleOwner> owner_;
  std::unique_ptr<Rest> rest_;
};

}  // namespace sarvik
