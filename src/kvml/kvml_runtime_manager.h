#pragma once

#include "core/event.h"
#include "kvml/ikvml_runtime.h"

namespace sarvik {

// "kvEvent_getParentRequest": asks an object without parent and owner who holds it. The holder listens to its
// value objects and answers with itself.
class KvEvent : public Event {
  KV_OBJECT(KvEvent)
  KV_MEMBER(Ref<Object>, result, setResult)

 public:
  static Name getParentRequest() { return "kvEvent_getParentRequest"_n; }

  KvEvent() = default;
  explicit KvEvent(Name type, bool bubbles = false, bool cancelable = false)
      : Event(type, bubbles, cancelable) {}
  Ref<Event> clone() const override;
};

// Finds the runtime of the document that an object belongs to.
class KVMLRuntimeManager {
 public:
  static KVMLRuntimeManager& instance();

  void registerRuntime(IKVMLRuntime* runtime);
  void unregisterRuntime(IKVMLRuntime* runtime, bool immediately = false);  // else after three seconds
  void registerObjectWithRuntime(Object* object, IKVMLRuntime* runtime);
  void unregisterObjectWithRuntime(Object* object);
  void clearAll();

  // From the cache, else by parents and owners, else the default runtime, else by a search through all
  // documents, which is slow: pass false to do without it.
  IKVMLRuntime* getRuntimeForObject(Object* object, bool useBruteSearch = true);
  IKVMLRuntime* findRuntimeByParentOrOwner(Object* object);

  // Answers for objects that belong nowhere yet, while it lives.
  class DefaultRuntime {
   public:
    explicit DefaultRuntime(IKVMLRuntime* runtime);
    ~DefaultRuntime();
    DefaultRuntime(const DefaultRuntime&) = delete;

   private:
    WeakRef<IKVMLRuntime> previous_;
  };

 private:
  void remove(const IKVMLRuntime* runtime);
  IKVMLRuntime* search(Object* sought);

  std::vector<WeakRef<IKVMLRuntime>> runtimes_;
  WeakTable<WeakRef<IKVMLRuntime>> cache_;
  WeakRef<IKVMLRuntime> default_;
};

// The object one step up: `parent`, else `owner`, else whoever answers the parent request.
Ref<Object> logicalParent(Object* object);

}  // namespace sarvik
