#pragma once

#include <memory>
#include <vector>

#include "core/clock.h"
#include "core/object.h"

namespace sarvik {

// One timer a period, however many poll at that period. It runs only while somebody is registered.
class SarvikTimer {
 public:
  static SarvikTimer& getTimer(int64_t seconds);     // from 1 to 3600
  static SarvikTimer& getTimerMs(int milliseconds);  // up to an hour; a second for less than 1

  explicit SarvikTimer(double period) : period_(period) {}
  SarvikTimer(const SarvikTimer&) = delete;

  // The method is called each period until it returns true, is removed, or its receiver is gone; one that
  // returns nothing goes on. Added again it is still called once, and a call that returns true after it was
  // added anew, also from within itself, is followed by another.
  template <class T, class C, class Result>
  void addCallback(T* receiver, Result (C::*method)()) {
    add(std::make_shared<Method<C, Result>>(receiver, method));
  }
  template <class T, class C, class Result>
  void removeCallback(T* receiver, Result (C::*method)()) {
    remove(Method<C, Result>(receiver, method));
  }
  void removeTheGone();  // at once, rather than at the end of the period

 private:
  struct Callback {
    virtual ~Callback() = default;
    virtual bool call() = 0;  // true when it is not to be called again
    virtual bool equals(const Callback& other) const = 0;
    virtual bool isGone() const = 0;
    bool addedAgain = false;
  };
  template <class C, class Result>
  struct Method : Callback {
    Method(C* object, Result (C::*function)()) : receiver(object), method(function) {}
    bool call() override {
      const Ref<C> object = receiver.get();
      if (!object) return true;
      if constexpr (std::is_void_v<Result>) {
        (object->*method)();
        return false;
      } else
        return (object->*method)();
    }
    bool equals(const Callback& other) const override {
      auto* same = dynamic_cast<const Method*>(&other);
      return same && same->receiver.get() == receiver.get() && same->method == method;
    }
    bool isGone() const override { return !receiver; }
    WeakRef<C> receiver;
    Result (C::*method)();
  };

  void add(std::shared_ptr<Callback> callback);
  void remove(const Callback& callback);
  void schedule();
  void tick();

  const double period_;
  std::vector<std::shared_ptr<Callback>> callbacks_;
  PendingCall next_;
};

}  // namespace sarvik
