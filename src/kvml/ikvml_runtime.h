#pragma once

#include <QSet>
#include <functional>

#include "core/object.h"

namespace sarvik {

class Component;
class Container;
class DocumentBindings;
class InternalDocument;
class ISerializer;
class IKVMLDeserializer;
struct KVMLDeserializerResult;
struct KVMLComponentDescriptor;

// Sweeps a document after some of its objects were removed.
class IKVMLGarbageCollector : public Object {
  KV_OBJECT(IKVMLGarbageCollector)

 public:
  virtual void gc(const std::vector<Ref<Object>>& removed) = 0;  // none: after whatever was removed
};

// What one document lives in: it turns markup into objects on its stage, and knows their ids and bindings.
// Any object finds the runtime of its document through KVMLRuntimeManager.
class IKVMLRuntime : public Object {
  KV_OBJECT(IKVMLRuntime)

 public:
  virtual Container* stageContainer() const = 0;

  // --- the document's way in and out ---
  virtual void renderContent(const QString& markup, IKVMLDeserializer& reader) = 0;
  virtual void clearStage() = 0;
  // Null when it failed: lastSerialiserError says why.
  virtual QString serialize(ISerializer* writer = nullptr) = 0;
  virtual const QString& lastSerialiserError() const = 0;
  virtual void setLastSerialiserError(const QString& text) = 0;
  // The children of a component that was created without them: see IKVMLCreationPolicy.
  virtual void createContentOf(Component& component, const KVMLComponentDescriptor& descriptor) = 0;
  // What the markup held; none while there is no document.
  virtual KVMLDeserializerResult* deserializationResult() const = 0;

  // --- ids and bindings ---
  virtual InternalDocument& internalDocument() const = 0;
  virtual DocumentBindings& bindings() const = 0;
  virtual QString getIdForObject(const Object* object) const = 0;  // null without one
  // For one that isn't in the document.
  virtual void registerIdForObject(Object* object, const QString& id) = 0;
  virtual void releaseIds(const QSet<QString>& ids) = 0;  // the document no longer holds their objects
  virtual std::vector<QString> getAllComponentIds(bool nonVisualOnly = false) const = 0;
  // Whether the writer must write the id: it stood in the markup, or came later by code.
  virtual bool isIdDeclared(const QString& id) const = 0;

  // --- cleaning up ---
  // Lists all that the stage reaches; without it a clearing looks at the targets of all bindings.
  using Traverse = std::function<std::vector<Ref<Object>>(IKVMLRuntime& runtime)>;
  virtual void setBindingObjectTraverseFunction(Traverse traverse) = 0;
  virtual void setExtraCleanupFunction(std::function<void(Object&)> cleanUp) = 0;  // for each of them
  virtual void setGarbageCollector(Ref<IKVMLGarbageCollector> collector) = 0;
  virtual void gc(const std::vector<Ref<Object>>& removed = {}) = 0;
};

// A container that shows a document of its own.
class IKVMLStageContainer {
 public:
  static const ClassInfo& staticClass();
  virtual ~IKVMLStageContainer() = default;
  virtual IKVMLRuntime* runtime() const = 0;
};

}  // namespace sarvik
