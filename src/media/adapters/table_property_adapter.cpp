/*
 * Translates between a KvTableData and the plain records that a widget holds, one for each sheet
 * with its name, columns and rows. Encoding writes a list of such records; decoding takes that
 * list, or a single record for a table with one sheet. A column named "row" is left out of the
 * columns in both directions. When decoding, the columns are settled first, because they decide
 * which cells of a row are taken.
 */
#include "media/adapters/table_property_adapter.h"

#include "core/error.h"
#include "core/record.h"
#include "runtime/objects/members.h"
#include "sheets/model/table_data.h"

namespace sarvik {

namespace {

Ref<Record> encodeSheet(const KvTableSheet& sheet) {
  const auto columns = make<List>(), rows = make<List>();
  for (const Ref<KvTableColumn>& column : sheet.allColumns())
    if (column->name() != u"row")
      columns->add(Record::of({{"name"_n, column->name()}, {"type"_n, enumText(column->type())}}));
  // Each row is copied into a new record with all its fields, even those that no listed column
  // names. A row that is no object becomes an empty record, so the number of rows stays the same.
  for (const Value& row : sheet.rows()->toArray()) {
    auto copy = make<Record>();
    if (const Object* fields = row.object())
      for (Name key : fields->keys()) copy->set(key, fields->get(key));
    rows->add(copy);
  }
  return Record::of({{"sheetName"_n, sheet.sheetName()}, {"columns"_n, columns}, {"rows"_n, rows}});
}

Ref<List> decodeColumns(const List& columns) {
  auto decoded = make<List>();
  for (const Value& column : columns) {
    const Value name = fieldOf(column.object(), "name"_n);
    if (name.isNone() || name.toText() == u"row") continue;
    // A missing or unknown type makes a text column.
    const bool isNumber =
        strictlyEqual(fieldOf(column.object(), "type"_n), TablePropertyAdapter::SUPPORTED_COL_TYPES[0]);
    decoded->add(make<KvTableColumn>(name.toText(),
                                     isNumber ? KvTableColumn::Type::Number : KvTableColumn::Type::String));
  }
  return decoded;
}

Ref<List> decodeRows(const List& rows, const List& columns) {
  std::vector<Name> names;
  // Relies on decodeColumns() having built the list, since the cast is not checked. With columns a
  // and b, a row {a: 1, c: 2} becomes {a: 1}.
  for (const Value& column : columns) names.emplace_back(column.as<KvTableColumn>()->name());
  auto decoded = make<List>();
  for (const Value& row : rows) {
    auto copy = make<Record>();
    for (Name name : names)
      if (const Value cell = fieldOf(row.object(), name); !cell.isUndefined()) copy->set(name, cell);
    decoded->add(copy);
  }
  return decoded;
}

// Into a sheet, or a table, which has the same setters for its first one.
template <class Target>
void decodeInto(Target& target, const Value& source) {
  const Ref<List> given = fieldOf(source.object(), "columns"_n).as<List>(),
                  rows = fieldOf(source.object(), "rows"_n).as<List>();
  // Without columns the target stays untouched, and rows alone are ignored. Without rows, only the
  // columns are set.
  if (!given) return;
  const Ref<List> columns = decodeColumns(*given);
  const Ref<List> cells = rows ? decodeRows(*rows, *columns) : nullptr;
  target.setColumns(columns);
  if (cells) target.setRows(cells);
}

}  // namespace

Value TablePropertyAdapter::decodeProperty(IRelativizable&, const Value& widgetValue) const {
  auto table = make<KvTableData>();
  const auto* sheets = widgetValue.as<List>();
  if (!sheets) {
    decodeInto(*table, widgetValue);
    return table;
  }
  for (const Value& source : *sheets) {
    auto sheet = make<KvTableSheet>();
    // A sheet without a text as its name is still added, but empty, so the sheets after it keep
    // their positions.
    if (const Value name = fieldOf(source.object(), "sheetName"_n); name.isText()) {
      sheet->setSheetName(name.toText());
      decodeInto(*sheet, source);
    }
    table->addItem(sheet);
  }
  return table;
}

Value TablePropertyAdapter::encodeProperty(IRelativizable&, const Value& hostValue) const {
  auto sheets = make<List>();
  // No value means no sheets; a value of another kind throws.
  if (hostValue.isNone()) return sheets;
  auto* table = hostValue.as<KvTableData>();
  if (!table) throw Error("The value is no table");
  for (int index = 0; index < table->length(); ++index)
    if (const KvTableSheet* sheet = table->sheet(index)) sheets->add(encodeSheet(*sheet));
  table->dispatchChangeEvent();
  return sheets;
}

}  // namespace sarvik
