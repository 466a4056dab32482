#pragma once

#include "live/contracts/api.h"
#include "sheets/queries/single_fetch.h"
#include "sheets/queries/table_query_base.h"

namespace sarvik {

// A table query with one request at a time, which leaves on the frame after a poll. A forced poll makes the
// one under way worthless. One without an answer 30 seconds past the interval is lost.
class FetchingTableQuery : public TableQueryBase {
  KV_OBJECT(FetchingTableQuery)

 public:
  bool poll(bool force = false) override;

 protected:
  virtual bool hasQuestion() const = 0;
  virtual bool doPoll() = 0;  // gives `fetch().answer(...)` to a connector; false when there is none to ask

  void pollAnew() { poll(true); }
  SingleFetch& fetch() { return fetch_; }
  Ref<ISarvikAPI> connector() const;  // of the dashboard's host; none outside a dashboard

 private:
  SingleFetch fetch_{*this, [this] { poll(); }, [this](bool isBusy) { setIsPolling(isBusy); }};
};

}  // namespace sarvik
