#pragma once

#include "live/ords/runtime_context.h"

namespace sarvik {

// The context of each document. The stage enters its own.
class SarvikRuntimeContextManager : public KVMLRuntimeContextManager {
 public:
  static SarvikRuntimeContextManager& instance();

  // Of the document that holds the object; none outside of documents. Without the brute search it looks at
  // owners only, which is right for what exists by the thousand.
  static SarvikRuntimeContext* getContextForObject(Object* object, bool bruteSearch = true);

  // While there is one, it is the context of every object.
  static WeakRef<SarvikRuntimeContext>& globalContext();
};

}  // namespace sarvik
