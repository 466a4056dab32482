/*
 * Builds the markup of a chart point's tip: the series name in bold, the vertical axis name in
 * italics, then y and x on lines of their own. Everything that comes from data is escaped on its
 * way in, so only the tags added here act as markup.
 */
#include "dashboard/tips/point_tip.h"

#include "runtime/texts/globalization.h"
#include "toolkit/charts/axes/category_axis.h"
#include "toolkit/charts/axes/date_time_axis.h"
#include "toolkit/charts/series/cartesian_series.h"

namespace sarvik {

QString charts::bold(const QString& text) {
  return QStringLiteral("<b>%1</b>").arg(text.toHtmlEscaped());
}

QString charts::italic(const QString& text) {
  return QStringLiteral("<i>%1</i>").arg(text.toHtmlEscaped());
}

static const Axis* axisOf(const Series* series, Dimension dimension) {
  // A null series fails this cast just as one that is not cartesian does; both give a null axis,
  // which the callers allow for.
  const auto* placed = dynamic_cast<const CartesianSeries*>(series);
  return placed ? placed->dataTransform()->getAxis(dimension) : nullptr;
}

// A text is shown as it is, unless it is the key of a category.
static QString onScreen(const Value& position, const Axis* axis) {
  if (const auto* dates = dynamic_cast<const DateTimeAxis*>(axis); dates && position.isDate())
    return SarvikGlobalization::formatDateTime(position.date(), !dates->displayLocalTime());
  // A text for which the axis has no number is no category and stays as it is. Other values are
  // formatted by the axis if there is one.
  const bool isCategory = dynamic_cast<const CategoryAxis*>(axis) && !std::isnan(axis->numberOf(position));
  return axis && (isCategory || !position.isText()) ? axis->formatForScreen(position) : position.toText();
}

QString formatPointDataTip(const Series* series, const Value& x, const Value& y) {
  const Axis* vertical = axisOf(series, Dimension::Vertical);
  QString tip;
  if (series && !series->displayName().isEmpty())
    tip += charts::bold(series->displayName()) + QStringLiteral("<BR/>");
  if (vertical && !vertical->displayName().isEmpty())
    tip += charts::italic(vertical->displayName() + u':') + u' ';
  tip += onScreen(y, vertical).toHtmlEscaped() + u'\n';
  return tip + onScreen(x, axisOf(series, Dimension::Horizontal)).toHtmlEscaped() + u'\n';
}

}  // namespace sarvik
