/*
 * Shows a point's number with its decimals and unit, and brings histories to the same precision.
 * Both value methods answer "NULL" for a missing value, and getFormatedValue also accepts that
 * text, so it can take what getValue returned. Histories treat missing numbers differently:
 * samples without one are dropped, not shown as "NULL".
 */
#include "live/definitions/numeric_data_definition.h"

#include "core/class_info.h"
#include "core/numbers.h"
#include "live/definitions/element_texts.h"
#include "live/values/time_value_pair.h"
#include "runtime/texts/type_util.h"

namespace sarvik {

KV_REGISTER(SarvikNumericDataDefinition, SarvikDataDefinition, "com.tolvane.sarvik.datatypes")
    .element("datatypes", "SarvikNumericDataDefinition");

namespace {

const QString noValue = QStringLiteral("NULL");

bool isMissing(const Value& value) {
  return value.isNone() || (value.isText() && value.toText().isEmpty());
}

bool hasUnit(const QString& unit) {
  return !unit.isEmpty() && unit.compare(QLatin1String("null"), Qt::CaseInsensitive) != 0;
}

// "Flow" with the unit "l/s" is shown as "Flow (l/s)"; an empty unit or "null" in upper or lower
// case adds nothing.
QString inBrackets(const QString& unit) {
  return hasUnit(unit) ? QStringLiteral(" (%1)").arg(unit) : QString("");
}

int decimalsOf(const QString& precision) {
  return toInt32(textToNumber(precision));
}

// Blanks are a missing value, not 0.
double numberOf(const Value& value) {
  if (value.isText() && value.toText().trimmed().isEmpty()) return std::numeric_limits<double>::quiet_NaN();
  return value.toNumber();
}

}  // namespace

SarvikNumericDataDefinition::SarvikNumericDataDefinition() {
  setDataType(QStringLiteral("numeric"));
}

void SarvikNumericDataDefinition::readFields(const Xml& element) {
  SarvikDataDefinition::readFields(element);
  setPrecision(childText(element, "precision"));
  // An element without units clears both texts, so a unit from an earlier read does not linger.
  const Xml* units = element.first("units");
  setUnit(units ? textOf(*units) : QString(""));
  setUnitDescription(units ? attributeText(*units, "name") : QString(""));
}

QString SarvikNumericDataDefinition::getFormatedName() const {
  return name() + inBrackets(unit());
}

QString SarvikNumericDataDefinition::getFormatedBaseName() const {
  return SarvikDataDefinition::getFormatedBaseName() + inBrackets(unit());
}

Value SarvikNumericDataDefinition::getValue(const Value& value) const {
  if (isMissing(value)) return noValue;
  return SarvikTypeUtil::formatNumber(value.toNumber(), 0, decimalsOf(precision()), false);
}

Value SarvikNumericDataDefinition::getFormatedValue(const Value& value) const {
  if (isMissing(value) || strictlyEqual(value, noValue)) return noValue;
  const QString number = SarvikTypeUtil::formatNumber(value.toNumber(), 0, decimalsOf(precision()), true);
  const QString unitText = hasUnit(unit()) ? u' ' + unit() : QString("");
  // Other units follow the number, as in "12.5 kW". For "$" the unit goes in front: "12.5" has its
  // point second from the end and becomes " $12.50", while "12" and "12.25" get no zero.
  if (unit() != u'$') return number + unitText;
  // Money: one decimal becomes two.
  const bool hasOneDecimal = number.size() > 2 && number[number.size() - 2] == u'.';
  return unitText + number + (hasOneDecimal ? QStringLiteral("0") : QString());
}

std::vector<Value> SarvikNumericDataDefinition::postProcessTrendData(std::vector<Value> samples) const {
  // NaN stands for no usable precision, and the samples then go back untouched, gaps included.
  const double precise =
      precision().isEmpty() ? std::numeric_limits<double>::quiet_NaN() : textToNumber(precision());
  if (samples.empty() || std::isnan(precise)) return samples;
  const int decimals = toInt32(precise);
  if (!samples.front().as<SarvikTimeValuePair>()) {
    // Plain values become texts with fixed decimals. Those without a finite number stay as they
    // are, so the list keeps its length and order.
    for (Value& value : samples)
      if (const double number = numberOf(value); std::isfinite(number))
        value = SarvikTypeUtil::toFixed(number, decimals);
    return samples;
  }
  // The test also rounds each sample that it keeps. With one decimal, 21.46 becomes the text
  // "21.5" and is stored as the number 21.5. Items that are not samples, or hold no finite number,
  // are removed.
  std::erase_if(samples, [decimals](const Value& item) {
    auto* sample = item.as<SarvikTimeValuePair>();
    const double number = sample ? numberOf(sample->value()) : std::numeric_limits<double>::quiet_NaN();
    if (!std::isfinite(number)) return true;
    sample->setValue(textToNumber(SarvikTypeUtil::toFixed(number, decimals)));
    return false;
  });
  return samples;
}

}  // namespace sarvik
