#pragma once

#include "connectors/station/razorud_object.h"
#include "core/clock.h"

namespace sarvik {

// The components of a station that were asked for, each as one object for good. Sends an ObjectManagerEvent
// under the ord of each that comes, for the first time or again.
class ObjectManager : public Object {
  KV_OBJECT(ObjectManager)

 public:
  explicit ObjectManager(KvApi* api = nullptr) : api_(api) {}

  void addOrd(const QString& ord);  // is asked for every few seconds from now on
  void removeOrd(const QString& ord) { polled_.remove(ord); }
  Ref<RazorudObject> updateObjectCache(const Xml& element);  // none for what does not stand for itself

 private:
  void poll();

  WeakRef<KvApi> api_;
  QHash<QString, bool> polled_;  // whether the answer is under way
  QHash<QString, Ref<RazorudObject>> objects_;
  PendingCall next_;
};

class ObjectManagerEvent : public Event {
  KV_OBJECT(ObjectManagerEvent)

 public:
  ObjectManagerEvent() = default;
  ObjectManagerEvent(RazorudObject* object, bool isNew)
      : Event(object->ord(), true, true), object_(object), isNew_(isNew) {}

  RazorudObject* object() const { return object_; }
  bool isNew() const { return isNew_; }

 private:
  Ref<RazorudObject> object_;
  bool isNew_ = false;
};

}  // namespace sarvik
