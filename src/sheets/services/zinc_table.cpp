/*
 * Turns a Zinc grid into text rows and matching sheet columns. The fields are settled first, so
 * that rows and columns use the same names. The rows come next, and making them also records which
 * fields had display texts. The columns must therefore come last, as they depend on what the rows
 * turned out to hold.
 */
#include "sheets/services/zinc_table.h"

#include "live/values/parented_collection.h"
#include "runtime/texts/column_names.h"
#include "sheets/model/table_column.h"

namespace sarvik {

namespace {

struct SheetField {
  // Points into the grid's columns, so a field must not outlive the grid.
  const SMeta* source;
  Name name;
  Name displayName;  // of the field for the display texts of refs; empty when they are not wanted
  bool hasDisplays = false;
};

// Gives one field for each grid column, in the same order. The name comes from the chosen tag when
// that has a text, otherwise from the column itself.
std::vector<SheetField> fieldsOf(const SGrid& grid, const ZincTable::Options& options) {
  QStringList names;
  for (const SMeta& column : grid.cols) {
    const IZincData* given = column.tags.find(Name::known(options.columnNameField));
    names += given && !given->toString().isEmpty() ? safeFieldName(given->toString()) : column.name.text();
  }
  std::vector<SheetField> fields;
  for (const QString& name : madeUnique(names, {"row"})) {
    // The number of fields made so far is the index of the current column, which relies on
    // madeUnique() keeping the order and number of the names.
    const SMeta& column = grid.cols[fields.size()];
    // "id" gets no such field because the display text of its record goes under "dis". A column
    // "siteRef" would get "siteRefDis".
    const bool wantsDisplays = options.includeMetaDis && column.name != "id"_n;
    fields.push_back({&column, name, wantsDisplays ? Name(name + "Dis") : Name()});
  }
  return fields;
}

// Cells are looked up by the grid's name and stored under the sheet's. A missing cell leaves no
// member, and one display text in any row is enough to set hasDisplays for the field.
Ref<Record> rowOfRecord(const SRecord& record, std::vector<SheetField>& fields) {
  auto row = make<Record>();
  for (SheetField& field : fields) {
    const IZincData* cell = record.cells().find(field.source->name);
    if (!cell) continue;
    row->members()[field.name] = cell->toString();
    const QString display = field.displayName ? record.getRefDisplay(field.source->name) : QString();
    if (display.isEmpty()) continue;
    row->members()[field.displayName] = display;
    field.hasDisplays = true;
  }
  return row;
}

Ref<KvTableColumn> columnOfField(const SheetField& field) {
  auto column = make<KvTableColumn>(field.name.text());
  const ZincTags& tags = field.source->tags;
  const IZincData* dis = tags.find("dis"_n);
  // The column's own display text wins, and its "dis" tag serves only when that text is null.
  column->setDis(field.source->display.isNull() && dis ? dis->toString() : field.source->display);
  if (tags.isEmpty()) return column;
  const auto meta = make<Record>();
  for (const auto& [name, value] : tags) meta->set(name, value->toString());
  column->setMeta(meta);
  return column;
}

}  // namespace

ZincTable::ZincTable(const SGrid& grid, const Options& options) {
  std::vector<SheetField> fields = fieldsOf(grid, options);
  std::vector<Value> records;
  bool hasRecordDisplays = false;
  for (const Ref<SRecord>& record : grid.rows) {
    const Ref<Record> row = rowOfRecord(*record, fields);
    // Tested after the cells are in, so a "dis" cell of the grid is kept and not overwritten by
    // the record's text.
    if (!row->hasMember("dis"_n)) {
      row->set("dis"_n, record->getDisp());
      hasRecordDisplays = true;
    }
    // Taken before the row is appended, so counting starts at "0".
    row->set("indexNumber"_n, QString::number(records.size()));
    records.emplace_back(row);
  }
  rows = make<ObservableList>(std::move(records));

  columns = make<SarvikParentedCollection>();
  for (const SheetField& field : fields) {
    columns->addItem(columnOfField(field));
    if (field.hasDisplays) columns->addItem(make<KvTableColumn>(field.displayName.text()));
    if (hasRecordDisplays && field.source->name == "id"_n) columns->addItem(make<KvTableColumn>("dis"));
  }
}

}  // namespace sarvik
