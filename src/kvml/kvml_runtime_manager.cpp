/*
 * Answers which runtime an object belongs to, trying the cheap ways before the search through
 * documents. Both tables share one Entry per runtime, so marking it removed silences the objects
 * cached for it at once, and registering the runtime again revives them. What climbing or
 * searching finds goes into the cache, where later questions end.
 */
#include "kvml/kvml_runtime_manager.h"

#include <bit>

#include "core/class_info.h"
#include "core/error.h"
#include "core/xml.h"
#include "kvml/document_search.h"

namespace sarvik {

KV_REGISTER(KvEvent, Event, "");

namespace {
constexpr double farewell = 3000;  // milliseconds in which a runtime that was taken off is still found

void requireObject(const Object* object) {
  if (!object) throw Error(QStringLiteral("Cannot register a NULL object"));
}
}  // namespace

Ref<Object> logicalParent(Object& object) {
  for (Name name : {"parent"_n, "owner"_n})
    if (const Value holder = object.get(name); holder.isObject()) return holder.object();
  if (!object.hasEventListener("kvEvent_getParentRequest"_n)) return nullptr;
  auto request = make<KvEvent>();
  object.dispatchEvent(*request);
  return request->result();
}

Ref<Object> findUpwards(Object* from, const std::function<bool(Object& object)>& test) {
  Ref<Object> current = from;
  Ref<Object> mark;  // moves up ever more rarely; who meets it again walks in a circle
  for (uint32_t steps = 0; current && current != mark; current = logicalParent(*current)) {
    if (test(*current)) return current;
    // The mark is set at steps 1, 2, 4, 8 and so on. In a circle of A and B it stands on A, then
    // on B; A is tested once more, and meeting B again ends the loop.
    if (std::has_single_bit(++steps)) mark = current;
  }
  return nullptr;
}

KVMLRuntimeManager& KVMLRuntimeManager::instance() {
  // Never deleted, so it still answers while other static objects are destroyed at exit.
  static auto& manager = *new KVMLRuntimeManager;
  return manager;
}

std::shared_ptr<KVMLRuntimeManager::Entry>& KVMLRuntimeManager::entryOf(IKVMLRuntime* runtime) {
  std::shared_ptr<Entry>& entry = entries_[runtime];
  if (!entry) entry = std::make_shared<Entry>(runtime);
  return entry;
}

void KVMLRuntimeManager::registerRuntime(IKVMLRuntime* runtime) {
  const auto& entry = entryOf(runtime);
  entry->isListed = true;
  entry->isRemoved = false;
  // A runtime that comes back within the delay must not be removed by the call still pending.
  entry->removal.cancel();
}

void KVMLRuntimeManager::unregisterRuntime(IKVMLRuntime* runtime, bool immediately) {
  if (immediately)
    remove(runtime);
  else
    entryOf(runtime)->removal = after(farewell, runtime, [this, runtime] { remove(runtime); });
}

void KVMLRuntimeManager::remove(const IKVMLRuntime* runtime) {
  const auto* entry = entries_.find(runtime);
  if (!entry) return;
  (*entry)->isListed = false;
  (*entry)->isRemoved = true;
}

void KVMLRuntimeManager::registerObjectWithRuntime(Object* object, IKVMLRuntime* runtime) {
  requireObject(object);
  const auto& entry = entryOf(runtime);
  // Revives the runtime's objects but doesn't list it: a runtime known only from here takes no
  // part in searches.
  entry->isRemoved = false;
  cache_[object] = entry;
}

void KVMLRuntimeManager::unregisterObjectWithRuntime(Object* object) {
  requireObject(object);
  cache_.remove(object);
}

IKVMLRuntime* KVMLRuntimeManager::cached(const Object* object) const {
  const auto* entry = cache_.find(object);
  return entry && !(*entry)->isRemoved ? (*entry)->runtime.get() : nullptr;
}

IKVMLRuntime* KVMLRuntimeManager::getRuntimeForObject(Object* object, bool useBruteSearch) {
  if (!object || dynamic_cast<Xml*>(object)) return nullptr;
  if (auto* runtime = dynamic_cast<IKVMLRuntime*>(object)) return runtime;
  if (IKVMLRuntime* runtime = cached(object)) return runtime;
  IKVMLRuntime* found = findRuntimeByParentOrOwner(object);
  // The default isn't cached, since it holds only while a DefaultRuntime lives and the object may
  // find its real place later.
  if (!found && default_) return default_;
  const auto* known = cache_.find(object);
  const bool isOfRemovedDocument = known && (*known)->runtime;  // no other document needs to be searched
  if (!found && useBruteSearch && !isOfRemovedDocument) found = search(*object);
  if (found) registerObjectWithRuntime(object, found);
  return found;
}

IKVMLRuntime* KVMLRuntimeManager::findRuntimeByParentOrOwner(Object* object) {
  IKVMLRuntime* runtime = nullptr;
  findUpwards(object, [&](Object& holder) {
    // A stage container ends the climb even when its runtime is null, so nothing further out is
    // asked.
    const auto* stage = dynamic_cast<IKVMLStageContainer*>(&holder);
    runtime = stage ? stage->runtime() : cached(&holder);
    return stage || runtime;
  });
  return runtime;
}

IKVMLRuntime* KVMLRuntimeManager::search(const Object& sought) const {
  for (const auto& key : entries_.keys()) {
    auto* runtime = static_cast<IKVMLRuntime*>(key.get());
    if ((*entries_.find(runtime))->isListed && documentReaches(*runtime, sought)) return runtime;
  }
  return nullptr;
}

KVMLRuntimeManager::DefaultRuntime::DefaultRuntime(IKVMLRuntime* runtime)
    : previous_(std::exchange(instance().default_, runtime)) {}

KVMLRuntimeManager::DefaultRuntime::~DefaultRuntime() {
  // Nested scopes must end in reverse order, as each puts back what it found. If that runtime has
  // died meanwhile, the weak reference leaves no default.
  instance().default_ = previous_;
}

}  // namespace sarvik
