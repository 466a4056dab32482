#pragma once

#include <array>
#include <cstring>
#include <functional>

#include "core/ref.h"

namespace sarvik {

class Event;
class Function;

// Who hears an event: a method of a receiver, an action on behalf of a receiver, or a script function. Two
// listeners are equal when they name the same receiver and method; an action equals only copies of itself.
// A listener never keeps its receiver alive, and a dead receiver hears nothing.
class Listener {
 public:
  // The method takes the event, the typed event that it expects (others pass it by), or nothing.
  template <class T, class C, class E>
  requires std::derived_from<E, Event> Listener(T* receiver, void (C::*method)(E&))
      : Listener(receiver, &invoke<C, E>, &method, sizeof method) {}
  template <class T, class C>
  Listener(T* receiver, void (C::*method)()) : Listener(receiver, &invokeBare<C>, &method, sizeof method) {}

  // Without a receiver the action lasts as long as its source.
  Listener(Object* receiver, std::function<void(Event&)> action);
  Listener(Ref<Function> function);

  bool isDead() const { return receiver_.expired(); }
  void operator()(Event& event) const;
  friend bool operator==(const Listener& a, const Listener& b);

 private:
  using Method = std::array<char, 2 * sizeof(void*)>;
  using Invoke = void (*)(Object*, const Method&, Event&);

  Listener(Object* receiver, Invoke invoke, const void* method, size_t size)
      : receiver_(receiver), invoke_(invoke) {
    std::memcpy(method_.data(), method, size);
  }
  template <class Pointer>
  static Pointer unpack(const Method& method) {
    Pointer pointer;
    std::memcpy(&pointer, method.data(), sizeof pointer);
    return pointer;
  }
  template <class C, class E>
  static void invoke(Object* receiver, const Method& method, Event& event) {
    E* expected;
    if constexpr (std::same_as<E, Event>)
      expected = &event;
    else
      expected = dynamic_cast<E*>(&event);
    if (expected) (static_cast<C*>(receiver)->*unpack<void (C::*)(E&)>(method))(*expected);
  }
  template <class C>
  static void invokeBare(Object* receiver, const Method& method, Event&) {
    (static_cast<C*>(receiver)->*unpack<void (C::*)()>(method))();
  }

  WeakRef<Object> receiver_;
  Invoke invoke_ = nullptr;
  Method method_{};
  Ref<Object> function_;
};

}  // namespace sarvik
