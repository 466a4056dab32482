#pragma once

#include "charts/axes/kv_axis.h"
#include "toolkit/charts/axes/date_time_axis.h"

namespace sarvik {

// The time axis of histories. A compare mode ("year", "month", "week", "day", "hour") folds all samples onto
// one such period, so that histories of different periods lie over each other.
class KvDateTimeAxis : public WithLabelsMode<DateTimeAxis> {
  KV_OBJECT(KvDateTimeAxis)
  // "local", "UTC", or "server": the server's time stamps, shown as local time.
  KV_MEMBER_THEN(QString, dateFormat, setDateFormat, clockChanged, "local")

 public:
  KvDateTimeAxis();

  const QString& compareMode() const { return compareMode_; }
  void setCompareMode(const QString& mode);
  bool isComparing() const { return compareMode_ != u"none"; }
  // The toolkit's units, or "auto".
  const QString& sarvikLabelUnits() const { return sarvikLabelUnits_; }
  void setSarvikLabelUnits(const QString& units);
  const QString& sarvikDataUnits() const { return sarvikDataUnits_; }
  void setSarvikDataUnits(const QString& units);
  double sarvikDataInterval() const { return sarvikDataInterval_; }
  void setSarvikDataInterval(double interval);
  bool autodetectDataInterval() const;  // as its chart says

  void setParent(Object* holder) override;
  bool isReplacable() const override { return showsTableData(*this); }
  double numberOf(const Value& value) const override;

 protected:
  QString formatMilliseconds(Date date) const override;
  QString formatSeconds(Date date) const override;
  QString formatMinutes(Date date) const override;
  QString formatDays(Date date) const override;
  QString formatMonths(Date date) const override;
  bool marksDays() const override { return period_ < Period::Day; }
  int firstDay() const override;

 private:
  enum class Period : uint8_t { None, Year, Month, Week, Day, Hour };

  ChartBase* chart() const;
  void clockChanged();
  void stopZoomWhileComparing();
  Date folded(Date date) const;
  QString finestLabel(const QString& standard) const;
  QString shortDateWithout(Date date, std::initializer_list<QString> fields) const;
  bool isUtc() const { return dateFormat_ == u"UTC"; }

  QString compareMode_ = QStringLiteral("none");
  Period period_ = Period::None;  // of the last mode that named one
  QString sarvikLabelUnits_ = QStringLiteral("auto");
  QString sarvikDataUnits_;
  double sarvikDataInterval_ = 1;
};

}  // namespace sarvik
