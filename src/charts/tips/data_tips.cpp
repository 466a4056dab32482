/*
 * Makes the tips that appear over items of a chart. dataTipsBy() wraps one of the formats in a
 * function that receives the hit and decides whether the format or the hit's own text is used. A
 * format finds the live value behind the item and fills the template assigned to it from several
 * token sources. Without a template it builds a default text from names and numbers. Items it
 * can't handle give an empty text.
 */
#include "charts/tips/data_tips.h"

#include "charts/series/kv_sets.h"
#include "charts/tips/tip_tokens.h"
#include "core/function.h"
#include "core/numbers.h"
#include "dashboard/tips/point_tip.h"
#include "live/definitions/enum_data_definition.h"
#include "live/definitions/numeric_data_definition.h"
#include "live/values/time_value_pair.h"
#include "live/values/value_series.h"
#include "sheets/values/table_feed.h"
#include "toolkit/charts/pie/wedge.h"
#include "toolkit/charts/series/line_series.h"

namespace sarvik {

using namespace charts;

namespace {

const QString lineBreak = QStringLiteral("<BR/>");

// A null definition fails both casts, so the value comes back unchanged, as it does for
// definitions of other kinds.
Value formattedBy(const SarvikDataDefinition* definition, const Value& value) {
  if (auto* numeric = dynamic_cast<const SarvikNumericDataDefinition*>(definition))
    return numeric->getFormatedValue(value);
  if (auto* states = dynamic_cast<const SarvikEnumDataDefinition*>(definition))
    return states->getValueName(value.toText());
  return value;
}

// A sample stands for the series of values it belongs to, and the templates are taken from there.
// Null if the item is neither a sample nor a value.
SarvikValue* valueBehind(const Value& item) {
  const auto* sample = item.as<SarvikTimeValuePair>();
  return sample ? sample->sarvikValueSeries() : item.as<SarvikValue>();
}

CartesianSeries::Stacks stacksOf(const Series* series) {
  const auto* placed = dynamic_cast<const CartesianSeries*>(series);
  return placed ? placed->stacks() : CartesianSeries::Stacks::Never;
}

QString defaultSeriesTip(const ChartItem& chartItem, const SarvikValue& value) {
  const auto* series = dynamic_cast<CartesianSeries*>(chartItem.element());
  Value x = series ? series->ownValueOf(chartItem, Dimension::Horizontal) : chartItem.xValue();
  Value y = series ? series->ownValueOf(chartItem, Dimension::Vertical) : chartItem.yValue();
  const auto stacks = stacksOf(chartItem.element());
  // Samples are tested first, so on a stack they keep their number and only other items show the
  // node name. That name replaces the category: y for bars, x for columns. A date on y is left
  // unformatted.
  if (chartItem.item().as<SarvikTimeValuePair>())
    y = y.isDate() ? y : formattedBy(value.dataDefinition(), y);
  else if (stacks == CartesianSeries::Stacks::AsBars)
    y = value.nodeName();
  else if (stacks == CartesianSeries::Stacks::AsColumns)
    x = value.nodeName();
  return formatPointDataTip(chartItem.element(), x, y);
}

// On a stacked item the set may ask for the sample's own value in place of the place where it ends.
TokenSource membersOfChartItem(ChartItem& chartItem) {
  const auto* series = dynamic_cast<CartesianSeries*>(chartItem.element());
  const auto* set = series ? dynamic_cast<IKvSet*>(series->stacker()) : nullptr;
  const Ref<SarvikTimeValuePair> sample = chartItem.item().as<SarvikTimeValuePair>();
  if (!set || !sample || !set->showRealValueOnStack()) return membersOf(&chartItem);
  const bool isBar = series->stacks() == CartesianSeries::Stacks::AsBars;
  const QString replaced = isBar ? QStringLiteral("xValue") : QStringLiteral("yValue");
  // Answers one name itself and passes the others on. If a column's sample of 5 ends at 12 on its
  // stack, yValue gives 5. The sample is captured by a strong reference, so the source may outlive
  // this call.
  return [sample, replaced, others = membersOf(&chartItem)](const QString& name) {
    return name == replaced ? std::optional(sample->value().toText()) : others(name);
  };
}

QString fillTip(const QString& tip, const Object& item, std::vector<TokenSource> sources) {
  // The table row has to join the sources before the template is filled. If that fails there is no
  // tip at all, rather than one with gaps.
  return addTableRow(item, sources) ? fillMarkup(tip, sources) : QStringLiteral("");
}

}  // namespace

QString formatSeriesDataTip(ChartItem& chartItem) {
  const Ref<Object> item = chartItem.item().object();
  SarvikValue* value = valueBehind(item);
  if (!value) return QStringLiteral("");
  const QString tip = value->assignedDataTip();
  if (tip.isEmpty()) return defaultSeriesTip(chartItem, *value);
  std::vector<TokenSource> sources{membersOf(value)};
  if (!addTableRow(*item, sources)) return QStringLiteral("");
  sources.push_back(membersOfChartItem(chartItem));
  // For a sample, `value` is its series, so the sample's own members have to be added separately.
  // Otherwise both are the same object.
  sources.push_back(membersOf(item));
  return fillMarkup(tip, sources);
}

QString formatColumnDataTip(ChartItem& chartItem) {
  auto* value = chartItem.item().as<SarvikValue>();
  Series* series = chartItem.element();
  // Samples end up here, since they are no values themselves.
  if (!value) return formatSeriesDataTip(chartItem);
  if (const QString tip = value->assignedDataTip(); !tip.isEmpty()) {
    std::vector<TokenSource> sources{membersOf(value)};
    // Only values fed from a table get the members of the chart series, and these go ahead of
    // their own.
    if (series && TableFeed::of(*value)) sources.insert(sources.begin(), membersOf(series));
    return fillTip(tip, *value, std::move(sources));
  }
  const QString name = value->name();
  return bold(value->displayName()) + u'\n' + (name.isEmpty() ? name : bold(name) + u'\n') +
         italic(value->formatedValue()) + u'\n';
}

QString formatRadarDataTip(ChartItem& chartItem) {
  auto* value = chartItem.item().as<SarvikValue>();
  Series* series = chartItem.element();
  if (!value) return QStringLiteral("");
  if (const QString tip = value->assignedDataTip(); !tip.isEmpty())
    return fillTip(tip, *value, {membersOf(value)});
  const QString seriesName = series ? series->displayName() : QStringLiteral("");
  const QString name =
      value->name().isEmpty() ? value->formatedName() : value->name();  // of a row: its spoke
  return (seriesName.isEmpty() ? seriesName : bold(seriesName) + u'\n') + bold(name) + u'\n' +
         italic(value->formatedValue()) + u'\n';
}

QString formatPieDataTip(ChartItem& chartItem) {
  const auto* slice = dynamic_cast<PieSeriesItem*>(&chartItem);
  auto* value = chartItem.item().as<SarvikValue>();
  if (!value || !slice) return QStringLiteral("");
  if (const QString tip = value->assignedDataTip(); !tip.isEmpty())
    return fillTip(tip, *value, {membersOf(value)});
  const double percent = slice->percentValue();
  // Here the display name is itself a template, and it may use the share of the slice as a token
  // too.
  if (value->extendedDisplayNameFlag())
    return fillMarkup(value->assignedDisplayName(), {membersOf(value), percentValue(percent)});

  const QString name = value->displayName().toHtmlEscaped();
  const QString label = (name.isEmpty() ? name : name + lineBreak) + value->formatedName().toHtmlEscaped();
  // Rounds to one decimal: 66.666 becomes 667.16, then 667, then 66.7. The closing bold tag
  // belongs to the one opened in the return below, which is why both of its branches end with an
  // open tag.
  const QString share =
      numberToText(std::floor(percent * 10 + 0.5) / 10) + QStringLiteral("%</b>") + lineBreak;
  return (label.isEmpty() ? QStringLiteral("<b>") : QStringLiteral("<b>%1:</b> <b> ").arg(label)) + share +
         italic(QStringLiteral("(%1)").arg(slice->value().toText()));
}

Ref<Function> dataTipsBy(DataTipFormat format) {
  return make<Function>([format](const Arguments& arguments) -> Value {
    const auto* hit = arguments.empty() ? nullptr : arguments[0].as<HitData>();
    if (!hit || !hit->chartItem()) return QStringLiteral("");
    const SarvikValue* value = valueBehind(hit->item());
    // A path without a template of its own keeps the text the hit came with, as does an item with
    // no value behind it. The null test must come first, as the rest reads the value.
    const bool keepsOwn =
        !value || (value->assignedDataTip().isEmpty() && dynamic_cast<PathSeries*>(hit->element()));
    return keepsOwn ? hit->displayText() : format(*hit->chartItem());
  });
}

}  // namespace sarvik
