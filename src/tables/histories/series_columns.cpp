/*
 * Fits the columns of a table to its merged fields, one by one in the same order. It remembers
 * what each column showed last, to tell its own headers from those given by others.
 */
#include "tables/histories/series_columns.h"

#include "tables/columns/tooltip_data_grid_column.h"

namespace sarvik {

Ref<DataGridColumn> SeriesColumns::timeColumn(const Value& headerRenderer) {
  auto column = make<TooltipDataGridColumn>("formattedTimestamp");
  column->setHeaderText("Date");
  column->setHeaderRenderer(headerRenderer);
  column->setWidth(200);
  column->setSortable(false);
  column->setDraggable(false);
  return column;
}

void SeriesColumns::adjust(GridColumns& columns, const HistoryMerge::Fields& fields,
                           const Value& headerRenderer, const HeaderOf& headerOf) {
  // A different count resets the width, renderer and header of every column, not just of the added
  // ones.
  const bool isWhole = columns.size() != fields.size();
  columns.resize(fields.size());
  std::vector<Shown> shown;
  for (size_t index = 0; index < fields.size(); ++index) {
    Ref<DataGridColumn>& column = columns[index];
    if (!column) {
      column = make<TooltipDataGridColumn>();
      column->setWordWrap(true);
    }
    column->setSortable(false);
    column->setDataField(fields[index].key.text());
    if (isWhole || column->headerRenderer().isNone()) column->setHeaderRenderer(headerRenderer);
    if (isWhole) column->setWidth(250);

    SarvikValueSeries* series = fields[index].series;
    const Header header = series ? headerOf(*series) : Header();
    if (isWhole || hasStaleHeader(*column, series)) {
      column->setHeaderText(header.text);
      // Columns from a document may be of another class and then get no tooltip.
      if (auto* tipped = dynamic_cast<TooltipDataGridColumn*>(column.get()))
        tipped->setTooltip(header.tooltip);
    }
    shown.push_back({column, series, header.text});
  }
  // Replaced only after the loop, because hasStaleHeader() still compares with the previous state.
  shown_ = std::move(shown);
}

// The column showed another series until now, or bears a name that may have been completed since.
bool SeriesColumns::hasStaleHeader(const DataGridColumn& column, const SarvikValueSeries* series) const {
  const auto before = std::ranges::find_if(shown_, [&](const Shown& each) { return each.column == &column; });
  // If the series was called "A" and the header still says "A", it follows a new name; a header
  // changed to "Inlet" stays while the series is the same. Columns not seen before keep theirs.
  return before != shown_.end() && (before->series != series || before->text == column.headerText());
}

}  // namespace sarvik
