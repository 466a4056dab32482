#pragma once

#include <QStringList>
#include <functional>
#include <vector>

namespace sarvik {

// A connector that runs queries on the databases behind its server; found by dynamic_cast.
class ISqlApi {
 public:
  // The error is null on success; on failure there are no columns and no rows.
  using Reply = std::function<void(const QStringList& columns, const std::vector<QStringList>& rows,
                                   const QString& error)>;

  virtual ~ISqlApi() = default;
  virtual QStringList dbs() const = 0;
  virtual void loadSql(Reply reply, const QString& database, const QString& query) = 0;
};

}  // namespace sarvik
