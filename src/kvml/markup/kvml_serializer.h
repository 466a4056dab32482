#pragma once

#include "core/xml.h"
#include "kvml/ikvml_runtime.h"
#include "kvml/markup/kvml_component_descriptor.h"

namespace sarvik {

// Writes a document. It returns null when it fails, and says why in the runtime's lastSerialiserError.
class ISerializer {
 public:
  virtual ~ISerializer() = default;
  virtual QString serialize(IKVMLRuntime& runtime) = 0;

  // Whether live objects are being written now. Some members then give their written form.
  static bool isSerializing() { return isSerializing_; }

 protected:
  static inline bool isSerializing_ = false;
};

// Writes a document as it was read: what has changed since is not seen.
class KVMLSerializer : public ISerializer {
 public:
  QString serialize(IKVMLRuntime& runtime) override;
};

}  // namespace sarvik
