/*
 * Translates between CSV text and the rows and columns of a sheet, with the cleaned header names
 * as the member names of each row.
 */
#include "sheets/queries/sheet_csv.h"

#include "runtime/objects/members.h"
#include "runtime/texts/column_names.h"
#include "runtime/texts/csv_parser.h"

namespace sarvik {

namespace {

QStringList namesOfHeader(QStringList header) {
  for (qsizetype place = 0; place < header.size(); ++place)
    header[place] = header[place].isEmpty() ? u'v' + QString::number(place) : safeColumnName(header[place]);
  // "row" is kept free because the sheet stores each row's position under it. An empty name has
  // become "v" and its place, so the first one is v0.
  return madeUnique(header, {"row"});
}

}  // namespace

bool fillFromCsv(KvTableSheet& sheet, const QString& text) {
  CsvReader reader(text);
  QStringList fields;
  const QStringList header = reader.next(fields) ? namesOfHeader(fields) : QStringList();
  const std::vector<Name> names(header.begin(), header.end());
  MemberMap blank;  // a copy of it has room for all cells at once
  for (Name name : names) blank[name] = {};
  blank["row"_n] = {};
  std::vector<Value> rows;
  bool isComplete = true;
  while (reader.next(fields)) {
    const auto row = make<Record>();
    // A short record does not get the blank members, so its missing cells stay absent: under a,b,c
    // the record 1,2 has no c.
    if (fields.size() >= header.size()) row->members() = blank;
    for (qsizetype place = 0; place < std::min(fields.size(), header.size()); ++place)
      row->members()[names[place]] = fields[place];
    // Empty surplus cells are harmless: under a,b the record 1,2, loses nothing, while 1,2,x makes
    // the result false.
    for (qsizetype place = header.size(); place < fields.size(); ++place)
      isComplete &= fields[place].isEmpty();
    rows.emplace_back(row);
  }
  sheet.assign(make<ObservableList>(std::move(rows)), KvTableColumn::listOf(header));
  return isComplete;
}

QString encodeCSV(const KvTableSheet& sheet, ComputedColumns computed) {
  std::vector<Name> names;
  for (const Ref<KvTableColumn>& column : sheet.allColumns())
    if (column->name() != u"row" && (!column->isComputed() || computed == ComputedColumns::Included))
      names.emplace_back(column->name());
  // A sheet with no column to write still gives a header and one record for each row, so the text
  // is not empty.
  if (names.empty()) names = {"row"_n};

  std::vector<std::vector<Value>> records(1);
  for (Name name : names) records[0].emplace_back(name.text());
  for (const Value& row : sheet.rows()->toArray()) {
    std::vector<Value>& record = records.emplace_back();
    for (Name name : names) record.push_back(fieldOf(row.object(), name));
  }
  return CsvParser::encodeCSV(records);
}

}  // namespace sarvik
