#pragma once

#include "core/record.h"

namespace sarvik {

// Settings that are kept together, as a record of their members.
class StoredRecord : public Object {
  KV_OBJECT(StoredRecord)

 public:
  Ref<Record> toRecord() const;

 protected:
  void take(const Value& stored);  // what it has of the members; the others keep their defaults
};

}  // namespace sarvik
