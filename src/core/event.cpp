/*
 * Registers the event classes and holds the parts of a dispatch that events and listeners do
 * themselves. A Listener takes one of two paths: a Function, which is called with the event as its
 * one argument, or a weakly held receiver with an invoker and the raw bytes of a method pointer.
 * The invoker alone knows the types behind those bytes.
 */
#include "core/event.h"

#include "core/class_info.h"
#include "core/function.h"

namespace sarvik {

KV_REGISTER(Event, Object, "")
    .property("type", &Event::type)
    .property("bubbles", &Event::bubbles)
    .property("cancelable", &Event::cancelable)
    .property("target", &Event::target)
    .property("currentTarget", &Event::currentTarget)
    .property("relatedObject", &Event::relatedObject)
    .method("preventDefault", &Event::preventDefault)
    .method("stopPropagation", &Event::stopPropagation)
    .method("stopImmediatePropagation", &Event::stopImmediatePropagation)
    .method("isDefaultPrevented", &Event::isDefaultPrevented);

KV_REGISTER(PropertyChangeEvent, Event, "")
    .property("source", &PropertyChangeEvent::source)
    .property("property", &PropertyChangeEvent::property)
    .property("oldValue", &PropertyChangeEvent::oldValue)
    .property("newValue", &PropertyChangeEvent::newValue);

KV_REGISTER(EventDispatcher, Object, "");

// The related object and the state of a dispatch stay behind.
Ref<Event> Event::clone() const {
  return make<Event>(type_, bubbles_, cancelable_);
}

// Clears what an earlier dispatch left, so that an event sent again is not already stopped or
// prevented. The current target and phase are left to arriveAt().
void Event::begin(Object* target) {
  target_ = target;
  prevented_ = false;
  stop_ = Stop::Nothing;
}

// Passes type() on, so a copy of "styleChanged" keeps that type. The flags need no copying, as the
// constructors leave both false.
Ref<Event> PropertyChangeEvent::clone() const {
  return make<PropertyChangeEvent>(type(), source_, property_, oldValue_, newValue_);
}

// The wrapper relies on operator() passing the event as the first argument. The receiver is kept
// beside it for isDead().
Listener::Listener(Object* receiver, std::function<void(Event&)> action)
    : receiver_(receiver), function_(make<Function>([action = std::move(action)](const Arguments& arguments) {
        action(*arguments.front().as<Event>());
        return Value();
      })) {}

Listener::Listener(Ref<Function> function) : function_(std::move(function)) {}

void Listener::operator()(Event& event) const {
  if (function_)
    static_cast<Function*>(function_.get())->invoke({Value(&event)});
  else if (Ref<Object> receiver = receiver_.get())
    invoke_(receiver, method_, event);
}

bool operator==(const Listener& a, const Listener& b) {
  // One function against a method is unequal; two functions decide by equals().
  if (a.function_ || b.function_) return a.function_ && b.function_ && a.function_->equals(*b.function_);
  // The invoker is compared too because it stands for the expected event type. Unused bytes of
  // method_ are zero, so they don't disturb the comparison.
  return a.receiver_.get() == b.receiver_.get() && a.invoke_ == b.invoke_ && a.method_ == b.method_;
}

}  // namespace sarvik
