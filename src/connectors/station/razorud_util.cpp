/*
 * Reads the two time formats that stations write, escapes component names, and makes the texts
 * that charts show for points and date axes. The parsers meet bad input differently:
 * convertRazorudDateTime() throws, while convertRollupDateTime() returns a date whose time is not
 * a number, which its callers have to test for.
 */
#include "connectors/station/razorud_util.h"

#include "connectors/station/base_numeric_value_object.h"
#include "core/error.h"
#include "dashboard/tips/point_tip.h"
#include "platform/addresses.h"
#include "runtime/texts/globalization.h"
#include "runtime/texts/type_util.h"
#include "toolkit/charts/base/series.h"

namespace sarvik::RazorudUtil {

Date convertRazorudDateTime(const QString& text) {
  const Date date = SarvikTypeUtil::parseW3CDTF(text);
  if (std::isnan(date.time)) throw Error(QStringLiteral("This is no date-time: ") + text);
  return date;
}

Date convertRollupDateTime(const QString& text) {
  static const QString months = QStringLiteral("JanFebMarAprMayJunJulAugSepOctNovDec");
  const QStringList words = text.split(u' ');
  const QStringList day = words[0].split(u'-');
  // The position in the list of names gives the month: "Mar" is at 6, and 6 / 3 + 1 is 3, so
  // "04-Mar-12 10:00:00 AM" is parsed as "3/04/2012 10:00:00 AM".
  const qsizetype month = day.size() == 3 && day[1].size() == 3 ? months.indexOf(day[1]) : -1;
  if (words.size() < 3 || month < 0) return {std::numeric_limits<double>::quiet_NaN()};
  return SarvikTypeUtil::string2Date(
      QStringLiteral("%1/%2/20%3 %4 %5")
          .arg(QString::number(month / 3 + 1), day[0], day[2], words[1], words[2]),
      false);
}

QString escapeRazorud(const QString& name) {
  return escapeLegacy(name).replace(u'%', u'$');
}

QString formatLineSeriesDataTip(Object& chartItem) {
  const Ref<Object> item = chartItem.get("item"_n).object();
  const Value point = item ? item->get("point"_n) : Value();
  // Null when the point is no mirrored number; the tip then gets y as it is.
  const auto* mirrored = point.as<BaseNumericValueObject>();
  const Value y = chartItem.get("yValue"_n);
  return formatPointDataTip(chartItem.get("element"_n).as<Series>(), chartItem.get("xValue"_n),
                            mirrored ? Value(mirrored->formatValue(y.toNumber())) : y);
}

QString dateToStringLabelFunction(const Value& value) {
  return value.isDate() ? SarvikGlobalization::formatDateTime(value.date()) : QString("");
}

QString dateToMilitaryStringLabelFunction(const Value& value) {
  return value.isDate() ? SarvikTypeUtil::formatDate(value.date(), QStringLiteral("D MMM YYYY JJ:NN"))
                        : QString("");
}

}  // namespace sarvik::RazorudUtil
