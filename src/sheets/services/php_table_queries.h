#pragma once

#include "connectors/data_method.h"
#include "core/xml_view.h"
#include "sheets/queries/fetching_table_query.h"

namespace sarvik {

// A table query that asks one question of a data service. Other hosts, and failures, leave the sheet as it
// is.
class PhpTableQuery : public FetchingTableQuery {
  KV_OBJECT(PhpTableQuery)

 protected:
  virtual DataMethod question() const = 0;
  virtual void fill(const XmlView& answer) = 0;
  // A row for each element and a column for each name among their children, but the one left out.
  void fillWithChildren(const std::vector<XmlView>& elements, const QString& leftOut = {});

 private:
  bool doPoll() override;
};

// The children of a node.
class PhpHierarchyTableQuery : public PhpTableQuery {
  KV_OBJECT(PhpHierarchyTableQuery)

  KV_MEMBER_THEN(QString, path, setPath, pollAnew)
  KV_MEMBER_THEN(QString, mode, setMode, pollAnew, "Nodes")  // or "Metrics", which are the points, or "All"

 public:
  QString toText() const override { return QStringLiteral("Hierarchy Table Query"); }

 private:
  bool hasQuestion() const override { return !path_.isEmpty(); }
  DataMethod question() const override;
  void fill(const XmlView& answer) override;
};

// One about a point.
class PhpPointTableQuery : public PhpTableQuery {
  KV_OBJECT(PhpPointTableQuery)

 public:
  const QString& dataPath() const { return dataPath_; }
  void setDataPath(const QString& ord);  // loses its "station:|"

 protected:
  DataMethod aboutPoint(const char* method) const;

 private:
  bool hasQuestion() const override { return !dataPath_.isEmpty(); }

  QString dataPath_;
};

// Its present value, in one row.
class PhpValueTableQuery : public PhpPointTableQuery {
  KV_OBJECT(PhpValueTableQuery)

 public:
  QString toText() const override { return QStringLiteral("Value Table Query"); }

 private:
  DataMethod question() const override { return aboutPoint("GetValue"); }
  void fill(const XmlView& answer) override { fillWithChildren({answer}); }
};

// Its history, under "ts" and "value".
class PhpDataValueHistoryTableQuery : public PhpPointTableQuery {
  KV_OBJECT(PhpDataValueHistoryTableQuery)

  KV_MEMBER_THEN(QString, timeRange, setTimeRange, pollAnew, "current1hours")
  KV_MEMBER_THEN(QString, dataInterval, setDataInterval, pollAnew, "default")
  KV_MEMBER_THEN(QString, rollup, setRollup, pollAnew, "avg")

 public:
  QString toText() const override { return QStringLiteral("History Table Query"); }

 private:
  DataMethod question() const override;
  void fill(const XmlView& answer) override;
};

}  // namespace sarvik
