#pragma once

#include "core/object.h"

namespace sarvik {

class SarvikValueSeries;

// What the samples of a series hold in common: the way to it, which keeps it alive no more than a weak
// reference does, and how far the server's clock is ahead of the local one.
class SampleOwner : public Object {
 public:
  SampleOwner(SarvikValueSeries* series, double serverAhead);
  SarvikValueSeries* series() const;
  double serverAhead() const { return serverAhead_; }

 private:
  friend class SarvikTimeValuePair;

  WeakRef<Object> series_;
  double serverAhead_;
  bool isRest_ = false;  // of one sample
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

  Date serverTimeStamp() const;
  void setServerTimeStamp(Date time) { place(sarvikValueSeries(), time); }
  Date localTimeStamp() const { return localTime_; }
  void setLocalTimeStamp(Date time);
  Date timestamp() const;  // the one that the series shows
  SarvikValueSeries* sarvikValueSeries() const { return owner_ ? owner_->series() : nullptr; }
  void setSarvikValueSeries(SarvikValueSeries* series) { place(series, serverTimeStamp()); }

  Value value() const { return rest() ? rest()->value : Value(number_); }
  void setValue(const Value& value);

  // Of samples that stand for table rows.
  Value xvalue() const { return rest() ? rest()->xvalue : Value(); }
  void setXvalue(const Value& value);
  Value rvalue() const { return rest() ? rest()->rvalue : Value(); }  // the radius of a bubble
  void setRvalue(const Value& value);
  QString row() const { return rest() ? rest()->row : QString(); }
  void setRow(const QString& key);

 private:
  // Takes the place of the shared owner when the sample has more to hold.
  struct Rest : SampleOwner {
    using SampleOwner::SampleOwner;
    Date serverTime;
    Value value;
    Value xvalue;
    Value rvalue;
    QString row;
  };

  Rest* rest() const { return owner_ && owner_->isRest_ ? static_cast<Rest*>(owner_.get()) : nullptr; }
  Rest& ensureRest();
  void place(SarvikValueSeries* series, Date serverTime);
  void changeRest(Name member, Value Rest::*field, const Value& value);

  Date localTime_{std::numeric_limits<double>::quiet_NaN()};
  double number_ = std::numeric_limits<double>::quiet_NaN();
  Ref<SampleOwner> owner_;
};

}  // namespace sarvik
