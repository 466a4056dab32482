#pragma once

#include "core/object.h"

namespace sarvik {

class SarvikValueSeries;

// One sample of a series: two readings of its time, and its value, a number or a text.
class SarvikTimeValuePair : public Object {
  KV_OBJECT(SarvikTimeValuePair)

 public:
  SarvikTimeValuePair();
  SarvikTimeValuePair(Date serverTime, Date localTime, const Value& value,
                      SarvikValueSeries* series = nullptr, const Value& xvalue = {}, const Value& rvalue = {},
                      const QString& row = {});
  ~SarvikTimeValuePair() override;

  Date serverTimeStamp() const;
  void setServerTimeStamp(Date time);
  Date localTimeStamp() const;
  void setLocalTimeStamp(Date time);
  Date timestamp() const;  // the one that the series shows
  Value value() const;
  void setValue(const Value& value);
  SarvikValueSeries* sarvikValueSeries() const;

  // Only samples that stand for table rows have these.
  Value xvalue() const;
  void setXvalue(const Value& value);
  Value rvalue() const;  // the radius of a bubble
  void setRvalue(const Value& value);
  QString row() const;
  void setRow(const QString& key);
};

}  // namespace sarvik
