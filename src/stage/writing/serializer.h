#pragma once

#include "kvml/markup/kvml_serializer.h"
#include "kvml/markup/marshalling_metadata_registry.h"

namespace sarvik {

// Writes a document as it is now, from its live objects. It sweeps the document first.
class SarvikSerializer : public ISerializer {
 public:
  explicit SarvikSerializer(
      const MarshallingMetadataRegistry& registry = MarshallingMetadataRegistry::instance())
      : registry_(registry) {}

  // Null for a stage without a document, and on failure: then the runtime's lastSerialiserError says why.
  // A document of which nothing is left on the stage is a failure.
  QString serialize(IKVMLRuntime& runtime) override;
  // One container as a document of its own, with the objects beside it that its bindings read. Errors reach
  // the caller.
  QString serialize2(IKVMLRuntime& runtime, Container& container);

 private:
  QString writeDocument(IKVMLRuntime& runtime);

  const MarshallingMetadataRegistry& registry_;
};

}  // namespace sarvik
