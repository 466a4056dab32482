/*
 * Declares the tooltip column with its two styles, and the rule by which its "fill" is read.
 */
#include "tables/columns/tooltip_data_grid_column.h"

#include "inspector/processor/property_rules.h"
#include "toolkit/grid/data_grid.h"

namespace sarvik {

KV_REGISTER(TooltipDataGridColumn, DataGridColumn, "com.tolvane.sarvik.components.uiHelpers")
    .element("uiHelpers", "TooltipDataGridColumn")
    .inheritedStyle("headerTextcolor", StyleType::Color)
    .style("fill", StyleType::Object);

static const bool columnFillRule = readRule<TooltipDataGridColumn>(
    ReadStep::ColumnFill, {"fill"}, [](const TooltipDataGridColumn& column, const Edit&) -> Value {
      const Value fill = column.getStyle("fill"_n);
      // A column outside a grid has no "predefinedFill" to be read against, so the plain style
      // goes out under "value".
      if (!column.grid()) return Record::of({{"value"_n, fill}});
      return fillValue(fill, column.grid()->getStyle("predefinedFill"_n));
    });

}  // namespace sarvik
