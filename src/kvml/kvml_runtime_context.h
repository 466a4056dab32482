#pragma once

#include "core/weak_table.h"
#include "kvml/ikvml_runtime.h"

namespace sarvik {

// What a document belongs to: its host, its place. Contracts derive from it virtually, so that one object can
// fulfil several; whoever implements one is an Object.
class IKVMLRuntimeContext {
 public:
  static const ClassInfo& staticClass();
  virtual ~IKVMLRuntimeContext() = default;
};

// One context a runtime. Each kind of context has a manager of its own, and a runtime may stand in several.
// The manager keeps the context, not the runtime: a context must hold its runtime weakly.
class KVMLRuntimeContextManager {
 public:
  void registerContextForRuntime(IKVMLRuntimeContext* context, IKVMLRuntime* runtime);  // replaces
  IKVMLRuntimeContext* getContextForRuntime(const IKVMLRuntime* runtime) const;
  void clearContextForRuntime(const IKVMLRuntime* runtime);

 private:
  struct Entry {
    Ref<Object> owner;
    IKVMLRuntimeContext* context = nullptr;
  };
  WeakTable<Entry> contexts_;
};

}  // namespace sarvik
