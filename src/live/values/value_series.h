#pragma once

#include "live/contracts/backoff.h"
#include "live/values/series_collection.h"
#include "live/values/value.h"

namespace sarvik {

class SampleOwner;

// The history of one point: samples for a range, an interval and a rollup, asked for again when the interval
// has passed. In live mode it grows by the values that are polled instead. Sends "getTrendReturn" when
// samples have come.
class SarvikValueSeries : public SarvikValue {
  KV_OBJECT(SarvikValueSeries)

 public:
  SarvikValueSeries();
  ~SarvikValueSeries() override;

  const Ref<SeriesCollection>& series() const { return series_; }  // of SarvikTimeValuePair, as they came
  void setSeries(const Ref<SeriesCollection>& samples);
  const QString& interval() const { return interval_; }  // a key of the interval table
  void setInterval(const QString& key);
  bool liveMode() const { return liveMode_; }
  void setLiveMode(bool live);
  int maxLiveModePoints() const { return maxLiveModePoints_; }
  void setMaxLiveModePoints(int count) { maxLiveModePoints_ = std::max(5, count); }
  const QString& dateFormat() const { return dateFormat_; }  // "server": samples show the server's time
  void setDateFormat(const QString& format);
  bool useServerTime() const { return useServerTime_; }
  void setUseServerTime(bool server);
  void setApproved(bool approved) override;

  bool trendLoaded() const { return trendLoaded_; }
  bool trendLoadInProgress() const { return trendLoadInProgress_; }
  // The latest request for it has failed. It may have been the cause, so connectors send the next one alone.
  bool trendFailed() const { return trendFailed_; }
  bool allowLiveModeChange() const { return dataDefinition() && dataDefinition()->trended(); }

  void poll() override;
  void pollValueReturn(const Value& value, const QString& status = "ok",
                       const QString& errorMessage = {}) override;
  // The samples; none says that they could not be had. Queries that read histories themselves call it too.
  virtual void getTrendReturn(const Ref<ObservableList>& samples);
  void reloadSeries() override;

  // The interval table: records with `label`, `data`, the key, and `interval`, its minutes.
  static const Ref<ObservableList>& intervalCollection();
  static double valueToInterval(const QString& key);  // 0 for an unknown key
  static QString valueToString(const QString& key);

  SampleOwner* sampleOwner(double serverAhead);

 protected:
  void reload() override { reloadSeries(); }

 private:
  bool isTrendDue() const;
  bool isFromAnotherDay() const;
  void askForTrend();
  void noteFailedTrend();

  Ref<SeriesCollection> series_;
  Ref<SampleOwner> sampleOwner_;
  QString interval_ = QStringLiteral("");
  QString dateFormat_ = QStringLiteral("local");
  double trendRequestedAt_ = 0;
  uint32_t askedPoint_ = 0;   // the key of the point in the latest request for a history
  uint32_t shownPoint_ = 0;   // and of that whose history this is
  uint32_t latestTrend_ = 0;  // the number of that request
  uint32_t oldestTrend_ = 0;  // of which an answer still counts
  Backoff retries_;
  int maxLiveModePoints_ = 1000;
  bool liveMode_ = false;
  bool useServerTime_ = false;
  bool trendLoaded_ = false;
  bool trendFailed_ = false;
  bool trendLoadInProgress_ = false;
  bool reloadPending_ = false;
};

}  // namespace sarvik
