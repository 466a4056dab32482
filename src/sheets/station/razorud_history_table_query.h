#pragma once

#include "live/values/parented_collection.h"
#include "sheets/queries/table_query_base.h"
#include "sheets/station/razorud_history_item.h"

namespace sarvik {

// Lays the histories of several points side by side: a row for each time, as the host wrote it, under "ts".
class RazorudHistoryTableQuery : public TableQueryBase {
  KV_OBJECT(RazorudHistoryTableQuery)

  KV_MEMBER_THEN(QString, dataInterval, setDataInterval, pollAnew, "")
  // Both count from the next answer on.
  KV_MEMBER(bool, sortOnData, setSortOnData)  // by the last column instead of the time
  KV_MEMBER(int, sortType, setSortType)       // 1: descending

 public:
  RazorudHistoryTableQuery();

  SarvikParentedCollection* dataItems() const { return dataItems_; }  // never none
  void setDataItems(const Value& items);
  void addItem(RazorudHistoryItem* item);
  void setDatadef(const Ref<SarvikDataDefinition>& definition);  // adds an item
  const QString& dateRange() const { return dateRange_; }
  void setDateRange(const QString& range);  // years, months and days become the station's form
  const QString& rollup() const { return rollup_; }
  void setRollup(const QString& rollup);

  bool poll(bool force = false) override;
  void pollTrendCallBack();  // the sheet is filled anew on the next frame
  void updateIsPolling();
  QString toText() const override;

 protected:
  std::vector<Ref<RazorudHistoryItem>> items() const;
  virtual void passRollupOn();  // to the first item
  void doPoll(bool force);

 private:
  void pollAnew();
  void itemsChanged(CollectionEvent& event);
  void rebuild();

  Ref<SarvikParentedCollection> dataItems_;
  QString dateRange_ = QStringLiteral("");
  QString rollup_ = QStringLiteral("");
  bool isPollPlanned_ = false;
  bool isPlannedPollForced_ = false;
  bool isRebuildPlanned_ = false;
};

}  // namespace sarvik
