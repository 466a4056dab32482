/*
 * Finds the context that applies to an object: the global one while it is set, else the one kept
 * for the runtime that the object belongs to.
 */
#include "live/ords/runtime_context_manager.h"

#include "kvml/kvml_runtime_manager.h"

namespace sarvik {

SarvikRuntimeContextManager& SarvikRuntimeContextManager::instance() {
  // Allocated and not deleted, so that it can still be used while other statics are destroyed at
  // exit.
  static auto& manager = *new SarvikRuntimeContextManager;
  return manager;
}

WeakRef<SarvikRuntimeContext>& SarvikRuntimeContextManager::globalContext() {
  static auto& context = *new WeakRef<SarvikRuntimeContext>;
  return context;
}

SarvikRuntimeContext* SarvikRuntimeContextManager::getContextForObject(Object* object, bool bruteSearch) {
  if (SarvikRuntimeContext* global = globalContext()) return global;
  IKVMLRuntime* runtime = KVMLRuntimeManager::instance().getRuntimeForObject(object, bruteSearch);
  // A context of another class becomes null here, so callers must be ready for none.
  return dynamic_cast<SarvikRuntimeContext*>(instance().getContextForRuntime(runtime));
}

}  // namespace sarvik
