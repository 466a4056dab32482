/*
 * Writes actions, samples and query results as markup, and answers a small select over the points
 * below a node. select takes the column names from the query, checks them against the known fields
 * and lets addRows walk the tree, with fieldOf filling each cell. A query that is refused comes
 * back as a table with its error set and no rows.
 */
#include "host/answers.h"

#include <QRegularExpression>

namespace sarvik::host {

namespace {

// "*" gives the columns in this order. A name added here needs a case in fieldOf, or its cells
// stay empty.
const QStringList fields = {"name", "path", "value", "formatted", "unit", "status"};

void addRows(Table& table, const Building& building, const Node& node, qint64 now) {
  for (const auto& child : node.children) {
    // Folders add no row themselves, but the points below them do, at any depth.
    if (child->point) {
      QStringList& row = table.rows.emplace_back();
      for (const QString& column : table.columns) row += fieldOf(building, *child, column, now);
    }
    addRows(table, building, *child, now);
  }
}

}  // namespace

QByteArray actionsMarkup(const Node& point) {
  // Indexed by PointType::Kind, so the rows must keep the order Number, Flag, Choice, Text.
  static const struct {
    const char* plain;
    const char* override;
  } types[] = {{"number", "control:NumericOverride"},
               {"boolean", "control:BooleanOverride"},
               {"enum", "control:EnumOverride"},
               {"string", "control:StringOverride"}};
  QByteArray actions;
  for (const QString& action : Building::actions(point)) {
    const auto& type = types[size_t(point.point->kind)];
    // "Auto" takes no parameter, so its parameterType is left out.
    const char* parameter = action == "Set" ? type.plain : action == "Override" ? type.override : nullptr;
    actions += "<action>" + tag("name", action) + (parameter ? tag("parameterType", parameter) : "") +
               tag("returnType", "string") + "</action>";
  }
  return "<actions>" + actions + "</actions>";
}

QByteArray historyMarkup(const Node& point, const std::vector<Sample>& samples) {
  QByteArray rows = "<t>";
  // 64 bytes a row is an estimate that saves regrowing; longer rows still fit.
  rows.reserve(qsizetype(samples.size()) * 64);
  TimeWriter time;
  for (const Sample& sample : samples) {
    rows += "<r><c>";
    time.write(sample.time, rows);
    rows += "</c><c>";
    rows += point.point->valueText(sample.value);
    rows += "</c></r>";
  }
  rows += "</t>";
  return rows;
}

QByteArray Table::rowsMarkup() const {
  QByteArray markup;
  for (const QStringList& row : rows) {
    markup += "<r>";
    for (const QString& cell : row) markup += tag("c", cell);
    markup += "</r>";
  }
  return markup;
}

Table select(const Building& building, const Node& below, const QString& query, qint64 now) {
  // The name after "from" has to be there but is not looked at. Case does not matter in the
  // keywords.
  static const QRegularExpression form("^\\s*select\\s+(.+?)\\s+from\\s+[\\w:]+\\s*$",
                                       QRegularExpression::CaseInsensitiveOption);
  const auto match = form.match(query);
  if (!match.hasMatch()) return {.error = "Only \"select COLUMNS from points\" is answered here"};
  Table table;
  // "name, value" gives "name" and "value". The check below minds case and refuses an empty name,
  // as from "name,,value".
  for (const QString& column : match.captured(1).split(',')) table.columns += column.trimmed();
  if (table.columns == QStringList("*")) table.columns = fields;
  for (const QString& column : table.columns)
    if (!fields.contains(column)) return {.error = "No column " + column};
  addRows(table, building, below, now);
  return table;
}

QString fieldOf(const Building& building, const Node& point, const QString& name, qint64 now) {
  if (name == "name") return point.name;
  if (name == "path") return point.path;
  if (name == "unit") return point.point->unit;
  // The fields above need no reading, so the value is computed only for the others.
  const Reading reading = building.read(point, now);
  if (name == "value") return reading.value;
  if (name == "formatted") return reading.formatted;
  return name == "status" ? reading.status : QString();
}

}  // namespace sarvik::host
