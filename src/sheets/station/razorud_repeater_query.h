#pragma once

#include "dashboard/contracts/irepeater_query.h"
#include "sheets/queries/single_fetch.h"
#include "sheets/station/node_source.h"

namespace sarvik {

// Gives a repeater a row for each child of a node, or for each row that a query of the station finds there.
class RazorudRepeaterQuery : public Object, public virtual ISarvikRepeaterQuery, public NodeSource {
  KV_OBJECT(RazorudRepeaterQuery)

 public:
  RazorudRepeaterQuery() : NodeSource(*this, "queryString"_n) {}

  QString queryString() const override { return ordString(); }
  void setQueryString(const QString& ord) override { setOrdString(ord); }
  QString bqlString() const override { return bqlString_; }
  void setBqlString(const QString& query) override;
  bool hasBqlString() const override { return true; }

  Object* owner() const { return repeater_; }
  ISarvikRepeater* repeater() const override;
  void setRepeater(ISarvikRepeater* repeater) override;
  uint32_t pollInterval() const override { return pollInterval_; }
  void setPollInterval(uint32_t seconds) override;
  bool update() const override { return update_; }
  void setUpdate(bool now) override;  // also sends "update"
  bool poll() override;

 private:
  void nodeChanged() override { pollAnew(); }
  void pollAnew();
  void joinTimer();
  void leaveTimer();
  bool send();
  void deliver(const Ref<ObservableList>& rows);

  QString bqlString_;
  WeakRef<Object> repeater_;
  uint32_t pollInterval_ = 60;
  bool update_ = false;
  SingleFetch fetch_{*this, [this] { poll(); }};
};

}  // namespace sarvik
