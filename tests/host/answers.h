#pragma once

#include "host/history.h"

// Markup and tables that both kinds of host answer alike.
namespace sarvik::host {

QByteArray actionsMarkup(const Node& point);

// <t> with a row of time and value a sample.
QByteArray historyMarkup(const Node& point, const std::vector<Sample>& samples);

struct Table {
  QStringList columns;
  std::vector<QStringList> rows;
  QString error;

  QByteArray rowsMarkup() const;  // <r><c>...</c></r>...
};

// Answers "select name, value from points": one row for each point below the node. "*" takes all columns.
// This is no query engine: any other form is an error.
Table select(const Building& building, const Node& below, const QString& query, qint64 now);
QString fieldOf(const Building& building, const Node& point, const QString& name, qint64 now);

}  // namespace sarvik::host
