#include "sheets/values/table_query_value.h"

#include "core/class_info.h"
#include "dashboard/documents/binding_utils.h"
#include "sheets/values/table_data_definition.h"

namespace sarvik {

KV_REGISTER(TableQueryValue, SarvikValue, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "TableQueryValue")
    .property("tableQuery", &TableQueryValue::tableQuery, &TableQueryValue::setTableQuery)
    .bindingOnly()
    .property("owner", &TableQueryValue::tableQuery);

TableQueryValue::TableQueryValue() {
  storeDefinition(make<TableDataDefinition>());
  dataDefinition()->setParent(this);
}

void TableQueryValue::setTableQuery(TableQueryFields* query) {
  if (query == tableQuery_.get()) return;
  tableQuery_ = query;
  SarvikBindingUtils::checkSetBinding(this, "tableQuery"_n, query);
}

void TableQueryValue::nameChanged() {
  nodeOrd_ = QStringLiteral("station:|slot:/") + xValue_;
  dispatchDataUpdate();
}

DeclaredAxes TableQueryValue::declaredAxes() const {
  if (!tableQuery_) return {};
  return {tableQuery_->xAxis(), tableQuery_->yAxis(), tableQuery_->rField()};
}

QString TableQueryValue::formatedName() const {
  return tableQuery_ ? tableQuery_->nameField() : QStringLiteral("");
}

QString TableQueryValue::getFormatedUnit() const {
  return tableQuery_ ? tableQuery_->valueField() : QStringLiteral("");
}

Object* TableQueryValue::tableHolder() const {
  return tableQuery_ ? tableQuery_->tableHolder() : nullptr;
}

QString TableQueryValue::tableEnumeration() const {
  return tableQuery_ ? tableQuery_->tableEnumeration() : QString();
}

}  // namespace sarvik
