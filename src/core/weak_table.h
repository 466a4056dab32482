#pragma once

#include <QHash>
#include <list>

#include "core/object.h"

namespace sarvik {

class WeakTableBase {
 protected:
  WeakTableBase() = default;
  WeakTableBase(const WeakTableBase&) = delete;
  virtual ~WeakTableBase() = default;
  void attach(Object* key);
  void detach(Object* key);

 private:
  friend class Object;
  virtual void forget(Object* key) = 0;  // the key is being destroyed
};

// Values by the identity of objects: an entry goes with its key. None is a legal key. Walks in order of
// insertion; entries may be added and removed while it is walked. Values must not hold their keys.
template <class T>
class WeakTable : public WeakTableBase {
 public:
  ~WeakTable() override { clear(); }

  T* find(const Object* key) {
    auto found = index_.find(const_cast<Object*>(key));
    return found == index_.end() ? nullptr : &(*found)->value;
  }
  const T* find(const Object* key) const { return const_cast<WeakTable*>(this)->find(key); }
  bool contains(const Object* key) const { return find(key); }
  T& operator[](Object* key) {
    if (T* value = find(key)) return *value;
    entries_.push_back({key, T()});
    index_.insert(key, std::prev(entries_.end()));
    if (key) attach(key);
    return entries_.back().value;
  }
  bool remove(const Object* object) {
    Object* key = const_cast<Object*>(object);
    if (!index_.contains(key)) return false;
    if (key) detach(key);
    forget(key);
    return true;
  }
  void clear() {
    while (!entries_.empty()) remove(entries_.front().key);
  }
  size_t size() const { return entries_.size(); }

  // The keys as they stand now. Keys may die while the answer is walked, so it holds them.
  std::vector<Ref<Object>> keys() const {
    std::vector<Ref<Object>> keys;
    keys.reserve(entries_.size());
    for (const Entry& entry : entries_) keys.emplace_back(entry.key);
    return keys;
  }

 private:
  struct Entry {
    Object* key;
    T value;
  };
  void forget(Object* key) override {
    auto found = index_.find(key);
    if (found == index_.end()) return;
    auto entry = *found;
    index_.erase(found);
    std::list<Entry> gone;  // its value may touch this table when it goes
    gone.splice(gone.begin(), entries_, entry);
  }

  std::list<Entry> entries_;
  QHash<Object*, typename std::list<Entry>::iterator> index_;
};

}  // namespace sarvik
