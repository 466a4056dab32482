#pragma once

#include "core/clock.h"
#include "kvml/bindings/document_bindings.h"
#include "kvml/ikvml_runtime.h"
#include "kvml/internal_document.h"
#include "kvml/markup/ikvml_deserializer.h"
#include "kvml/object_creation.h"

namespace sarvik {

class KVMLReading;
class StageContainer;

class KVMLRuntime : public IKVMLRuntime {
  KV_OBJECT(KVMLRuntime)
  // Markup of this length and more is read in slices between frames.
  KV_MEMBER(bool, async, setAsync, true)
  KV_MEMBER(int, minAsyncSize, setMinAsyncSize, 1000)
  KV_MEMBER(int, processAllocPercent, setProcessAllocPercent, 80)                // of each frame
  KV_MEMBER(QString, deserializationTriggerType, setDeserializationTriggerType)  // null: the scheduler's own

 public:
  explicit KVMLRuntime(StageContainer& stage);
  ~KVMLRuntime() override;

  Container* stageContainer() const override;

  void renderContent(const QString& markup, IKVMLDeserializer& reader) override;
  void clearStage() override;
  QString serialize(ISerializer* writer = nullptr) override;
  const QString& lastSerialiserError() const override { return lastSerialiserError_; }
  void setLastSerialiserError(const QString& text) override { lastSerialiserError_ = text; }
  void createContentOf(Component& component, const KVMLComponentDescriptor& descriptor) override;
  KVMLDeserializerResult* deserializationResult() const override { return result_; }
  // Bindings and descriptions of another document whose objects are in this one now; their ids are the
  // caller's.
  void adopt(KVMLRuntime& other);
  // The objects beside the root component, which this runtime alone may hold.
  std::vector<Value> takeRootObjects() { return std::exchange(rootObjects_, {}); }

  InternalDocument& internalDocument() const override { return *document_; }
  DocumentBindings& bindings() const override { return *bindings_; }
  QString getIdForObject(const Object* object) const override;
  void registerIdForObject(Object* object, const QString& id) override { registeredIds_[object] = id; }
  void releaseIds(const QSet<QString>& ids) override;
  std::vector<QString> getAllComponentIds(bool nonVisualOnly = false) const override;
  bool isIdDeclared(const QString& id) const override;

  void setBindingObjectTraverseFunction(Traverse traverse) override { traverse_ = std::move(traverse); }
  void setExtraCleanupFunction(std::function<void(Object&)> cleanUp) override {
    cleanUp_ = std::move(cleanUp);
  }
  void setGarbageCollector(Ref<IKVMLGarbageCollector> collector) override {
    collector_ = std::move(collector);
  }
  void gc(const std::vector<Ref<Object>>& removed = {}) override;

 private:
  class Slices;
  void beginSlices(std::unique_ptr<KVMLReading> reading);
  void endSlices();
  void build(const Ref<KVMLDeserializerResult>& result);
  // Runs work on the present document. When a listener clears or replaces that, the rest of the work is left
  // undone, without an error.
  template <class Work>
  void whileCurrent(Work&& work);
  void requireCurrent() const;
  // The same for a part of the rendering. An error ends the document: the stage is empty and says why.
  template <class Work>
  void attempt(Work&& work);
  void tellProgress(double progress);
  void end(const QString& error = {});
  void abandonRendering();
  void objectCreated(const QString& id, const Value& object);
  void removeCodeMadeBindings(std::vector<Ref<BindingHandle>>& leftObjects);
  void stageShown();
  void stageHidden();

  WeakRef<StageContainer> stage_;
  Ref<InternalDocument> document_ = make<InternalDocument>();
  Ref<DocumentBindings> bindings_ = make<DocumentBindings>(*document_);
  ObjectCreation creation_;
  Ref<Slices> slices_;           // while a document is read in them
  uint64_t documentNumber_ = 1;  // goes on with each clearing and each new markup
  uint64_t numberAtWork_ = 0;    // of the document that the innermost work is for; 0 without work
  bool isRendering_ = false;     // from the start event to the end event
  double toldProgress_ = 0;
  Ref<KVMLDeserializerResult> result_;
  std::vector<Value> rootObjects_;  // those whose made-up ids have left the document have no other owner
  WeakTable<QString> registeredIds_;
  QString lastSerialiserError_;
  Traverse traverse_;
  std::function<void(Object&)> cleanUp_;
  Ref<IKVMLGarbageCollector> collector_;
  PendingCall farewell_;
  bool isAway_ = false;
};

}  // namespace sarvik
