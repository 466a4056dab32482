#pragma once

#include "kvml/ikvml_runtime.h"

namespace sarvik {

// Sweeps a document: what it no longer leads to loses its bindings and its id, and so do the maps and actions
// that hang on properties and filters without an owner.
class SarvikGC : public IKVMLGarbageCollector {
 public:
  explicit SarvikGC(IKVMLRuntime* runtime) : runtime_(runtime) {}

  // With targets it sweeps only when one of them is or holds a product container and is off the display.
  void gc(const std::vector<Ref<Object>>& targets) override;

 private:
  WeakRef<IKVMLRuntime> runtime_;
};

}  // namespace sarvik
