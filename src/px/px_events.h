#pragma once

#include "core/event.h"
#include "kvml/ikvml_runtime.h"

namespace sarvik {

class PxEvent : public Event {
  KV_OBJECT(PxEvent)

 public:
  using Event::Event;
  Ref<Event> clone() const override { return make<PxEvent>(type(), bubbles(), cancelable()); }
};

// "reloadPxContent", on the KvEventDispatcher: the stage of that runtime is to show another graphic.
class ReloadPxContentEvent : public PxEvent {
  KV_OBJECT(ReloadPxContentEvent)

 public:
  explicit ReloadPxContentEvent(const QString& contentOrd = {}, IKVMLRuntime* runtime = nullptr)
      : PxEvent("reloadPxContent"_n), contentOrd_(contentOrd), runtime_(runtime) {}

  const QString& contentOrd() const { return contentOrd_; }
  IKVMLRuntime* runtime() const { return runtime_; }
  Ref<Event> clone() const override { return make<ReloadPxContentEvent>(contentOrd_, runtime()); }

 private:
  QString contentOrd_;
  WeakRef<IKVMLRuntime> runtime_;
};

// "unknownPxAttribute", on the KvEventDispatcher: an attribute was skipped for want of a setter.
class UnknownPxAttributeEvent : public Event {
  KV_OBJECT(UnknownPxAttributeEvent)

 public:
  explicit UnknownPxAttributeEvent(const QString& className = {}, const QString& pxAttributeName = {})
      : Event("unknownPxAttribute"_n), className_(className), pxAttributeName_(pxAttributeName) {}

  const QString& className() const { return className_; }
  const QString& pxAttributeName() const { return pxAttributeName_; }
  Ref<Event> clone() const override { return make<UnknownPxAttributeEvent>(className_, pxAttributeName_); }

 private:
  QString className_;
  QString pxAttributeName_;
};

}  // namespace sarvik
