#pragma once

#include "connectors/skyspark/zinc_values.h"

// Their fields stand at fixed places of their texts, and are read when they are asked for. One that is no
// number is 0.
namespace sarvik {

class SDate : public BaseZincData {
 public:
  using BaseZincData::BaseZincData;  // "2024-12-31"
  int year() const;
  int month() const;
  int day() const;
  Value value() const override;  // local midnight
};

class STime : public BaseZincData {
 public:
  using BaseZincData::BaseZincData;  // "09:51:27.142"
  int hour() const;
  int minute() const;
  int second() const;
  int ms() const;
};

class SDateTime : public BaseZincData {
 public:
  // "2011-06-07T09:51:27.142-04:00" and "New_York"
  explicit SDateTime(QString text, QString zoneName = QStringLiteral(""))
      : BaseZincData(std::move(text)), timeZoneDis(std::move(zoneName)) {}
  double timeStamp() const;
  double timeZone() const;  // hours ahead of UTC
  Value value() const override { return Date{timeStamp()}; }
  QString toolTip() const override { return raw; }

  static QString encodeDate(Date date);              // in UTC, with "Z"
  static QString encodeDateWithTimeZone(Date date);  // in local time; UTC is "-00:00"

  const QString timeZoneDis;

 private:
  qsizetype placeOfOffset() const;  // -1 without one
};

}  // namespace sarvik
