/*
 * Makes tip markup for series, column, radar and pie items, and for a bare point. The functions
 * for chart items look up the live value behind `item`. If it has an assigned tip, that text is
 * filled from a list of token sources; otherwise a default is put together from names and
 * formatted values. An item without a usable live value gives "", and so does an assigned tip
 * whose table row is gone. Default texts are escaped piece by piece, by bold() and italic() or on
 * the spot, before they join the markup.
 */
#include "dashboard/charts/data_tips.h"

#include "core/numbers.h"
#include "dashboard/charts/chart_classes.h"
#include "dashboard/charts/tip.h"
#include "live/definitions/enum_data_definition.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"
#include "runtime/objects/members.h"
#include "runtime/texts/globalization.h"

namespace sarvik {

using namespace charts;

namespace {

const QString lineBreak = QStringLiteral("<BR/>");

// Of the series, else of its chart.
Ref<Object> axisOf(const Ref<Object>& series, Name name) {
  // The climb starts at the series itself and follows `parent`, so the nearest axis wins.
  for (Ref<Object> place = series; place; place = memberOf(place, "parent"_n))
    if (Ref<Object> axis = memberOf(place, name)) return axis;
  return nullptr;
}

// A date as people read it, when the axis is one of dates.
Value readable(const Value& position, const Ref<Object>& axis) {
  if (!position.isDate() || !dateTimeAxis.has(axis)) return position;
  // The second argument is true when the axis does not display local time.
  return SarvikGlobalization::formatDateTime(position.date(), !axis->get("displayLocalTime"_n).toBoolean());
}

// Text is shown as it stands, and so is any position without an axis; the rest is formatted by the
// axis itself.
QString onScreen(const Value& position, const Ref<Object>& axis) {
  return position.isText() || !axis ? position.toText()
                                    : axis->call("formatForScreen"_n, {position}).toText();
}

// A numeric definition formats the value and an enum definition looks up the name of its state.
// With another definition, or none, the value comes back unchanged.
Value formattedBy(const SarvikDataDefinition* definition, const Value& value) {
  if (auto* numeric = dynamic_cast<const SarvikNumericDataDefinition*>(definition))
    return numeric->getFormatedValue(value);
  if (auto* states = dynamic_cast<const SarvikEnumDataDefinition*>(definition))
    return states->getValueName(value.toText());
  return value;
}

QString defaultSeriesTip(const Object& chartItem, const Ref<Object>& series, const SarvikValue& value,
                         bool isSample) {
  // Samples are tested first, so in bars and columns too they keep their positions and only y is
  // formatted. For other values the category is replaced by the node name, which lies on y for
  // bars and on x for columns.
  Value x = chartItem.get("xValue"_n), y = chartItem.get("yValue"_n);
  if (isSample) {
    y = formattedBy(value.dataDefinition(), y);
  } else if (barSeries.has(series) || barSeries3D.has(series)) {
    y = value.nodeName();
  } else if (columnSeries.has(series) || columnSeries3D.has(series)) {
    x = value.nodeName();
  }
  return formatPointDataTip(series, x, y);
}

// On a stacked item the set may ask for the sample's own value in place of the place where it ends.
TokenSource membersOfChartItem(Object& chartItem, const Ref<Object>& series, const Ref<Object>& item) {
  const Ref<Object> set = series ? memberOf(series, "stacker"_n) : nullptr;
  const bool isBar = barSet.has(set);
  const Ref<SarvikTimeValuePair> sample = dynamic_cast<SarvikTimeValuePair*>(item.get());
  // The set's flag is read only after one of the class tests has matched, so a series without a
  // stacker never gets that far.
  const bool showsOwnValue = (isBar || columnSet.has(set) || areaSet.has(set)) && sample &&
                             set->get("showRealValueOnStack"_n).toBoolean();
  if (!showsOwnValue) return membersOf(&chartItem);
  // Bars grow along x and the other sets along y. If a sample of 5 is stacked on 10 and ends at
  // 15, the token `yValue` gives 5 in a column set.
  const QString replaced = isBar ? QStringLiteral("xValue") : QStringLiteral("yValue");
  return [sample, replaced, others = membersOf(&chartItem)](const QString& name) {
    return name == replaced ? std::optional(sample->value().toText()) : others(name);
  };
}

// The sources are taken by value because the row's columns are appended to them before the tip is
// filled.
QString fillTip(const QString& tip, const Object& item, std::vector<TokenSource> sources) {
  return addTableRow(item, sources) ? fillMarkup(tip, sources) : QStringLiteral("");
}

}  // namespace

// The lines give y first and then x. For a series Pump with a vertical axis Flow, a y shown as 5
// and an x shown as 10, the text reads Pump, a break, "Flow: 5", a newline and 10. An empty name
// is left out together with its break or colon.
QString formatPointDataTip(const Ref<Object>& series, const Value& x, const Value& y) {
  const Ref<Object> horizontal = axisOf(series, "horizontalAxis"_n),
                    vertical = axisOf(series, "verticalAxis"_n);
  const QString name = textOf(series, "displayName"_n);
  const QString axisName = textOf(vertical, "displayName"_n);

  QString tip;
  if (!name.isEmpty()) tip += bold(name) + lineBreak;
  if (!axisName.isEmpty()) tip += italic(axisName + u':') + u' ';
  tip += onScreen(readable(y, vertical), vertical).toHtmlEscaped() + u'\n';
  return tip + onScreen(readable(x, horizontal), horizontal).toHtmlEscaped() + u'\n';
}

QString formatSeriesDataTip(Object& chartItem) {
  const Ref<Object> item = memberOf(&chartItem, "item"_n), series = memberOf(&chartItem, "element"_n);
  const auto* sample = dynamic_cast<SarvikTimeValuePair*>(item.get());
  // A sample has no tip of its own and uses that of its series; any other item must itself be a
  // live value.
  SarvikValue* value = sample ? sample->sarvikValueSeries() : dynamic_cast<SarvikValue*>(item.get());
  if (!value) return QStringLiteral("");
  const QString tip = value->assignedDataTip();
  if (tip.isEmpty()) return defaultSeriesTip(chartItem, series, *value, sample);
  std::vector<TokenSource> sources{membersOf(value)};
  // The row is looked up from the item and not from the value, since for a sample the two are
  // different objects.
  if (!addTableRow(*item, sources)) return QStringLiteral("");
  sources.push_back(membersOfChartItem(chartItem, series, item));
  sources.push_back(membersOf(item));
  return fillMarkup(tip, sources);
}

QString formatColumnDataTip(Object& chartItem) {
  auto* value = chartItem.get("item"_n).as<SarvikValue>();
  const Ref<Object> series = memberOf(&chartItem, "element"_n);
  // Items that are no live values, such as samples, are handled by the series tip.
  if (!value) return formatSeriesDataTip(chartItem);
  if (const QString tip = value->assignedDataTip(); !tip.isEmpty()) {
    std::vector<TokenSource> sources{membersOf(value)};
    // For table data the members of the series go in ahead of those of the value.
    if (series && isTableData(*value)) sources.insert(sources.begin(), membersOf(series));
    return fillTip(tip, *value, std::move(sources));
  }
  const QString name = value->name();
  return bold(value->displayName()) + u'\n' + (name.isEmpty() ? name : bold(name) + u'\n') +
         italic(value->formatedValue()) + u'\n';
}

QString formatRadarDataTip(Object& chartItem) {
  auto* value = chartItem.get("item"_n).as<SarvikValue>();
  const Ref<Object> series = memberOf(&chartItem, "element"_n);
  if (!value) return QStringLiteral("");
  if (const QString tip = value->assignedDataTip(); !tip.isEmpty())
    return fillTip(tip, *value, {membersOf(value)});
  const QString seriesName = series ? textOf(series, "displayName"_n) : QStringLiteral("");
  return (seriesName.isEmpty() ? seriesName : bold(seriesName) + u'\n') + bold(value->name()) + u'\n' +
         italic(value->formatedValue()) + u'\n';
}

QString formatPieDataTip(Object& slice) {
  auto* value = slice.get("item"_n).as<SarvikValue>();
  if (!value) return QStringLiteral("");
  if (const QString tip = value->assignedDataTip(); !tip.isEmpty())
    return fillTip(tip, *value, {membersOf(value)});
  const double percent = slice.get("percentValue"_n).toNumber();
  // An extended display name is itself a template, filled from the value and the slice's
  // percentage.
  if (value->extendedDisplayNameFlag())
    return fillMarkup(value->assignedDisplayName(), {membersOf(value), percentValue(percent)});

  const QString name = value->displayName().toHtmlEscaped();
  // Both names are escaped before they are joined, because the break between them has to remain
  // markup.
  const QString label = (name.isEmpty() ? name : name + lineBreak) + value->formatedName().toHtmlEscaped();
  // Rounds to one decimal: 33.37 gives 333.7, then 334.2 with the half added, and the floor of 334
  // makes 33.4%. The closing tag here matches the bold tag that either branch of the return opens.
  const QString share =
      numberToText(std::floor(percent * 10 + 0.5) / 10) + QStringLiteral("%</b>") + lineBreak;
  return (label.isEmpty() ? QStringLiteral("<b>") : QStringLiteral("<b>%1:</b> <b> ").arg(label)) + share +
         italic(QStringLiteral("(%1)").arg(slice.get("value"_n).toText()));
}

}  // namespace sarvik
