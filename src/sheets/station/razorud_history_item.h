#pragma once

#include "live/contracts/irazorud_trend_option.h"
#include "live/definitions/data_definition.h"
#include "sheets/queries/single_fetch.h"

namespace sarvik {

class RazorudHistoryTableQuery;

// One column of a history table query: a point that reads its own history, for the range and interval of the
// query.
class RazorudHistoryItem : public Object, public IRazorudTrendOption {
  KV_OBJECT(RazorudHistoryItem)

  KV_MEMBER(WeakRef<Object>, parent, setParent)  // the query's list

 public:
  const Ref<SarvikDataDefinition>& datadef() const { return datadef_; }
  void setDatadef(const Ref<SarvikDataDefinition>& definition);
  QString ord() const { return datadef_ ? datadef_->data() : QStringLiteral(""); }
  void setOrd(const QString& ord);  // waits for a definition
  const QString& name() const { return name_; }
  void setName(const QString& name);  // made safe
  QString columnName() const;         // the point's own without a name

  QString rollup() const override;  // the point's preferred one when empty
  void setRollup(const QString& rollup);
  QString dataInterval() const override;
  QString dateRange() const override;

  // Of the last answer, in the same order; none before the first.
  const Ref<List>& times() const { return times_; }
  const Ref<List>& datas() const { return datas_; }

  RazorudHistoryTableQuery* query() const;
  bool poll(bool force = false);  // true when it cannot
  bool isPolling() const { return fetch_.isBusy(); }
  bool isReady() const { return !isPolling(); }

 private:
  void dataUpdated() { poll(true); }
  bool doPoll();
  void pollTrendCallBack(const QStringList& times, const QStringList& values);
  void pollingChanged(bool isPolling);

  Ref<SarvikDataDefinition> datadef_;
  QString pendingOrd_;
  QString name_;
  QString rollup_ = QStringLiteral("");
  Ref<List> times_;
  Ref<List> datas_;
  SingleFetch fetch_{*this, [this] { poll(); }, [this](bool isBusy) { pollingChanged(isBusy); }};
};

}  // namespace sarvik
