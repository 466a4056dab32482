#include "dashboard/charts/data_tips.h"

#include "core/numbers.h"
#include "dashboard/charts/chart_classes.h"
#include "dashboard/charts/tip.h"
#include "runtime/objects/live_classes.h"
#include "runtime/objects/members.h"
#include "runtime/texts/globalization.h"

namespace sarvik {

using namespace charts;

namespace {

const QString lineBreak = QStringLiteral("<BR/>");

// Of the series, else of its chart.
Ref<Object> axisOf(const Ref<Object>& series, Name name) {
  for (Ref<Object> place = series; place; place = memberOf(place, "parent"_n))
    if (Ref<Object> axis = memberOf(place, name)) return axis;
  return nullptr;
}

// A date as people read it, when the axis is one of dates.
Value readable(const Value& position, const Ref<Object>& axis) {
  if (!position.isDate() || !dateTimeAxis.has(axis)) return position;
  return SarvikGlobalization::formatDateTime(position.date(), !axis->get("displayLocalTime"_n).toBoolean());
}

QString onScreen(const Value& position, const Ref<Object>& axis) {
  return position.isText() || !axis ? position.toText()
                                    : axis->call("formatForScreen"_n, {position}).toText();
}

Value formattedBy(const Object& definition, const Value& value) {
  static const NamedClass numeric("SarvikNumericDataDefinition"), enumeration("SarvikEnumDataDefinition");
  auto& mutableDefinition = const_cast<Object&>(definition);
  if (numeric.has(&definition)) return mutableDefinition.call("getFormatedValue"_n, {value});
  if (enumeration.has(&definition)) return mutableDefinition.call("getValueName"_n, {value.toText()});
  return value;
}

QString defaultSeriesTip(const Object& chartItem, const Ref<Object>& series, const Object& value,
                         bool isSample) {
  Value x = chartItem.get("xValue"_n), y = chartItem.get("yValue"_n);
  if (isSample) {
    if (const Ref<Object> definition = memberOf(&value, "dataDefinition"_n)) y = formattedBy(*definition, y);
  } else if (barSeries.has(series) || barSeries3D.has(series)) {
    y = textOf(&value, "nodeName"_n);
  } else if (columnSeries.has(series) || columnSeries3D.has(series)) {
    x = textOf(&value, "nodeName"_n);
  }
  return formatPointDataTip(series, x, y);
}

// On a stacked item the set may ask for the sample's own value in place of the place where it ends.
TokenSource membersOfChartItem(Object& chartItem, const Ref<Object>& series, const Ref<Object>& item) {
  const Ref<Object> set = series ? memberOf(series, "stacker"_n) : nullptr;
  const bool isBar = barSet.has(set);
  const bool showsOwnValue = (isBar || columnSet.has(set) || areaSet.has(set)) && live::sample.has(item) &&
                             set->get("showRealValueOnStack"_n).toBoolean();
  if (!showsOwnValue) return membersOf(&chartItem);
  const QString replaced = isBar ? QStringLiteral("xValue") : QStringLiteral("yValue");
  return [item, replaced, others = membersOf(&chartItem)](const QString& name) {
    return name == replaced ? std::optional(item->get("value"_n).toText()) : others(name);
  };
}

QString assignedTip(const Object& value) {
  return textOf(&value, "assignedDataTip"_n);
}

QString fillTip(const QString& tip, const Object& item, std::vector<TokenSource> sources) {
  return addTableRow(item, sources) ? fillMarkup(tip, sources) : QStringLiteral("");
}

}  // namespace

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
  const bool isSample = live::sample.has(item);
  const Ref<Object> value =
      isSample ? memberOf(item, "sarvikValueSeries"_n) : Ref<Object>(live::value.in(item));
  if (!value) return QStringLiteral("");
  const QString tip = assignedTip(*value);
  if (tip.isEmpty()) return defaultSeriesTip(chartItem, series, *value, isSample);
  std::vector<TokenSource> sources{membersOf(value)};
  if (!addTableRow(*item, sources)) return QStringLiteral("");
  sources.push_back(membersOfChartItem(chartItem, series, item));
  sources.push_back(membersOf(item));
  return fillMarkup(tip, sources);
}

QString formatColumnDataTip(Object& chartItem) {
  const Ref<Object> value = live::value.in(chartItem.get("item"_n)),
                    series = memberOf(&chartItem, "element"_n);
  if (!value) return formatSeriesDataTip(chartItem);
  if (const QString tip = assignedTip(*value); !tip.isEmpty()) {
    std::vector<TokenSource> sources{membersOf(value)};
    if (series && isTableData(*value)) sources.insert(sources.begin(), membersOf(series));
    return fillTip(tip, *value, std::move(sources));
  }
  const QString name = textOf(value, "name"_n);
  return bold(textOf(value, "displayName"_n)) + u'\n' + (name.isEmpty() ? name : bold(name) + u'\n') +
         italic(textOf(value, "formatedValue"_n)) + u'\n';
}

QString formatRadarDataTip(Object& chartItem) {
  const Ref<Object> value = live::value.in(chartItem.get("item"_n)),
                    series = memberOf(&chartItem, "element"_n);
  if (!value) return QStringLiteral("");
  if (const QString tip = assignedTip(*value); !tip.isEmpty())
    return fillTip(tip, *value, {membersOf(value)});
  const QString seriesName = series ? textOf(series, "displayName"_n) : QStringLiteral("");
  return (seriesName.isEmpty() ? seriesName : bold(seriesName) + u'\n') + bold(textOf(value, "name"_n)) +
         u'\n' + italic(textOf(value, "formatedValue"_n)) + u'\n';
}

QString formatPieDataTip(Object& slice) {
  const Ref<Object> value = live::value.in(slice.get("item"_n));
  if (!value) return QStringLiteral("");
  if (const QString tip = assignedTip(*value); !tip.isEmpty())
    return fillTip(tip, *value, {membersOf(value)});
  const double percent = slice.get("percentValue"_n).toNumber();
  if (value->get("extendedDisplayNameFlag"_n).toBoolean())
    return fillMarkup(textOf(value, "assignedDisplayName"_n), {membersOf(value), percentValue(percent)});

  const QString name = textOf(value, "displayName"_n).toHtmlEscaped();
  const QString label =
      (name.isEmpty() ? name : name + lineBreak) + textOf(value, "formatedName"_n).toHtmlEscaped();
  const QString share =
      numberToText(std::floor(percent * 10 + 0.5) / 10) + QStringLiteral("%</b>") + lineBreak;
  return (label.isEmpty() ? QStringLiteral("<b>") : QStringLiteral("<b>%1:</b> <b> ").arg(label)) + share +
         italic(QStringLiteral("(%1)").arg(slice.get("value"_n).toText()));
}

}  // namespace sarvik
