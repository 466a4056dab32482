/*
 * Files one context under each runtime and hands it out again; an unknown runtime gives null.
 */
#include "kvml/kvml_runtime_context.h"

#include "core/class_info.h"
#include "core/error.h"

namespace sarvik {

KV_INTERFACE(IKVMLRuntimeContext, "");

void KVMLRuntimeContextManager::registerContextForRuntime(IKVMLRuntimeContext* context,
                                                          IKVMLRuntime* runtime) {
  if (!runtime) throw Error(QStringLiteral("Runtime cannot be NULL"));
  if (!context)
    throw Error(QStringLiteral(
        "ctx cannot be NULL. If you want to unregister the context, use 'clearContextForRuntime' instead"));
  // The object is stored twice: as a counted reference that keeps it alive and as the interface
  // pointer that lookups return. A context that is no Object would have no owner here.
  contexts_[runtime] = {dynamic_cast<Object*>(context), context};
}

IKVMLRuntimeContext* KVMLRuntimeContextManager::getContextForRuntime(const IKVMLRuntime* runtime) const {
  const Entry* entry = contexts_.find(runtime);
  return entry ? entry->context : nullptr;
}

void KVMLRuntimeContextManager::clearContextForRuntime(const IKVMLRuntime* runtime) {
  contexts_.remove(runtime);
}

}  // namespace sarvik
