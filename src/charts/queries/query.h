#pragma once

#include "charts/queries/series_styling_query.h"
#include "live/walks/with_drill_down.h"

namespace sarvik {

class Series;

// Shows one point at every child of a node, as live values or as histories, and follows the server whenever
// it loads again. Children that stay keep their series; placeholders keep those of others, hidden, for new
// ones.
class SarvikQuery : public WithDrillDown<SeriesStylingQuery>, public IRelativizable {
  KV_OBJECT(SarvikQuery)
  KV_MEMBER_THEN(int, totalSeriesCount, setTotalSeriesCount, seriesCountChanged, 0)  // with placeholders

 public:
  // These go to all that it shows.
  const QString& interval() const { return interval_; }
  void setInterval(const QString& key) { push(interval_, key, "interval"_n); }
  QString rollup() const;  // the parent definition's preferred one when empty
  bool hasOwnRollup() const { return !rollup_.isEmpty(); }
  void setRollup(const QString& rollup) { push(rollup_, rollup, "rollup"_n); }
  const QString& dateRange() const { return dateRange_; }
  void setDateRange(const QString& range) { push(dateRange_, range, "dateRange"_n); }
  const QString& displayName() const { return displayName_; }
  void setDisplayName(const QString& name);

  bool synchronized() const { return !loader().isLoading(); }
  SarvikDataDefinition* sampleDataDefinition() const;  // of the first child
  QString getName() const override;
  void setForceSynchronize(bool) override;  // loads all anew

  SarvikRuntimeContext* ctx() override;
  void relativize(bool hostItemsOnly = false) override;
  void unrelativize() override;
  bool findAndReplace(const QString& find, const QString& replacement, int operations) override;
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override;

 protected:
  void commitProperties() override;
  bool canBeSynchronized() const override;
  void synchronizeHistoric() override;
  void synchronizeRealtime() override;
  void checkLoadData() override;

 private:
  using Values = std::vector<Ref<SarvikValue>>;
  static QString getSarvikValueHash(const SarvikValue& value);  // equal for the same child
  static QSet<QString> keysOf(const Values& values);            // placeholders have none
  Values childrenMissingFrom(const Values& shown) const;
  void push(QString& setting, const QString& text, Name property);
  void seriesCountChanged();

  // --- query_histories.cpp ---
  Values placeholders() const;
  Ref<SarvikValueSeries> createPlaceholder();
  void prepareHistory(SarvikValueSeries& history);
  void adjustFakeSeries();
  void retireVanished();
  void showHistory(SarvikValueSeries& child);
  Ref<Series> exchange(SarvikValue& old, SarvikValueSeries& successor);
  void dropSchedule();

  // --- query_values.cpp ---
  Ref<SarvikValue> removeVanished(const ObservableList& collection);
  void keepSeriesAlive(ObservableList& collection, SarvikValue* leftover);
  void revealSeries();
  void bindValue(SarvikValue& child);
  void sortCategoriesByName();

  QString interval_ = QStringLiteral("");
  QString rollup_ = QStringLiteral("");
  QString dateRange_ = QStringLiteral("");
  QString displayName_ = QStringLiteral("");
  WeakRef<SarvikRuntimeContext> context_;
  WeakRef<SarvikValue> awaited_;  // the history that loads at present
  PendingCall patience_;
};

}  // namespace sarvik
