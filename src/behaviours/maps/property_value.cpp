/*
 * Keeps a text in step with a property of another object. Changes of target, field or enabled
 * state lead to follow(), which binds that property to `value`, or to `currentTable` when a column
 * is to be read from a table. In the second case the table is listened to, and readTable() turns a
 * cell or an aggregate into text. Both ways end in setValue(), which dispatches "valueChanged"
 * while enabled. The binding to the target is also entered in a list of the target's container,
 * and must leave that list when the target changes.
 */
#include "behaviours/maps/property_value.h"

#include <cmath>

#include "core/class_info.h"
#include "core/known_words.h"
#include "core/numbers.h"
#include "dashboard/contracts/icontainer.h"
#include "dashboard/documents/binding_utils.h"
#include "dashboard/walks/parent_search.h"
#include "dashboard/walks/target_labels.h"
#include "runtime/texts/type_util.h"

namespace sarvik {

KV_REGISTER(PropertyValue, IMapValue, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "PropertyValue")
    .feature(knownWords("tableValueType", PropertyValue::TABLE_FIRST, PropertyValue::TABLE_LAST,
                        PropertyValue::TABLE_SUM, PropertyValue::TABLE_AVERAGE, PropertyValue::TABLE_MIN,
                        PropertyValue::TABLE_MAX, PropertyValue::TABLE_COUNT))
    .implements<IPropertyValue>()
    .property("target", &PropertyValue::target,
              [](PropertyValue& self, const Value& target) {
                if (!target.isSimple()) self.setTarget(target.object());
              })
    .bindingOnly()
    .property("field", &PropertyValue::field, &PropertyValue::setField)
    .property("tableDataField", &PropertyValue::tableDataField, &PropertyValue::setTableDataField)
    .property("enabled", &PropertyValue::enabled, &PropertyValue::setEnabled)
    .transient()
    .property("value", &PropertyValue::value, &PropertyValue::setValue)
    .transient()
    .property("currentTable", &PropertyValue::currentTable, &PropertyValue::setCurrentTable)
    .transient()
    .property("parent", &PropertyValue::parent, &PropertyValue::setParent)
    .transient()
    .property("maxRowIndex", &PropertyValue::maxRowIndex);

namespace {

QString cellText(const ObservableList& rows, int index, Name column) {
  const Value row = rows.getItemAt(index);
  return row.isObject() ? fromValue<QString>(row.object()->get(column)) : QString();
}

// Of a column with at least one row.
QString columnAggregate(const QString& kind, const ObservableList& rows, Name column) {
  const int count = rows.length();
  // First and last give the cell's text as it stands, and the count is that of the rows, whatever
  // their cells hold.
  if (kind == PropertyValue::TABLE_FIRST) return cellText(rows, 0, column);
  if (kind == PropertyValue::TABLE_LAST) return cellText(rows, count - 1, column);
  if (kind == PropertyValue::TABLE_COUNT) return QString::number(count);

  const bool isExtreme = kind == PropertyValue::TABLE_MIN || kind == PropertyValue::TABLE_MAX;
  std::vector<double> numbers;
  for (int index = 0; index < count; ++index) {
    const QString text = cellText(rows, index, column);
    const double number =
        isExtreme ? SarvikTypeUtil::string2Number_0(text) : SarvikTypeUtil::string2Number_NaN(text);
    // Cells that read as NaN are left out, from the divisor of the average too: for 4, NaN and 8
    // it is 12 / 2 = 6, not 12 / 3 = 4.
    if (!std::isnan(number)) numbers.push_back(number);
  }
  const double sum = std::accumulate(numbers.begin(), numbers.end(), 0.0);
  // Comes before the test for an empty list, so a column without numbers has the sum 0, but an
  // empty text for the average.
  if (kind == PropertyValue::TABLE_SUM) return numberToText(sum);
  if (numbers.empty()) return "";
  if (kind == PropertyValue::TABLE_AVERAGE) return numberToText(sum / double(numbers.size()));
  if (kind == PropertyValue::TABLE_MIN) return numberToText(std::ranges::min(numbers));
  return kind == PropertyValue::TABLE_MAX ? numberToText(std::ranges::max(numbers)) : "";
}

void announceBindings(Object* readObject) {
  if (auto* container = dynamic_cast<Object*>(findParentOfType<ISarvikContainer>(readObject)))
    container->dispatch("sarvikBindingsChanged"_n);
}

}  // namespace

// The field is in place before setTarget() calls follow(). Nothing is bound yet all the same,
// because a new object is disabled until setEnabled().
PropertyValue::PropertyValue(Object* target, Name field) : field_(field) {
  setTarget(target);
}

PropertyValue::~PropertyValue() {
  if (listedIn_) listedIn_->removeItem(listedBinding_);
}

QString PropertyValue::displayFullName() const {
  return getTargetLabel(target_, true) + '.' + getFieldName(target_, field_.text());
}

// Enabling comes last, so that the copy begins to follow with its settings complete. The sheet is
// copied on its own, since the stored column no longer has the prefix: of "1:Temp" it holds
// "Temp".
Ref<IMapValue> PropertyValue::clone(Object* parent) const {
  auto copy = make<PropertyValue>(target_, field_);
  copy->setParent(parent ? parent : parent_.get());
  copy->setTableDataField(column_);
  copy->setTableSheetid(tableSheetid_);
  copy->setTableRowIndex(tableRowIndex_);
  copy->setTableValueType(tableValueType_);
  copy->setEnabled(enabled_);
  return copy;
}

// --- what is followed ---

void PropertyValue::setTarget(const Ref<Object>& target) {
  if (target == target_.get()) return;
  // Must run while target_ is still the old target, whose container is told that the binding has
  // gone.
  delistBinding();
  assign(target_, target, "target"_n, [this] {
    // The binding has to be set before enlistBinding() asks for its descriptor.
    SarvikBindingUtils::checkSetBinding(this, "target"_n, target_.get());
    enlistBinding();
    follow();
  });
}

void PropertyValue::enlistBinding() {
  listedBinding_ = KVMLBindingUtils::getBindingDescriptor(this, "target"_n);
  const auto* container = findParentOfType<ISarvikContainer>(target_);
  if (!listedBinding_ || !container) return;
  // The list is remembered because the target may be in another container, or in none, by the time
  // the binding is taken out again.
  listedIn_ = container->sarvikBindingFromDescriptors();
  if (listedIn_) listedIn_->addItem(listedBinding_);
  announceBindings(target_);
}

void PropertyValue::delistBinding() {
  // Cleared before the removal, so that neither a nested call nor the destructor removes the
  // binding a second time. The strong reference keeps the list alive meanwhile.
  const Ref<ObservableList> list = std::exchange(listedIn_, nullptr).get();
  if (list && list->removeItem(listedBinding_)) announceBindings(target_);
}

void PropertyValue::setField(Name field) {
  assign(field_, field, "field"_n, [this] { follow(); });
}

void PropertyValue::setEnabled(bool enabled) {
  assign(enabled_, enabled, "enabled"_n, [this] { follow(); });
}

// Both bindings are undone first, as either may have been in use. Without a usable target the last
// text stays, and so does the table, though it is no longer listened to.
void PropertyValue::follow() {
  KVMLBindingUtils::unbindProperty(this, "value"_n);
  KVMLBindingUtils::unbindProperty(this, "currentTable"_n);
  const Listener tableListener(this, &PropertyValue::tableChanged);
  const Ref<Object> target = target_.get();
  if (!enabled_ || !target || !field_ || !target->hasMember(field_)) {
    if (table_) table_->removeEventListener("changed"_n, tableListener);
    return;
  }
  // The table may be left over from before a pause, without its listener. If it were kept,
  // setCurrentTable() would take the same table for no change and never listen to it again.
  setCurrentTable(nullptr);
  const Value held = column_.isEmpty() ? Value() : target->get(field_);
  // A property that is still empty counts as a table, since one may arrive later. Any other
  // content is read as plain text, even though a column is chosen.
  const bool readsTable = !column_.isEmpty() && (held.isNone() || held.as<KvTableData>());
  KVMLBindingUtils::bindProperty(this, readsTable ? "currentTable"_n : "value"_n, target, field_);
}

void PropertyValue::setValue(const QString& value) {
  assign(value_, value, "value"_n, [this] {
    if (enabled_) dispatch("valueChanged"_n);
  });
}

// --- tables ---

void PropertyValue::setTableDataField(const QString& column) {
  const bool hadColumn = !column_.isEmpty();
  const QStringList parts = column.split(':');
  // Assigned directly, because setTableSheetid() would read the table at once, with the new sheet
  // but the old column.
  if (parts.size() > 1) assign(tableSheetid_, toInt32(textToNumber(parts[0])), "tableSheetid"_n);
  assign(column_, parts.size() > 1 ? parts[1] : column, "tableDataField"_n);
  // Only the first column can move the binding from `value` to `currentTable`; from one column to
  // the next, reading again is enough.
  if (!hadColumn && !column_.isEmpty()) follow();
  readTable();
}

void PropertyValue::setCurrentTable(const Ref<KvTableData>& table) {
  // Without this test, the steps below would needlessly detach and attach the listener of the same
  // table.
  if (table == table_) return;
  const Listener listener(this, &PropertyValue::tableChanged);
  if (table_) table_->removeEventListener("changed"_n, listener);
  if (table) table->addEventListener("changed"_n, listener);
  assign(table_, table, "currentTable"_n, [this] { readTable(); });
}

// The result is 0 without a sheet as well as for a single row, and -1 for a sheet that has no
// rows.
int PropertyValue::maxRowIndex() const {
  const KvTableSheet* sheet = table_ ? table_->sheet(tableSheetid_) : nullptr;
  return sheet ? sheet->rows()->length() - 1 : 0;
}

void PropertyValue::tableChanged(TableChangeEvent& event) {
  if (event.sheetid() == tableSheetid_ && event.affects(Name(column_))) readTable();
}

// While disabled, the last text stays. A missing or empty sheet gives an empty text, so
// columnAggregate() can count on at least one row.
void PropertyValue::readTable() {
  if (!table_ || !enabled_) return;
  const KvTableSheet* sheet = table_->sheet(tableSheetid_);
  if (!sheet || sheet->rows()->length() == 0) return setValue("");
  const ObservableList& rows = *sheet->rows();
  // -1 stands for no chosen row. Any other index outside the sheet gives an empty text: with five
  // rows, 4 is the last that is read. With neither a row nor an aggregate, the value is left
  // alone.
  if (tableRowIndex_ != -1)
    setValue(tableRowIndex_ >= 0 && tableRowIndex_ < rows.length()
                 ? cellText(rows, tableRowIndex_, Name(column_))
                 : "");
  else if (!tableValueType_.isEmpty())
    setValue(columnAggregate(tableValueType_, rows, Name(column_)));
}

}  // namespace sarvik
