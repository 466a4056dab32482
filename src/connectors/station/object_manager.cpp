/*
 * Asks a station for the wanted ords again and again, and keeps one object per ord. Elements that
 * arrive go through updateObjectCache(), which fills the object and then tells the listeners.
 */
#include "connectors/station/object_manager.h"

#include "connectors/station/kv_api.h"
#include "connectors/station/razorud_object_factory.h"
#include "core/class_info.h"
#include "core/rest.h"
#include "live/contracts/while_alive.h"

namespace sarvik {

KV_REGISTER(ObjectManager, Object, "");
KV_REGISTER(ObjectManagerEvent, Event, "")
    .property("object", &ObjectManagerEvent::object)
    .property("isNew", &ObjectManagerEvent::isNew);

constexpr double period = 2500;

void ObjectManager::addOrd(const QString& ord) {
  polled_.insert(ord, false);
  if (!next_.isPending()) next_ = Rest::after(period, this, [this] { poll(); });
}

void ObjectManager::poll() {
  const Ref<KvApi> api = api_.get();
  // Without ords or a channel no further round is planned; the next addOrd() starts the rounds
  // again.
  if (polled_.isEmpty() || !api) return;
  next_ = Rest::after(period, this, [this] { poll(); });
  for (auto ord = polled_.begin(); ord != polled_.end(); ++ord) {
    // Skips an ord whose last answer is still out, so a slow station does not collect repeated
    // questions.
    if (std::exchange(*ord, true)) continue;
    api->getObject(ord.key(), whileAlive(this, [this, key = ord.key()](const Ref<RazorudObject>&) {
                     if (polled_.contains(key)) polled_[key] = false;
                   }));
  }
}

Ref<RazorudObject> ObjectManager::updateObjectCache(const Xml& element) {
  const QString ord = RazorudObjectFactory::ordOf(element);
  if (ord.isNull()) return nullptr;
  Ref<RazorudObject>& known = objects_[ord];
  const bool isNew = !known;
  if (isNew) known = RazorudObjectFactory::create(element);
  // A copy, because a listener that adds another ord can grow the hash and invalidate the
  // reference.
  const Ref<RazorudObject> object = known;
  object->setKvAPI(api_.get());
  object->deserialize(element);
  dispatchEvent(*make<ObjectManagerEvent>(object, isNew));
  return object;
}

}  // namespace sarvik
