/*
 * Turns live values into the texts of tips, labels and legends. Each function casts the item
 * first, then takes the value's own formatted texts or fills a text that the user assigned. For
 * the latter it gathers token sources, beginning with the members of the value, and fills nothing
 * when addTableRow fails.
 */
#include "charts/tips/value_texts.h"

#include "charts/tips/tip_tokens.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"

namespace sarvik {

using namespace charts;

QString formatGaugeDataTip(const Value& item) {
  auto* value = item.as<SarvikValue>();
  if (!value) return QStringLiteral("");
  const QString assigned = value->assignedDataTip();
  if (assigned.isEmpty())
    return bold(value->displayName() + u'\n' + value->formatedName()) + u'\n' +
           italic(value->formatedValue());
  std::vector<TokenSource> sources{membersOf(value)};
  return addTableRow(*value, sources) ? fillMarkup(assigned, sources) : QStringLiteral("");
}

QString formatGaugeLabel2(const Value& item) {
  auto* value = item.as<SarvikValue>();
  // A value that converts to NaN gets no label, while zero still shows its formatted text.
  return value && !std::isnan(Value(value->value()).toNumber()) ? value->formatedValue() : QStringLiteral("");
}

QString formatGaugeLegendLabel(const Value& item) {
  auto* value = item.as<SarvikValue>();
  return value ? value->displayName() : QStringLiteral("");
}

QString pieLabelfunction(const Value& item, double percent) {
  auto* value = item.as<SarvikValue>();
  if (!value) return QStringLiteral("");
  // Without the flag the label has four lines, the last one a percentage that is cut and not
  // rounded: 12.9 gives "12%".
  if (!value->extendedDisplayNameFlag()) {
    return QStringList{value->displayName(), value->formatedName(), value->formatedValue(),
                       wholePercent(percent)}
        .join(u'\n');
  }
  std::vector<TokenSource> sources{membersOf(value), percentValue(percent)};
  return addTableRow(*value, sources) ? fillTokens(value->assignedDisplayName(), sources)
                                      : QStringLiteral("");
}

QString columnLabelFunction(const Value& item) {
  if (const auto* value = item.as<SarvikValue>()) return value->formatedValue();
  const auto* sample = item.as<SarvikTimeValuePair>();
  // A sample is formatted by its series, so one without a series has no label.
  const SarvikValueSeries* series = sample ? sample->sarvikValueSeries() : nullptr;
  return series ? series->formatValue(sample->value()) : QStringLiteral("");
}

}  // namespace sarvik
