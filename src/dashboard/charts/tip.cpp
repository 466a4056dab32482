/*
 * Supplies the pieces that tips and labels share: escaped bold and italic text, the table row
 * behind an item, and token sources for that row and for a slice's percentage. The row is found
 * through the item's table source, its sheet and its row number.
 */
#include "dashboard/charts/tip.h"

#include "core/numbers.h"
#include "dashboard/charts/chart_classes.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"

namespace sarvik::charts {

QString bold(const QString& text) {
  return QStringLiteral("<b>%1</b>").arg(text.toHtmlEscaped());
}

QString italic(const QString& text) {
  return QStringLiteral("<i>%1</i>").arg(text.toHtmlEscaped());
}

// --- table rows ---

Ref<Object> tableSource(const Object& item) {
  return tableValue.has(&item) ? memberOf(&item, "tableQuery"_n)
                               : Ref<Object>(tableSeries.in(item.get("sarvikValueSeries"_n)));
}

Ref<Object> tableRow(const Object& item) {
  const Ref<Object> source = tableSource(item);
  const QString row = textOf(&item, "row"_n);
  if (!source || row.isEmpty()) return nullptr;
  const Value sheet = itemAt(memberOf(source, "table"_n), source->get("sheetid"_n).toInt());
  return itemAt(memberOf(sheet.object(), "rows"_n), Value(row).toInt()).object();
}

bool isTableData(const Object& item) {
  // A table value counts even when its query is missing; addTableRow() then reports a lost row
  // instead of letting the text through.
  return tableValue.has(&item) || tableSource(item);
}

bool addTableRow(const Object& item, std::vector<TokenSource>& sources) {
  if (!isTableData(item)) return true;
  const Ref<Object> row = tableRow(item);
  if (row) sources.push_back(membersOf(row));
  return row;
}

// --- shares of a pie ---

QString wholePercent(double percent) {
  return numberToText(std::trunc(percent)) + QLatin1Char('%');
}

TokenSource percentValue(double percent) {
  return [percent, isShown = false](const QString& name) mutable -> std::optional<QString> {
    // The name is compared first, so other tokens do not use up the one showing.
    if (name != u"percentValue" || std::exchange(isShown, true)) return {};
    return wholePercent(percent);
  };
}

}  // namespace sarvik::charts
