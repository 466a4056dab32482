/*
 * Computes what a value map puts out. updataValue() first rules out a source without a usable
 * reading, then has methodResult() apply the mapping method; methods that need a number go on to
 * numericResult() and arithmetic(). When a map type is set, that result is only the input of
 * map(), which gives the output of the first row that matches, or the default. The remaining
 * methods fill the table that map() searches.
 */
#include <QScopedValueRollback>
#include <cmath>

#include "behaviours/maps/base_data_map.h"
#include "behaviours/maps/map_condition.h"
#include "behaviours/maps/text_pattern.h"
#include "live/definitions/enum_data_definition.h"
#include "live/values/expression.h"
#include "live/values/value.h"
#include "runtime/objects/list_items.h"
#include "runtime/objects/members.h"
#include "runtime/pictures/gradient.h"
#include "runtime/texts/type_util.h"

// How a value map comes to its output.
namespace sarvik {

namespace {

template <class Number>
std::vector<Number> listedNumbers(const List* list) {
  std::vector<Number> numbers;
  for (const Value& item : itemsOf(list)) numbers.push_back(fromValue<Number>(item));
  return numbers;
}

}  // namespace

void BaseDataMap::updataValue() {
  if (!source_ || isComputing_) return;
  // Declared before the rollback and so destroyed after it: the flag is written back while the map
  // surely still exists. The flag itself makes a call that comes back here from a listener of the
  // output return at once.
  const Ref<BaseDataMap> self = this;  // who hears of the output may take the map out of its container
  const QScopedValueRollback computing(isComputing_, true);
  if (mappingMethod_ == CONDITION_TABLE) {
    if (!conditions_) return;
    // setMapType() would not do here, because it rebuilds the table and so throws away the rows
    // that are about to be searched.
    if (mapType_.isEmpty() && !ownMapType().isEmpty()) setMapTypeAlone(ownMapType().toString());
  }
  if (lacksReading()) return setValue(nullptr);
  const Ref<IMapValue> source = source_;
  const Value result = methodResult(*source);
  if (mapType_.isEmpty()) return setValue(result);
  // A method without a result, as "conditionTable" itself, lets the table read the source's own
  // text: with a source that says "on", the rows are searched for "on".
  setValue(map(result.isNone() ? Value(source->value()) : result));
}

// Neither the 0 that a point begins with nor the reading of the point before it must pass for its state.
bool BaseDataMap::lacksReading() const {
  const SarvikValue* live = liveSource();
  if (!live || !live->awaitsReading() || mappingMethod_ == STATUS || mappingMethod_ == STATUS_OK)
    return false;
  // A formatted text may be shown before the first reading, but with a map type it would be looked
  // up in the table, where a row could match it.
  return mappingMethod_ != FORMATED || !mapType_.isEmpty();
}

// --- the mapping methods ---

double BaseDataMap::getNumericValue(const IMapValue& source, bool absolute) {
  const auto* live = dynamic_cast<const SarvikValue*>(&source);
  const auto* states = live ? dynamic_cast<SarvikEnumDataDefinition*>(live->dataDefinition().get()) : nullptr;
  // The text of an enumeration is a state's name, which getValueFromName() must turn into the
  // state's value before it can be read as a number.
  return SarvikTypeUtil::string2Number_0(states ? states->getValueFromName(source.value()) : source.value(),
                                         absolute);
}

// The parameter must be the present source, since liveSource() takes no argument and works from
// the map's own state. A source that is no live point counts as being in order: its status is
// "ok", and its formatted and raw values are its plain value.
Value BaseDataMap::methodResult(const IMapValue& source) const {
  const QString& method = mappingMethod_;
  if (method == VALUE) return source.value();
  if (method == CONDITION_TABLE) return nullptr;
  const SarvikValue* live = liveSource();
  if (method == FORMATED) return live ? live->formatedValue() : source.value();
  if (method == RAW) return live ? live->rawValue() : Value(source.value());
  if (method == STATUS) return live ? live->status() : QStringLiteral("ok");
  if (method == STATUS_OK) return !live || live->hasStatus("ok");
  if (method == EXPRESSION) return serverExpression() ? serverExpression()->result() : QString();
  return numericResult(source);
}

Value BaseDataMap::numericResult(const IMapValue& source) const {
  const QString& method = mappingMethod_;
  const double number = getNumericValue(source, applyAbs_);
  if (method == NUM_NUM || method == NUM_PRC) return number;
  if (method == ADVANCED) return inOutputRange(number);
  if (method == GRADIENT) return gradientColor(number);
  if (method == STR_REPLACE) return fillTextPattern(replacePattern_, source, number);
  const std::optional<double> result = arithmetic(number);
  if (!result) return nullptr;
  // Limited before the cast to int: 4294967295 becomes 100, where the cast alone would turn it
  // back into -1. Fixed decimals concern the arithmetic methods only, as the others have returned
  // by now.
  constexpr uint32_t mostDecimals = 100;  // a document's -1 reads as four thousand million
  return useFixed_ ? Value(SarvikTypeUtil::toFixed(*result, int(std::min(fixedLen_, mostDecimals))))
                   : *result;
}

// Empty for a method that is not arithmetic. A division by an offset of 0 gives an infinity or NaN
// and does not throw. For -7 and an offset of 3, "num_mod" gives -1, with the sign of the number,
// while "num_divint" rounds down to -3.
std::optional<double> BaseDataMap::arithmetic(double number) const {
  const QString& method = mappingMethod_;
  if (method == NUM_ADD) return number + offset_;
  if (method == NUM_SUB) return number - offset_;
  if (method == NUM_MUL) return number * offset_;
  if (method == NUM_DIV) return number / offset_;
  if (method == NUM_POW) return std::pow(number, offset_);
  if (method == NUM_MOD) return std::fmod(number, offset_);
  if (method == NUM_DIV_INT) return std::floor(number / offset_);
  return {};
}

double BaseDataMap::inOutputRange(double number) const {
  // An input range without width has no slope, and the division below would be by 0.
  if (inMin_ == inMax_) return outMin_;
  const double slope = (outMax_ - outMin_) / (inMax_ - inMin_);
  const double result = number * slope + (outMin_ - inMin_ * slope);
  // The limits are sorted first because the output range may run downwards. From 0..100 to 100..0
  // the slope is -1: 25 gives 75, and 150 gives -50, which is raised to 0.
  return std::min(std::max(result, std::min(outMin_, outMax_)), std::max(outMin_, outMax_));
}

// The two colours for numbers out of range come before the gradient, so they work without one.
// Where such a colour is not set, the number is moved to the nearer end of the range. In a range
// of 0 to 2000, the number 500 asks for the colour at 0.25.
uint32_t BaseDataMap::gradientColor(double number) const {
  if (outOfMinColor_ >= 0 && number < inMin_) return uint32_t(outOfMinColor_);
  if (outOfMaxColor_ >= 0 && number > inMax_) return uint32_t(outOfMaxColor_);
  if (!gradientInfo_) return 0;
  const double limited = std::min(std::max(number, inMin_), inMax_);
  return getColorFromGradient((limited - inMin_) / (inMax_ - inMin_),
                              listedNumbers<uint32_t>(gradientInfo_->colors()),
                              listedNumbers<double>(gradientInfo_->ratios()));
}

// --- the table ---

Value BaseDataMap::map(const Value& input) const {
  // The order of the rows decides, as the search stops at the first match. Items that are no
  // MapCondition are passed over.
  if (!conditions_) return nullptr;
  const auto firstMatch = [this](const auto& matches) -> Value {
    for (int index = 0, count = conditions_->length(); index < count; ++index)
      if (const auto* row = conditions_->getItemAt(index).as<MapCondition>(); row && matches(*row))
        return row->map();
    return defaultValue();
  };
  // Booleans and enumerations are compared as text too; only "mapNumber" uses the ranges. There an
  // input of none counts as 0.
  if (mapType_ != MAP_NUMBER)
    return firstMatch(
        [text = fromValue<QString>(input)](const MapCondition& row) { return row.matchString(text); });
  const double number = input.isText()   ? SarvikTypeUtil::string2Number_0(input.toText())
                        : input.isNone() ? 0
                                         : input.toNumber();
  return firstMatch([number](const MapCondition& row) { return row.matchNumber(number); });
}

void BaseDataMap::setMapType(const QString& type) {
  if (type == mapType_) return;
  setMapTypeAlone(type);
  createConditions();
}

// An existing list is emptied and filled again, not replaced, unless the map type is empty: then
// the map has no list at all.
void BaseDataMap::createConditions() {
  if (conditions_) conditions_->removeAll();
  if (mapType_.isEmpty()) return assign(conditions_, nullptr, "conditions"_n);
  if (!conditions_) assign(conditions_, make<ObservableList>(), "conditions"_n);
  if (mapType_ == MAP_STRING) {
    for (const char* text : {"string1", "string2"})
      conditions_->addItem(MapCondition::createForValue(text, defaultValue()));
  } else if (mapType_ == MAP_NUMBER) {
    // Ranges include both ends, so neighbours share a number and the earlier row gets it: 0
    // belongs to the row 0 to 0, and 25 to the row 0 to 25.
    for (const auto& [min, max] : {std::pair(0, 0), {0, 25}, {25, 50}, {50, 75}, {75, 100}})
      conditions_->addItem(MapCondition::createForMinMax(min, max, defaultValue()));
  } else if (mapType_ == MAP_BOOLEAN) {
    // The order matters, since outputs are paired by position: the first entry of valueMapList
    // belongs to "false".
    addStateConditions({"false", "true"});
  } else if (mapType_ == MAP_ENUM) {
    std::vector<Value> names;
    for (const Value& state : itemsOf(valueList_)) names.push_back(fieldOf(state.object(), "name"_n));
    addStateConditions(names);
  }
}

// Outputs are used only when there are exactly as many as states. With three states and two
// outputs, all three rows get the default value.
void BaseDataMap::addStateConditions(const std::vector<Value>& states) {
  const std::vector<Value> outputs = itemsOf(valueMapList_);
  for (size_t index = 0; index < states.size(); ++index)
    conditions_->addItem(MapCondition::createForValue(
        states[index], outputs.size() == states.size() ? outputs[index] : defaultValue()));
}

// Does nothing for booleans and enumerations, whose rows follow from their states.
void BaseDataMap::newCondition(const Value& output) {
  if (mapType_ != MAP_NUMBER && mapType_ != MAP_STRING) return;
  if (!conditions_) assign(conditions_, make<ObservableList>(), "conditions"_n);
  conditions_->addItem(mapType_ == MAP_NUMBER ? MapCondition::createForMinMax(0, 100, output)
                                              : MapCondition::createForValue("string", output));
}

}  // namespace sarvik
