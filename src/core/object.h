#pragma once

#include <QString>
#include <memory>
#include <vector>

#include "core/declarations.h"
#include "core/listener.h"
#include "core/name.h"
#include "core/ref.h"
#include "core/value.h"

namespace sarvik {

class Event;
class WatchedMembers;
class WeakTableBase;

// The base of everything that documents, bindings and scripts can name: counted, with members by name, and a
// source of events. It costs three words until somebody listens or refers to it weakly.
class Object {
 public:
  Object();
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object();

  static const ClassInfo& staticClass();
  virtual const ClassInfo& classInfo() const { return staticClass(); }
  bool isA(const ClassInfo& other) const;
  template <class Derived>
  friend Object* nearestObjectBase(Object*, Derived*) {  // see KV_OBJECT
    return nullptr;
  }

  // Members by name: the registered ones, run through their getters and setters, then those that a dynamic
  // object was given. An unknown one reads as undefined; writing it returns false.
  virtual bool hasMember(Name name) const;
  virtual Value get(Name name) const;
  virtual bool set(Name name, const Value& value);
  virtual bool remove(Name name);
  virtual std::vector<Name> keys() const;  // the given ones, in order of insertion
  Value call(Name method, const Arguments& arguments = {});

  // Highest priority first, then order of subscription; the same listener twice counts once. An error in a
  // listener is reported and the others go on.
  virtual void addEventListener(Name type, const Listener& listener, bool capture = false, int priority = 0);
  virtual void removeEventListener(Name type, const Listener& listener, bool capture = false);
  virtual bool hasEventListener(Name type) const;
  virtual bool willTrigger(Name type) const;  // this object or one above it
  virtual bool dispatchEvent(Event& event);   // false when a listener prevented the default
  void dispatch(Name type);                   // a plain event, made only when somebody hears it

  virtual QString toText() const;  // "[object Button]"
  virtual Value valueOf() const;   // what comparisons and sums use; the text by default
  virtual bool equals(const Object& other) const { return this == &other; }
  virtual QString describe() const;  // names the object in messages

  // Living objects of the process; by class only in builds with assertions.
  static size_t liveCount();
  static QString liveReport();

 protected:
  // The body of a setter: the same value again does nothing; else store, act, announce.
  //   void setLabel(const QString& label) { assign(label_, label, "label"_n, [this] { invalidateSize(); }); }
  template <class T, class Act>
  void assign(T& member, const std::type_identity_t<T>& value, Name property, Act&& act);
  template <class T>
  void assign(T& member, const std::type_identity_t<T>& value, Name property) {
    assign(member, value, property, [] {});
  }
  // Sends the property's own change event, else "propertyChange". Call it when the change is done.
  template <class Old, class New>
  void announce(Name property, const Old& oldValue, const New& newValue);
  virtual void announceChange(Name property, const Value& oldValue, const Value& newValue);

  virtual Object* eventParent() const { return nullptr; }  // where events of this object bubble to
  virtual Object* eventTarget() { return this; }

 private:
  friend void detail::retain(const Object* object);
  friend void detail::release(const Object* object);
  friend detail::WeakBlock* detail::weakBlock(Object* object);
  friend void detail::destroy(detail::WeakBlock* block);
  friend class WatchedMembers;
  friend class WeakTableBase;
  struct Extras;

  Extras& extras();
  WatchedMembers*& watchedMembers();
  void destroy();
  void deliver(Event& event, bool capturing);
  bool isHeard() const;
  void checkRegistered(Name property) const;

  mutable uint32_t references_ = 1;
  Extras* extras_ = nullptr;  // shared with the weak references to this
};

inline void detail::retain(const Object* object) {
  ++object->references_;
}
inline void detail::release(const Object* object) {
  if (--object->references_ == 0) const_cast<Object*>(object)->destroy();
}

}  // namespace sarvik

#include "core/convert.h"

namespace sarvik {

template <class T, class Act>
void Object::assign(T& member, const std::type_identity_t<T>& value, Name property, Act&& act) {
  if (same(member, value)) return;
  const T old = std::exchange(member, value);
  act();
  announce(property, old, member);
}

template <class Old, class New>
void Object::announce(Name property, const Old& oldValue, const New& newValue) {
#ifndef NDEBUG
  checkRegistered(property);
#endif
  if (isHeard()) announceChange(property, toValue(oldValue), toValue(newValue));
}

}  // namespace sarvik
