/*
 * Shows the rows of one sheet in a repeater, as copies that a filter script may reduce. A new
 * table, a change of the sheet or a new repeater leads to poll(), which copies the rows and calls
 * deliver(); that runs the filter and hands over the result. Since scripts work on the copies,
 * what they write does not reach the sheet's rows.
 */
#include "sheets/repeating/table_repeater_query.h"

#include "core/class_info.h"
#include "core/error.h"
#include "core/listening.h"
#include "dashboard/contracts/irepeater.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "runtime/texts/script_functions.h"
#include "runtime/texts/type_util.h"
#include "sheets/repeating/table_repeater_query_output.h"

namespace sarvik {

KV_REGISTER(TableRepeaterQuery, Object, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "TableRepeaterQuery")
    .implements<ISarvikRepeaterQuery>()
    .property("table", &TableRepeaterQuery::table, &TableRepeaterQuery::setTable)
    .writeOnly("target", &TableRepeaterQuery::setTarget)
    .transient()  // the binding of `table` is saved, and half of the pair would undo it
    .writeOnly("tableField", &TableRepeaterQuery::setTableField)
    .transient()
    .property("owner", &TableRepeaterQuery::owner)
    .property("queryString", &TableRepeaterQuery::queryString, &TableRepeaterQuery::setQueryString)
    .transient()
    .property("bqlString", &TableRepeaterQuery::bqlString, &TableRepeaterQuery::setBqlString)
    .transient()
    .property("hasBqlString", &TableRepeaterQuery::hasBqlString)
    .property("pollInterval", &TableRepeaterQuery::pollInterval, &TableRepeaterQuery::setPollInterval)
    .transient()
    .property("update", &TableRepeaterQuery::update, &TableRepeaterQuery::setUpdate)
    .transient()
    .method("poll", &TableRepeaterQuery::poll);

namespace {

// Makes one record for each copy in the same order, so a position here also fits copies_. Text
// cells become numbers, so "12" can be compared as 12, and cells that are neither text nor number
// are left out.
Ref<List> numericForms(const List& copies) {
  const auto forms = make<List>();
  for (const Value& copy : copies) {
    const auto numbers = make<Record>();
    for (const auto& [name, cell] : copy.as<Record>()->members()) {
      if (cell.isNumber()) numbers->set(name, cell);
      if (cell.isText()) numbers->set(name, SarvikTypeUtil::string2Number_0(cell.toText()));
    }
    forms->add(numbers);
  }
  return forms;
}

}  // namespace

void TableRepeaterQuery::setTable(KvTableData* table) {
  // The listener moves while table_ still names the old table, from which it has to be removed.
  moveListeners(table_, table, {{"changed"_n, {this, &TableRepeaterQuery::tableChanged}}});
  assign(table_, table, "table"_n, [this] { poll(); });
}

void TableRepeaterQuery::setTarget(Object* target) {
  target_ = target;
  bindTable();
}

void TableRepeaterQuery::setTableField(const QString& field) {
  tableField_ = field;
  bindTable();
}

void TableRepeaterQuery::bindTable() {
  // Target and field may arrive in either order, and the table stays unset until both are there.
  if (!target_ || tableField_.isEmpty()) return setTable(nullptr);
  // Binding uses the pair up. A new target alone then finds an empty field and unsets the table
  // until its field follows.
  KVMLBindingUtils::bindProperty(this, "table"_n, std::exchange(target_, nullptr),
                                 std::exchange(tableField_, {}));
}

ISarvikRepeater* TableRepeaterQuery::repeater() const {
  return dynamic_cast<ISarvikRepeater*>(repeater_.get());
}

void TableRepeaterQuery::setRepeater(ISarvikRepeater* repeater) {
  repeater_ = dynamic_cast<Object*>(repeater);
  poll();
}

void TableRepeaterQuery::tableChanged(TableChangeEvent& event) {
  // The table announces changes of all its sheets, and those of another sheet need no new copies.
  if (event.sheetid() == sheetid_) poll();
}

void TableRepeaterQuery::filterChanged() {
  try {
    // If the text cannot be read, the assignment does not happen and the last readable program
    // stays in use. An empty filter skips this, as passingCopies() then ignores the program.
    if (!filter_.isEmpty()) program_ = Script(filter_);
  } catch (const Error&) {
    // The user is still typing.
  }
  if (table_)
    poll();  // the filter before may have written into the copies, with "=" for "=="
  else
    deliver();
}

bool TableRepeaterQuery::poll() {
  if (!repeater_ || !table_) return true;
  // Made anew even when the sheet does not exist, so the repeater gets an empty result and not the
  // old rows.
  copies_ = make<List>();
  if (const KvTableSheet* sheet = table_->sheet(sheetid_)) {
    const std::vector<Name> columns = sheet->columnNames();
    for (const Value& row : sheet->rows()->toArray()) copies_->add(make<RowCopy>(row.object(), columns));
  }
  deliver();
  return true;
}

// A filter that never could be read lets nothing pass.
std::vector<Value> TableRepeaterQuery::passingCopies() const {
  // Copies can be filtered more than once, and one that passed before must not keep its old index
  // if it fails now.
  for (const Value& copy : *copies_) copy.object()->remove("Filter Index"_n);
  if (filter_.isEmpty()) return copies_->items();
  std::vector<Value> passing;
  if (!program_) return passing;
  const auto context = make<Record>();
  for (Name name : {"string2Date"_n, "formatDate"_n}) context->set(name, scriptFunction(name));
  // The numeric forms serve the test alone. What is passed on is the original copy with its texts.
  const Ref<List> tested = useNumericFilter_ ? numericForms(*copies_) : copies_;
  program_->runForEach(*tested, *context, [&](size_t position, const Value& result) {
    // The index counts passing copies and not rows: when rows 0 and 2 of three pass, they get 0
    // and 1. It is taken from the size before the copy is added.
    if (!result.toBoolean()) return;
    (*copies_)[position].object()->set("Filter Index"_n, int(passing.size()));
    passing.push_back((*copies_)[position]);
  });
  return passing;
}

void TableRepeaterQuery::deliver() {
  // Without copies or a repeater there is nothing to show yet, and poll() delivers once it has
  // both a repeater and a table.
  if (!copies_ || !repeater_) return;
  repeater()->setData(
      make<TableRepeaterQueryOutput>(passingCopies(), table_ ? table_->sheet(sheetid_) : nullptr));
}

}  // namespace sarvik
