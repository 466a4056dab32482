#pragma once

#include <QHash>
#include <functional>

#include "core/object.h"
#include "core/weak_table.h"

namespace sarvik {

class BindingDescriptor;
class Container;
class DelayedBindingUpdateManager;
class InternalDocument;
class KVMLComponentDescriptor;
class KVMLDeserializer;
class KVMLDeserializerResult;
class KVMLVisualComponentDescriptor;
class ISerializer;

// Sweeps a document after some of its objects were removed.
class IKVMLGarbageCollector : public Object {
  KV_OBJECT(IKVMLGarbageCollector)

 public:
  virtual void gc(const std::vector<Value>& targets) = 0;  // none: after all of them
};

// What one document lives in: it turns markup into objects on its stage, and knows their ids and bindings.
// Any object finds the runtime of its document through KVMLRuntimeManager.
class IKVMLRuntime : public Object {
  KV_OBJECT(IKVMLRuntime)

 public:
  using Descriptors = QHash<QString, Ref<KVMLComponentDescriptor>>;  // by id
  using Bindings = WeakTable<std::vector<Ref<BindingDescriptor>>>;   // by target, one a property
  using Traverse = std::function<std::vector<Ref<Object>>(IKVMLRuntime& runtime)>;

  virtual Container* stageContainer() const = 0;
  virtual bool isEditable() const = 0;

  // --- the document's way in and out ---
  virtual void renderContent(const QString& markup, KVMLDeserializer& reader) = 0;
  virtual void clearStage() = 0;
  virtual QString serialize(ISerializer* writer = nullptr) = 0;  // null when it failed: lastSerialiserError
  virtual const QString& lastSerialiserError() const = 0;
  virtual void setLastSerialiserError(const QString& text) = 0;
  virtual bool async() const = 0;  // whether large markup is read in time slices
  virtual void setAsync(bool async) = 0;
  // Makes a component on the stage, or the children of an existing one.
  virtual Object* createVisualComponentFromDescriptor(KVMLVisualComponentDescriptor& descriptor,
                                                      bool createChildren = true,
                                                      Container* target = nullptr) = 0;

  // --- what the last markup held; kept until the next ---
  virtual KVMLDeserializerResult* deserializationResult() const = 0;
  virtual QString script() const = 0;
  virtual KVMLVisualComponentDescriptor* rootVisualComponentDescriptor() const = 0;
  virtual std::vector<Ref<KVMLComponentDescriptor>> rootNonVisualComponentDescriptors() const = 0;
  virtual const Descriptors& descriptorLookupTable() const = 0;

  // --- ids ---
  virtual InternalDocument& internalDocument() const = 0;
  virtual QString getIdForObject(const Object* object, bool cachesOnly = false) = 0;  // null without one
  virtual void prepareIdCache() = 0;  // before asking for many with `cachesOnly`
  virtual void registerIdForObject(Object* object, const QString& id) = 0;
  virtual std::vector<QString> getAllComponentIds(bool nonVisualOnly = false) const = 0;

  // --- bindings that the markup declares ---
  virtual Bindings& bindingLookupTable() = 0;
  virtual DelayedBindingUpdateManager& delayedBindingUpdateManager() const = 0;
  virtual QHash<QString, int>& delayedBindingReferenceMap() = 0;  // id to the waiting bindings that name it

  // --- cleaning up ---
  virtual void setBindingObjectTraverseFunction(Traverse traverse) = 0;  // lists all that the stage reaches
  virtual IKVMLGarbageCollector* garbageCollector() const = 0;
  virtual void setGarbageCollector(Ref<IKVMLGarbageCollector> collector) = 0;
  virtual void gc(const std::vector<Value>& targets = {}) = 0;
};

}  // namespace sarvik
