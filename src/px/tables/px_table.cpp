/*
 * Puts a data grid into a widget and, for a bound table, fills that grid from a query on the
 * station. A binding hands its absolute ord to the table it stands in, sendRequest puts it to the
 * host of the context, and fill turns the answer into columns and rows. Requests are numbered, so
 * answers may come in any order.
 */
#include "px/tables/px_table.h"

#include "core/class_info.h"
#include "dashboard/metadata/class_features.h"
#include "live/contracts/api.h"
#include "live/contracts/while_alive.h"
#include "px/attributes/px_attribute_value_manager.h"
#include "px/px_context.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(PxTable, PxWidget, "com.tolvane.px.components")
    .element("px", "PxTable")
    .feature(PxElement{"Table"})
    .feature(DataBinder{})
    .property("content", &PxTable::content)
    .transient();
KV_REGISTER(PxBoundTable, PxTable, "com.tolvane.px.components")
    .element("px", "PxBoundTable")
    .feature(PxElement{"BoundTable"})
    .feature(DataBinder{})
    .feature(ShouldSerializeChildren{false})  // its binding, which dashboards cannot hold
    .method("sendRequest", &PxBoundTable::sendRequest);
KV_REGISTER(PxTableBinding, PxChildBinding, "com.tolvane.px.components.bindings")
    .feature(PxElement{"TableBinding"});

void PxTable::registerSetters() {
  SetterRegistrator(*this).registerSetter<BaseVisualSetter>(
      {"multipleSelection", "headerVisible", "optionsButtonVisible", "hgridVisible", "vgridVisible",
       "extendedResize", "hscrollBarVisible", "vscrollBarVisible", "gridBrush"});
}

void PxTable::updateDisplay(QSizeF size) {
  PxWidget::updateDisplay(size);
  content_->setActualSize(size.width(), size.height());
}

void PxBoundTable::sendRequest(const QString& ord) {
  const IPxContext* context = pxContextOf(*this);
  // Without a context there is no host to ask. The count has not moved yet, so an answer still
  // under way remains valid.
  if (!context) return;
  // The callback keeps its own copy of the number: once a second request has made question_ 2, the
  // answer that carries 1 is dropped.
  const auto answered = [this, question = ++question_](const Ref<Record>& result) {
    if (question == question_) fill(result);
  };
  SarvikAPI::getInstance(context->host())->getBQLResultset(whileAlive(this, answered), ord);
}

void PxBoundTable::fill(const Record* result) {
  DataGrid& grid = *content();
  const Value header = result ? result->get("header"_n) : Value();
  const auto columns = make<List>();
  for (const Value& title : header.as<List>() ? header.as<List>()->items() : std::vector<Value>()) {
    // The size before adding names the column, "0", then "1", so equal titles stay distinct.
    const auto column = make<DataGridColumn>(QString::number(columns->size()));
    column->setHeaderText(title.toText());
    column->setMinWidth(measureLine(title.toText(), TextFormat::of(grid)).width);
    columns->add(column);
  }
  // A null result empties the grid: no rows, and a list without columns.
  grid.setDataProvider(result ? result->get("rows"_n) : Value());
  grid.setColumns(columns);
  invalidateLayout();
}

void PxTableBinding::handOver(const QString& absoluteOrd) {
  if (auto* table = dynamic_cast<PxBoundTable*>(parent())) table->sendRequest(absoluteOrd);
}

}  // namespace sarvik
