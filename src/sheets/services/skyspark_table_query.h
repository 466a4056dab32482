#pragma once

#include "sheets/queries/fetching_table_query.h"

namespace sarvik {

// Fills its sheet with the grid that an analytics server makes of an expression. A failure empties it.
class SkysparkTableQuery : public FetchingTableQuery {
  KV_OBJECT(SkysparkTableQuery)

  KV_MEMBER_THEN(QString, columnNameField, setColumnNameField, pollAnew, "")  // see ZincTable
  KV_MEMBER_THEN(bool, includeMetaDis, setIncludeMetaDis, pollAnew)

 public:
  const QString& queryString() const { return queryString_; }
  void setQueryString(const QString& expression);  // or its ord, "expr:/..."
  QString toText() const override { return QStringLiteral("Skyspark Table Query"); }

 private:
  bool hasQuestion() const override { return !queryString_.isEmpty(); }
  bool doPoll() override;

  QString queryString_ = QStringLiteral("");
};

}  // namespace sarvik
