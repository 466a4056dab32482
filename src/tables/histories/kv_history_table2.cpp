/*
 * Adds header settings to the paged table and registers it with the property inspector and a
 * binder for historic data. In a property pass the base class first puts its page into the grid,
 * and only then are the header settings applied to that grid. The base class calls the other two
 * overrides when it needs a header renderer or takes over a time column.
 */
#include "tables/histories/kv_history_table2.h"

#include "inspector/processor/property_inspector_adapter.h"
#include "inspector/processor/property_rules.h"
#include "tables/columns/tooltip_data_grid_column.h"
#include "tables/histories/history_table_binder.h"

namespace sarvik {

KV_REGISTER(KvHistoryTable2, KvHistoryTableBase, "com.tolvane.sarvik.components")
    .element("components", "KvHistoryTable2")
    .feature(DataBinder{.makeBinder = binderOf<HistoryTableBinder>(),
                        .acceptedDataType = DataType::Historic,
                        .replaceable = true})
    .feature(InspectableClass{})
    .feature(ShouldSerializeChildren{false})
    .feature(MetadataContext::DataGridsContext)
    .style("headerStyleName", StyleType::Text, "dataGridStyles")
    .include(addHeaderStyling);

static const bool historyTableHeaderRule =
    commitRule<KvHistoryTable2>(CommitStep::HistoryTableHeaders, {"useDefaultHeaderSkin", "showHeaders"},
                                [](KvHistoryTable2& table, const Edit& edit) {
                                  table.set(edit.property, edit.value);
                                  PropertyInspectorAdapter::instance().reselectObject();
                                });

void KvHistoryTable2::commitProperties() {
  KvHistoryTableBase::commitProperties();
  const Ref<DataGrid> grid = dataGrid();
  if (!grid) return;
  grid->setShowHeaders(showHeaders_);
  commitHeaderStyling(*this, *grid);
}

Value KvHistoryTable2::getHeaderRendererFactory() const {
  return HeaderStyling::getHeaderRendererFactory();
}

Ref<DataGridColumn> KvHistoryTable2::takeAsTimeColumn(DataGridColumn& column) const {
  Ref<DataGridColumn> taken = &column;
  // A column of another class is replaced by a tooltip column that takes over its field, width,
  // header text and draggable setting; its other settings are not copied here.
  if (!column.isA(TooltipDataGridColumn::staticClass())) {
    taken = make<TooltipDataGridColumn>(column.dataField());
    taken->setWidth(column.width());
    taken->setHeaderText(column.headerText());
    taken->setDraggable(column.draggable());
  }
  // A renderer that the column already has is kept.
  if (taken->headerRenderer().isNone()) taken->setHeaderRenderer(getHeaderRendererFactory());
  return taken;
}

}  // namespace sarvik
