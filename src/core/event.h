#pragma once

#include "core/object.h"

namespace sarvik {

// What a dispatch carries. Events are counted objects: they may be kept, compared, passed on frames later and
// dispatched again by another source. Typed events derive from this and add their payload.
class Event : public Object {
  KV_OBJECT(Event)

 public:
  enum class Phase : uint8_t { None, Capturing, AtTarget, Bubbling };

  Event() = default;
  explicit Event(Name type, bool bubbles = false, bool cancelable = false)
      : type_(type), bubbles_(bubbles), cancelable_(cancelable) {}

  Name type() const { return type_; }
  bool bubbles() const { return bubbles_; }
  bool cancelable() const { return cancelable_; }
  Object* target() const { return target_; }
  Object* currentTarget() const { return currentTarget_; }
  Phase phase() const { return phase_; }
  Object* relatedObject() const { return relatedObject_; }
  void setRelatedObject(Object* object) { relatedObject_ = object; }

  void preventDefault() { prevented_ = prevented_ || cancelable_; }
  void stopPropagation() { stop_ = std::max(stop_, Stop::Parents); }
  void stopImmediatePropagation() { stop_ = Stop::Everything; }
  bool isDefaultPrevented() const { return prevented_; }

  // A new event of the same type and flags, not yet dispatched. Typed events copy their payload too.
  virtual Ref<Event> clone() const;

 private:
  friend class Object;
  enum class Stop : uint8_t { Nothing, Parents, Everything };

  void begin(Object* target);
  void arriveAt(Object* object, Phase phase) {
    currentTarget_ = object;
    phase_ = phase;
  }

  Name type_;
  Ref<Object> target_;
  Ref<Object> currentTarget_;
  Ref<Object> relatedObject_;
  bool bubbles_ = false;
  bool cancelable_ = false;
  bool prevented_ = false;
  Phase phase_ = Phase::None;
  Stop stop_ = Stop::Nothing;
};

// "propertyChange": a member holds another value.
class PropertyChangeEvent : public Event {
  KV_OBJECT(PropertyChangeEvent)

 public:
  PropertyChangeEvent() : Event("propertyChange"_n) {}
  PropertyChangeEvent(Object* source, Name property, const Value& oldValue, const Value& newValue)
      : PropertyChangeEvent("propertyChange"_n, source, property, oldValue, newValue) {}
  // Other announcements of the same shape, such as "styleChanged".
  PropertyChangeEvent(Name type, Object* source, Name property, const Value& oldValue, const Value& newValue)
      : Event(type), source_(source), property_(property), oldValue_(oldValue), newValue_(newValue) {}

  Object* source() const { return source_; }
  Name property() const { return property_; }
  const Value& oldValue() const { return oldValue_; }
  const Value& newValue() const { return newValue_; }
  Ref<Event> clone() const override;

 private:
  Ref<Object> source_;
  Name property_;
  Value oldValue_;
  Value newValue_;
};

// The dispatcher of an object that is no source itself: listeners see the outer object as the target.
class EventDispatcher : public Object {
  KV_OBJECT(EventDispatcher)

 public:
  explicit EventDispatcher(Object* target = nullptr) : target_(target) {}

 protected:
  Object* eventTarget() override { return target_ ? target_.get() : this; }

 private:
  WeakRef<Object> target_;
};

}  // namespace sarvik
