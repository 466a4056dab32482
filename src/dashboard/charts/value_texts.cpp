/*
 * Makes the texts of gauges, pies and columns from items whose members are read by name. An item
 * that is no live value gives "", except in columnLabelFunction(), which also takes samples.
 * Assigned texts are filled from the value's members and its table row, and become "" when that
 * row is gone.
 */
#include "dashboard/charts/value_texts.h"

#include "dashboard/charts/tip.h"
#include "runtime/objects/live_classes.h"
#include "runtime/objects/members.h"

namespace sarvik {

using namespace charts;

QString formatGaugeDataTip(const Value& item) {
  const Ref<Object> value = live::value.in(item);
  if (!value) return QStringLiteral("");
  const QString assigned = textOf(value, "assignedDataTip"_n);
  // Both names share one bold passage with a newline between them, and the formatted value follows
  // in italics.
  if (assigned.isEmpty())
    return bold(textOf(value, "displayName"_n) + u'\n' + textOf(value, "formatedName"_n)) + u'\n' +
           italic(textOf(value, "formatedValue"_n));
  std::vector<TokenSource> sources{membersOf(value)};
  return addTableRow(*value, sources) ? fillMarkup(assigned, sources) : QStringLiteral("");
}

QString formatGaugeLabel2(const Value& item) {
  const Object* value = live::value.in(item);
  // A value that is not a number gets no label, rather than its formatted text.
  return value && !std::isnan(value->get("value"_n).toNumber()) ? textOf(value, "formatedValue"_n)
                                                                : QStringLiteral("");
}

QString formatGaugeLegendLabel(const Value& item) {
  const Object* value = live::value.in(item);
  return value ? textOf(value, "displayName"_n) : QStringLiteral("");
}

QString pieLabelfunction(const Value& item, double percent) {
  const Ref<Object> value = live::value.in(item);
  if (!value) return QStringLiteral("");
  // Without the flag the label is four plain lines: two names, the formatted value and the
  // percentage cut to a whole number, so 33.7 ends as "33%". No tags are added and nothing is
  // escaped.
  if (!value->get("extendedDisplayNameFlag"_n).toBoolean()) {
    QStringList lines;
    for (Name line : {"displayName"_n, "formatedName"_n, "formatedValue"_n}) lines += textOf(value, line);
    return (lines << wholePercent(percent)).join(u'\n');
  }
  std::vector<TokenSource> sources{membersOf(value), percentValue(percent)};
  return addTableRow(*value, sources) ? fillTokens(textOf(value, "assignedDisplayName"_n), sources)
                                      : QStringLiteral("");
}

QString columnLabelFunction(const Value& item) {
  if (const Object* value = live::value.in(item)) return textOf(value, "formatedValue"_n);
  const Object* pair = live::sample.in(item);
  // A sample holds only the bare value, so its series has to format it.
  const Value series = pair ? pair->get("sarvikValueSeries"_n) : Value();
  return series.isObject() ? series.object()->call("formatValue"_n, {pair->get("value"_n)}).toText()
                           : QStringLiteral("");
}

}  // namespace sarvik
