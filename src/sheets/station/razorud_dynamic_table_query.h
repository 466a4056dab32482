#pragma once

#include "live/walks/with_drill_down.h"
#include "sheets/station/razorud_history_table_query.h"

namespace sarvik {

// A history table query whose items are found on the server: one point at every child of a node. The
// histories are read again when a setting changes or `update` is set, not by the timer.
class RazorudDynamicTableQuery : public WithDrillDown<RazorudHistoryTableQuery> {
  KV_OBJECT(RazorudDynamicTableQuery)

 public:
  RazorudDynamicTableQuery();

  bool poll(bool force = false) override;
  bool clearAll() override;
  QString toText() const override { return QStringLiteral("Dynamic History Table Query"); }

 private:
  void updateAsked();
  void passRollupOn() override;
  void commitProperties() override;
  void synchronize();
};

}  // namespace sarvik
