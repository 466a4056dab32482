/*
 * Fills the dynamic properties of a repeated child from a row, and makes such rows out of the
 * points of charts. Writing goes property by property: a helper decides whether the row has a
 * value for it, and the property is then tied to the row or cut loose from it. A chart point
 * becomes a record in one of three ways, according to whether it came from a table, is a single
 * value or is a sample in time.
 */
#include "canvas/repeaters/repeated_row.h"

#include <QScopeGuard>

#include "canvas/properties/dynamic_property.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"
#include "runtime/objects/members.h"
#include "runtime/texts/globalization.h"
#include "sheets/model/table_data.h"
#include "sheets/repeating/ieditable_repeater_data.h"
#include "sheets/values/table_feed.h"
#include "toolkit/charts/axes/date_time_axis.h"
#include "toolkit/charts/series/cartesian_series.h"

namespace sarvik {

// --- rows into properties ---

namespace {

bool showsFields(const DynamicProperty& property) {
  const QString& type = property.type();
  return type == u"string" || type == u"number" || type == u"boolean" || property.isTrigger();
}

// None when the property has nothing to do with the row.
std::optional<Value> valueInRow(const DynamicProperty& property, const Object& row) {
  const Name field = property.name();
  const auto* special = dynamic_cast<const ISpecialRepeaterChildData*>(&row);
  if (special && special->hasFields(field)) return special->getValue(field);
  // A row action is tied to the row even when the row has no member of its name; other properties
  // without one are left out.
  if (!row.hasMember(field) && !property.isRowAction()) return {};
  return property.isTrigger() ? Value(false) : Value(row.get(field).toText());
}

}  // namespace

void fillQueryProperties(const ObservableList& properties, Object& row, IEditableRepeaterData* rows) {
  const bool wasProtecting = rows && rows->protecting();
  // The rows are protected while the properties are written, and the guard puts back the state
  // found here on every way out. A call made under protection therefore leaves it on.
  if (rows) rows->setProtecting(true);
  const auto restore = qScopeGuard([&] {
    if (rows) rows->setProtecting(wasProtecting);
  });
  for (const auto& property : propertiesIn(&properties)) {
    if (!showsFields(*property)) continue;
    const std::optional<Value> value = valueInRow(*property, row);
    // The row goes in before the value. Without a value both pointers are cleared, so a property
    // used for an earlier row stops editing that one and shows an empty text.
    property->setRow(value ? rows : nullptr, value ? &row : nullptr);
    property->setValue(value.value_or(QStringLiteral("")));
  }
}

// --- points of charts into rows ---

namespace {

Ref<Object> rowOfTable(const Object& point) {
  const KvTableSheet* sheet = TableFeed::of(point)->sheet();
  if (!sheet) return nullptr;
  const Ref<Object> cells = TableFeed::rowOf(point);
  auto row = make<Record>();
  // Without cells each column still gets a field, holding an empty text, so the record has the
  // same names either way.
  for (Name column : sheet->columnNames()) row->set(column, cells ? cells->get(column) : Value(""));
  return row;
}

QString noError(const SarvikValue* value) {
  return Value(value && value->hasStatus("ok")).toText();
}

Ref<Object> rowOfValue(const SarvikValue& value) {
  return Record::of({{"value"_n, value.value()},
                     {"formattedValue"_n, value.formatedValue()},
                     {"noError"_n, noError(&value)},
                     {"displayName"_n, value.displayName()}});
}

const DateTimeAxis* timeAxisOf(const Object* element) {
  const auto* series = dynamic_cast<const CartesianSeries*>(element);
  if (!series) return nullptr;
  for (Dimension dimension : {Dimension::Horizontal, Dimension::Vertical})
    if (const auto* axis = dynamic_cast<DateTimeAxis*>(series->dataTransform()->getAxis(dimension)))
      return axis;
  return nullptr;
}

Ref<Object> rowOfSample(const SarvikTimeValuePair& sample, const Object* chartSeries) {
  const SarvikValueSeries* series = sample.sarvikValueSeries();
  const Value value = sample.value();
  const bool hasValue = value.toBoolean();
  Ref<Record> row = Record::of({{"value"_n, hasValue ? value.toText() : ""},
                                {"formattedValue"_n, hasValue && series ? series->formatValue(value) : ""},
                                {"noError"_n, noError(series)},
                                {"fullDate"_n, ""},
                                {"axisDate"_n, ""}});
  const DateTimeAxis* axis = timeAxisOf(chartSeries);
  if (!axis) return row;
  const QString format = textOf(axis, "dateFormat"_n);
  // Only "server" selects the server's time. "UTC" takes the local stamp like other formats and
  // differs in the flag passed to the formatter.
  const Date date = format == u"server" ? sample.serverTimeStamp() : sample.localTimeStamp();
  row->set("fullDate"_n, SarvikGlobalization::formatDateTime(date, format == u"UTC"));
  row->set("axisDate"_n, axis->formatForScreen(date));
  return row;
}

}  // namespace

Ref<Object> rowOfChartItem(const Value& data) {
  const Ref<Object> point = memberOf(data.object(), "item"_n);
  const auto* value = dynamic_cast<SarvikValue*>(point.get());
  const auto* sample = dynamic_cast<SarvikTimeValuePair*>(point.get());
  if (!value && !sample) return nullptr;
  // Asked before the two types, since a point from a table shows its columns even though it is
  // also a value or a sample.
  if (TableFeed::of(*point)) return rowOfTable(*point);
  return value ? rowOfValue(*value) : rowOfSample(*sample, memberOf(data.object(), "element"_n));
}

}  // namespace sarvik
