#pragma once

#include <optional>

#include "live/values/value.h"
#include "px/bindings/ord_listener_for_single_attribute.h"

namespace sarvik {

// The text as the station formatted it.
class SimpleListener : public OrdListenerForSingleAttribute {
  KV_OBJECT(SimpleListener)

 protected:
  void onDataChange(const QString& text) override { feed(text.isNull() ? QStringLiteral("") : text); }
};

// One of two values; with neither of them set, the state itself.
class BooleanListener : public OrdListenerForSingleAttribute {
  KV_OBJECT(BooleanListener)
  KV_MEMBER(QString, trueValue, setTrueValue)
  KV_MEMBER(QString, falseValue, setFalseValue)

 public:
  // Points may have words of their own for their states, "Running {ok}": then this value tells which it is.
  void consult(SarvikValue& point);

 protected:
  void onDataChange(const QString& text) override;

 private:
  void decide();

  WeakRef<SarvikValue> point_;
  QString text_;
  std::optional<bool> state_;
};

struct NumericListenerRangeValue {
  double lo, hi;
  QString value;
};

// The value of the first range that holds the number; both ends belong to a range.
class NumericListener : public OrdListenerForSingleAttribute {
  KV_OBJECT(NumericListener)
  KV_MEMBER(QString, defaultValue, setDefaultValue)

 public:
  void readMap(const QString& map);  // "type -inf:10=a;10:20=b;default=c"

  std::vector<NumericListenerRangeValue> rangeValues;

 protected:
  void onDataChange(const QString& text) override;
};

// The value of the gravest flag of a status, "{alarm,overridden} @ 8", that has one.
class StatusListener : public OrdListenerForSingleAttribute {
  KV_OBJECT(StatusListener)

 public:
  QHash<QString, QString> statusValueMappings;

 protected:
  void onDataChange(const QString& text) override;
};

}  // namespace sarvik
