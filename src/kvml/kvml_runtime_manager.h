#pragma once

#include "core/clock.h"
#include "core/event.h"
#include "core/weak_table.h"
#include "kvml/ikvml_runtime.h"

namespace sarvik {

// "kvEvent_getParentRequest": asks an object without parent and owner who holds it. The holder listens to its
// value objects and answers with itself.
class KvEvent : public Event {
  KV_OBJECT(KvEvent)
  KV_MEMBER(Ref<Object>, result, setResult)

 public:
  KvEvent() : Event("kvEvent_getParentRequest"_n) {}
};

// The object one step up: `parent`, else `owner`, else whoever answers the parent request.
Ref<Object> logicalParent(Object& object);

// The nearest object that passes the test, going up by logicalParent(); none when the way ends or runs in a
// circle.
Ref<Object> findUpwards(Object* from, const std::function<bool(Object& object)>& test);

// Finds the runtime of the document that an object belongs to.
class KVMLRuntimeManager {
 public:
  static KVMLRuntimeManager& instance();

  void registerRuntime(IKVMLRuntime* runtime);
  void unregisterRuntime(IKVMLRuntime* runtime, bool immediately = false);  // else after three seconds
  void registerObjectWithRuntime(Object* object, IKVMLRuntime* runtime);
  void unregisterObjectWithRuntime(Object* object);

  // From the cache, else by parents and owners, else the default runtime, else by a search through all
  // documents, which is slow: pass false to do without it.
  IKVMLRuntime* getRuntimeForObject(Object* object, bool useBruteSearch = true);
  IKVMLRuntime* findRuntimeByParentOrOwner(Object* object);

  // While it lives, this runtime answers for objects that belong nowhere yet.
  class DefaultRuntime {
   public:
    explicit DefaultRuntime(IKVMLRuntime* runtime);
    ~DefaultRuntime();
    DefaultRuntime(const DefaultRuntime&) = delete;

   private:
    WeakRef<IKVMLRuntime> previous_;
  };

 private:
  struct Entry {
    explicit Entry(IKVMLRuntime* runtime) : runtime(runtime) {}
    WeakRef<IKVMLRuntime> runtime;
    PendingCall removal;
    bool isListed = false;   // takes part in searches
    bool isRemoved = false;  // its objects are not answered until it is registered again
  };
  std::shared_ptr<Entry>& entryOf(IKVMLRuntime* runtime);
  void remove(const IKVMLRuntime* runtime);
  IKVMLRuntime* cached(const Object* object) const;
  IKVMLRuntime* search(const Object& sought) const;

  WeakTable<std::shared_ptr<Entry>> entries_;  // by runtime
  WeakTable<std::shared_ptr<Entry>> cache_;    // by object
  WeakRef<IKVMLRuntime> default_;
};

}  // namespace sarvik
