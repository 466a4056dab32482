#pragma once

#include "core/class_info.h"
#include "core/record.h"
#include "live/values/value_series.h"

// Stand-ins for the classes of charts; a record has whatever members a test gives it.
namespace sarvik::parts {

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
