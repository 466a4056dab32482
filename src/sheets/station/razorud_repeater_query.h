#pragma once

#include "dashboard/contracts/irepeater_query.h"
#include "sheets/queries/polled_query.h"
#include "sheets/queries/single_fetch.h"
#include "sheets/station/node_source.h"

namespace sarvik {

// Gives a repeater a row for each child of a node, or for each row that a query of the station finds there.
// A row has "indexNumber", counted from 0; that of a child also has its "ord" and its name as "dis".
class RazorudRepeaterQuery : public PolledQuery, public virtual ISarvikRepeaterQuery, public NodeSource {
  KV_OBJECT(RazorudRepeaterQuery)

 public:
  RazorudRepeaterQuery() : PolledQuery(60), NodeSource(*this, "queryString"_n) {}

  QString queryString() const override { return ordString(); }
  void setQueryString(const QString& ord) override { setOrdString(ord); }
  QString bqlString() const override { return bqlString_; }
  void setBqlString(const QString& query) override;
  bool hasBqlString() const override { return true; }

  Object* owner() const { return repeater_; }
  ISarvikRepeater* repeater() const override;
  void setRepeater(ISarvikRepeater* repeater) override;
  uint32_t pollInterval() const override { return period(); }
  void setPollInterval(uint32_t seconds) override { setPeriod(seconds, "pollInterval"_n); }
  bool update() const override { return isUpdating(); }
  void setUpdate(bool now) override { setUpdating(now); }
  bool poll() override;

 private:
  void nodeChanged() override { pollAnew(); }
  void pollAnew();
  bool pollAgain() override { return poll(); }
  bool send();
  void deliver(const Ref<ObservableList>& rows);

  QString bqlString_;
  WeakRef<Object> repeater_;
  SingleFetch fetch_{*this, [this] { poll(); }};
};

}  // namespace sarvik
