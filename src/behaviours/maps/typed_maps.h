#pragma once

#include "behaviours/maps/base_data_map.h"

// The maps that know which kind of table a document means by "conditionTable".
namespace sarvik {

// For points that are numbers: its conditions are ranges, with `min` and `max`.
class NumberMap : public BaseDataMap {
  KV_OBJECT(NumberMap)

 protected:
  QStringView ownMapType() const override { return MAP_NUMBER; }
};

// For points that are texts: its conditions are texts to look for, with `value` and `type`.
class StringMap : public BaseDataMap {
  KV_OBJECT(StringMap)

 protected:
  QStringView ownMapType() const override { return MAP_STRING; }
};

// For points with states: its conditions are the names of the states, in `value`.
class EnumMap : public BaseDataMap {
  KV_OBJECT(EnumMap)

 public:
  explicit EnumMap(const Ref<Object>& states = {}) { setValueList(states); }

 protected:
  QStringView ownMapType() const override { return MAP_ENUM; }
};

}  // namespace sarvik
