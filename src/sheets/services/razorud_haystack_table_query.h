#pragma once

#include "sheets/queries/fetching_table_query.h"

namespace sarvik {

// Fills its sheet with a grid of a station's Haystack service.
class RazorudHaystackTableQuery : public FetchingTableQuery {
  KV_OBJECT(RazorudHaystackTableQuery)

  KV_MEMBER_THEN(QString, queryString, setQueryString, pollAnew)  // "read?filter=equip"

 public:
  QString toText() const override { return QStringLiteral("Haystack Query"); }

 private:
  bool hasQuestion() const override { return !queryString_.isEmpty(); }
  bool doPoll() override;
};

}  // namespace sarvik
