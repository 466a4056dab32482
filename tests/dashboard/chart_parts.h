#pragma once

#include "core/class_info.h"
#include "core/record.h"
#include "live/values/value_series.h"

// Stand-ins for the classes of charts; a record has whatever members a test gives it.
namespace sarvik::parts {

#define STAND_IN(Class, Base) \
  class Class : public Base { \
    KV_OBJECT(Class)          \
  }

STAND_IN(BarSeries, Record);
STAND_IN(ColumnSeries, Record);
STAND_IN(KvColumnSeries, Record);
STAND_IN(KvLineSeries, Record);
STAND_IN(KvBarSet, Record);
STAND_IN(DateTimeAxis, Record);
STAND_IN(KvDateTimeAxis, Record);
STAND_IN(CategoryAxis, Record);

class TableQueryValue : public SarvikValue {
  KV_OBJECT(TableQueryValue)
  KV_MEMBER(Ref<Object>, tableQuery, setTableQuery)
  KV_MEMBER(QString, row, setRow)
};

template <class T = Record>
Ref<T> with(std::initializer_list<MemberMap::Entry> members) {
  auto object = make<T>();
  for (const auto& [name, value] : members) object->set(name, value);
  return object;
}

}  // namespace sarvik::parts
