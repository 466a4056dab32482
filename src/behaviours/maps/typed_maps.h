#pragma once

#include "behaviours/maps/base_data_map.h"

// The maps that know which kind of table a document means by "conditionTable".
namespace sarvik {

class NumberMap : public BaseDataMap {
  KV_OBJECT(NumberMap)

 protected:
  QStringView ownMapType() const override { return MAP_NUMBER; }
};

class StringMap : public BaseDataMap {
  KV_OBJECT(StringMap)

 protected:
  QStringView ownMapType() const override { return MAP_STRING; }
};

class EnumMap : public BaseDataMap {
  KV_OBJECT(EnumMap)

 public:
  explicit EnumMap(const Ref<Object>& states = {}) { setValueList(states); }

 protected:
  QStringView ownMapType() const override { return MAP_ENUM; }
};

}  // namespace sarvik
