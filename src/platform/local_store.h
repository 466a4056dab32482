#pragma once

#include "core/clock.h"
#include "core/record.h"

namespace sarvik {

// A block of bytes as a value.
class Bytes : public Object {
 public:
  explicit Bytes(const QByteArray& data) : data(data) {}
  const QByteArray data;
};

// Values by name that outlive the program: numbers, texts, flags, lists, records and bytes. Changes reach the
// disk soon after they were made, all or none of them. What get() returns is the held value itself: who
// changes a list or record in place sets it again.
class LocalStore {
 public:
  static LocalStore& open(const QString& name);  // the same one for the same name

  explicit LocalStore(const QString& path);
  LocalStore(const LocalStore&) = delete;
  ~LocalStore();

  // A store that cannot be opened reads empty and keeps nothing.
  bool isOpen() const { return isOpen_; }
  bool wasDamaged() const { return wasDamaged_; }  // what could still be read is there
  bool has(Name key) const { return values_.find(key); }
  Value get(Name key) const;  // undefined when absent
  void set(Name key, const Value& value);
  void remove(Name key);
  void clear();
  std::vector<Name> keys() const;

  // Writes what has changed, at once. False when the platform refuses; the values stay in memory then.
  bool flush();

 private:
  void changed();

  const QString path_;
  MemberMap values_;
  bool isOpen_ = false;
  bool wasDamaged_ = false;  // until it is written again
  bool isChanged_ = false;
  PendingCall writing_;
};

}  // namespace sarvik
