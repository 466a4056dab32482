#pragma once

#include <QRegularExpression>
#include <optional>

#include "behaviours/maps/held_output.h"

namespace sarvik {

// One row of a value map's table: a range of numbers or a text to look for, and what the map then gives.
class MapCondition final : public Object {
  KV_OBJECT(MapCondition)
  double lowest_ = 0, highest_ = 0;  // first: of most rows a search touches nothing else
  KV_MEMBER_THEN(Value, value, setValue, readValue)
  KV_MEMBER_THEN(Value, min, setMin, readRange)
  KV_MEMBER_THEN(Value, max, setMax, readRange)
  KV_MEMBER(QString, type, setType, QStringLiteral("Match"))

 public:
  static constexpr QStringView MATCH_MATCH = u"Match", MATCH_CONTAIN = u"Contain", MATCH_REG_EXP = u"RegExp";

  static Ref<MapCondition> createForValue(const Value& value, const Value& output = nullptr);
  static Ref<MapCondition> createForMinMax(double min, double max, const Value& output = nullptr);

  const Value& map() const { return output_.value(); }
  void setMap(const Value& output);

  bool matchNumber(double number) const { return lowest_ <= number && number <= highest_; }
  // An expression that is invalid, or that takes too long over the text, matches nothing.
  bool matchString(const QString& text) const;

 private:
  void readValue();
  void readRange();

  HeldOutput output_;
  QString text_;
  mutable std::optional<QRegularExpression> expression_;  // compiled at its first use
};

}  // namespace sarvik
