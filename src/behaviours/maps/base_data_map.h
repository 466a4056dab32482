#pragma once

#include "behaviours/maps/held_output.h"
#include "core/observable_list.h"
#include "core/watch.h"
#include "dashboard/contracts/idata_map.h"
#include "runtime/pictures/gradient_info.h"

namespace sarvik {

class SarvikExpression;
class SarvikValue;

// Turns what one source says into the `value` that a component's property is bound to: first by the mapping
// method, then, when there is a `mapType`, through the table of conditions.
//
// A point that has no reading yet gives no output, but for its status and its formatted value.
//
// The source, the conditions and the default value take effect at once, the other settings with the source's
// next change.
class BaseDataMap : public Object, public IDataMap {
  KV_OBJECT(BaseDataMap)
  KV_MEMBER(QString, mapType, setMapTypeAlone)  // none: there is no table
  KV_MEMBER(double, offset, setOffset, 0)       // the operand of the arithmetic methods
  KV_MEMBER(bool, useFixed, setUseFixed, false)
  KV_MEMBER(uint32_t, fixedLen, setFixedLen, 0)
  KV_MEMBER(bool, applyAbs, setApplyAbs, false)
  KV_MEMBER(double, inMin, setInMin, 0)
  KV_MEMBER(double, inMax, setInMax, 2000)
  KV_MEMBER(double, outMin, setOutMin, 0)
  KV_MEMBER(double, outMax, setOutMax, 2000)
  KV_MEMBER(Ref<GradientInfo>, gradientInfo, setGradientInfo)
  KV_MEMBER(int, outOfMinColor, setOutOfMinColor, -1)  // negative: none
  KV_MEMBER(int, outOfMaxColor, setOutOfMaxColor, -1)
  KV_MEMBER_THEN(QString, expression, setExpression, expressionChanged, QStringLiteral("%out.value%"))
  KV_MEMBER(QString, replacePattern, setReplacePattern, QStringLiteral("value is [Value]."))
  KV_MEMBER(Ref<Object>, valueList, setValueList)        // the states that an enumeration's table is made of
  KV_MEMBER(Ref<Object>, valueMapList, setValueMapList)  // and their outputs

 public:
  static constexpr QStringView CONDITION_TABLE = u"conditionTable", VALUE = u"value", FORMATED = u"formated",
                               RAW = u"raw", STATUS = u"status", STATUS_OK = u"statusOk",
                               EXPRESSION = u"expression", NUM_NUM = u"num_num", NUM_PRC = u"num_prc",
                               NUM_ADD = u"num_add", NUM_SUB = u"num_sub", NUM_MUL = u"num_mul",
                               NUM_DIV = u"num_div", NUM_POW = u"num_pow", NUM_MOD = u"num_mod",
                               NUM_DIV_INT = u"num_divint", ADVANCED = u"advanced", GRADIENT = u"mapGradient",
                               STR_REPLACE = u"string_replace";
  static constexpr QStringView MAP_NUMBER = u"mapNumber", MAP_STRING = u"mapString", MAP_ENUM = u"mapEnum",
                               MAP_BOOLEAN = u"mapBoolean";

  const QString& mappingMethod() const { return mappingMethod_; }
  void setMappingMethod(const QString& method);
  const Ref<ObservableList>& conditions() const { return conditions_; }  // of MapCondition
  void setConditions(const Ref<ObservableList>& conditions);
  const Value& defaultValue() const { return defaultValue_.value(); }  // when no condition matches
  void setDefaultValue(const Value& value);

  IMapValue* sarvikValue() const override { return source_; }
  void setSarvikValue(IMapValue* source) override;  // enables it, and disables the one before
  QString label() const;
  const WeakRef<Object>& parent() const { return parent_; }
  void setParent(const WeakRef<Object>& list) override;

  // An output that is an array of two is read once as the truth of its first item, then as its second.
  Value value() const;
  void setValue(const Value& value) { assign(value_, value, "value"_n); }
  void updataValue();
  Value map(const Value& input) const;  // the table's answer
  static double getNumericValue(const IMapValue& source, bool absolute = false);

  // None of these recomputes the output.
  void createConditions();               // the usual rows of the map type
  void setMapType(const QString& type);  // with its usual rows
  void newCondition(const Value& output);

  void updateExpression();
  void checkLoadingStatus(Event* event = nullptr);

  void copyParameters(const BaseDataMap& other);
  Ref<Object> clone() const override { return clone(nullptr); }
  Ref<BaseDataMap> clone(Object* parent) const;  // without one: of the same parent

 protected:
  // The type of table that "conditionTable" stands for in this class; empty when it has none of its own.
  virtual QStringView ownMapType() const { return {}; }

 private:
  bool lacksReading() const;
  Value methodResult(const IMapValue& source) const;
  Value numericResult(const IMapValue& source) const;
  std::optional<double> arithmetic(double number) const;
  double inOutputRange(double number) const;
  uint32_t gradientColor(double number) const;
  void addStateConditions(const std::vector<Value>& states);

  SarvikValue* liveSource() const;
  SarvikExpression* serverExpression() const;
  void expressionChanged();
  void releaseSource();
  void awaitContainer();
  void findContainer();
  bool isFirstPollInProgress() const;
  void resumeLoading();
  void beginLoading();
  void endLoading();

  QString mappingMethod_ = QStringLiteral("conditionTable");
  Ref<ObservableList> conditions_;
  HeldOutput defaultValue_;
  Ref<IMapValue> source_;
  mutable Value value_;
  WeakRef<Object> parent_;
  Subscription listWatch_;
  WeakRef<Object> indicating_;  // the container that shows that the source is polled for the first time
  bool isComputing_ = false;
};

}  // namespace sarvik
