#pragma once

#include <list>

#include "core/watch.h"

namespace sarvik {

class BindingRegistry;

// One binding: a property or a style of the target follows the source, or one property of the source. Code
// makes this kind through KVMLBindingUtils; BindingDescriptor is the kind that documents declare. It keeps
// neither end alive, and ends with either.
class BindingHandle : public Object {
  KV_OBJECT(BindingHandle)

 public:
  enum class Kind : uint8_t { Property, Style };

  BindingHandle() = default;
  BindingHandle(Kind kind, Name targetProperty, Name sourceProperty)
      : kind_(kind), targetProperty_(targetProperty), sourceProperty_(sourceProperty) {}

  Kind kind() const { return kind_; }
  Object* target() const { return target_; }
  Name targetProperty() const { return targetProperty_; }  // or the style
  Object* source() const { return source_; }               // none while it isn't found
  Name sourceProperty() const { return sourceProperty_; }  // empty: the source itself
  Value sourceValue() const;
  virtual QString describeSource() const;

  // Writes the present value and each later one, but none that its own writing brings about; the target keeps
  // the last when the binding ends.
  void follow(Object* target, const Value& source);
  // Lists the binding with its ends, in place of another one of the same property.
  void enter(Object* target, Object* source);
  void end();
  // After its end: empties the member in which it has left an object, if the target still lives. Such a
  // reference may lead to the target's own holder, and then keeps both alive.
  void takeBackObject();
  bool hasLeftObject() const { return holder_; }

 protected:
  virtual BindingRegistry& registry() const;

  Subscription following_;

 private:
  friend class BindingRegistry;

  void write(Object& target, const Value& value);

  Kind kind_ = Kind::Property;
  bool isWriting_ = false;
  Name targetProperty_;
  WeakRef<Object> follower_;  // what follow() writes to
  WeakRef<Object> holder_;    // the target, while the last value written is an object
  Name sourceProperty_;
  WeakRef<Object> target_;
  WeakRef<Object> source_;
  std::list<Ref<BindingHandle>>::iterator place_;  // among the bindings of its source
  std::list<Ref<BindingHandle>>::iterator placeAtTarget_;
};

}  // namespace sarvik
