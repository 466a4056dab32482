/*
 * Turns markup into objects on the stage, at once or in slices between frames, and takes them down
 * again. Both ways keep one order: non-visual objects, the component tree, bindings, then the end
 * event. Listeners may start or clear a document in the middle of this, so each rendering has a
 * number: abandonRendering() raises it, requireCurrent() throws out of work that has an older one,
 * and whileCurrent() swallows what such work throws. Failures of the current document clear the
 * stage and are told with the end event.
 */
#include "kvml/kvml_runtime.h"

#include <QDebug>
#include <QScopedValueRollback>

#include "core/class_info.h"
#include "core/error.h"
#include "core/frames.h"
#include "core/time_slice.h"
#include "kvml/bindings/binding_registry.h"
#include "kvml/document_search.h"
#include "kvml/kvml_events.h"
#include "kvml/kvml_runtime_manager.h"
#include "kvml/markup/kvml_reading.h"
#include "kvml/markup/kvml_serializer.h"
#include "kvml/stage_container.h"
#include "kvml/threads/green_thread.h"
#include "toolkit/passes.h"

namespace sarvik {

KV_REGISTER(KVMLRuntime, IKVMLRuntime, "");

namespace {
constexpr double absence = 100;  // milliseconds off the display after which a document counts as left
const QString abandoned = QStringLiteral("The document was taken off before it was complete");
}  // namespace

KVMLRuntime::KVMLRuntime(StageContainer& stage)
    : stage_(&stage),
      creation_(*this, [this](const QString& id, const Value& object) { objectCreated(id, object); }) {
  stage.addEventListener("addedToStage"_n, {this, &KVMLRuntime::stageShown});
  stage.addEventListener("removedFromStage"_n, {this, &KVMLRuntime::stageHidden});
}

KVMLRuntime::~KVMLRuntime() = default;

Container* KVMLRuntime::stageContainer() const {
  return stage_;
}

// --- from markup to objects ---

void KVMLRuntime::renderContent(const QString& markup, IKVMLDeserializer& reader) {
  const Ref<StageContainer> stage = stage_.get();
  const Ref<IKVMLDeserializer> keptReader = &reader;
  KVMLRuntimeManager::instance().registerRuntime(this);
  // Raises documentNumber_, so the work below runs under a number of its own.
  abandonRendering();
  stage->removeAllChildren();
  isRendering_ = true;
  attempt([&] {
    stage->dispatchEvent(*make<KVMLRenderEvent>("KVML_DESERIALIZATION_START"_n));
    // A listener of the start event may have begun another document; this one must then not be
    // read.
    requireCurrent();
    std::unique_ptr<KVMLReading> reading;
    // The reader may return no reading, and then even long markup is built at once.
    if (async() && markup.size() >= minAsyncSize()) reading = reader.begin(markup);
    if (reading)
      beginSlices(std::move(reading));
    else
      build(reader.deserialize(markup));
  });
}

// Runs work under the present number. An exception gets out just when that number is still the
// current one; after that, the failure belongs to a document that nobody waits for.
template <class Work>
void KVMLRuntime::whileCurrent(Work&& work) {
  const Ref<Object> self = this, stage = stage_.get();  // a listener may drop the stage
  // Restored on the way out: if work number 4 leads a listener to start number 5, the outer work
  // has 4 again afterwards, and its next requireCurrent() throws.
  const QScopedValueRollback atWork(numberAtWork_, documentNumber_);
  try {
    work();
  } catch (const std::exception&) {
    if (numberAtWork_ == documentNumber_) throw;
  }
}

void KVMLRuntime::requireCurrent() const {
  // A number of 0 means that no guarded work is going on, and lets the call pass.
  if (numberAtWork_ != 0 && numberAtWork_ != documentNumber_) throw Error(abandoned);
}

template <class Work>
void KVMLRuntime::attempt(Work&& work) {
  const Ref<Object> self = this, stage = stage_.get();
  try {
    whileCurrent(work);
  } catch (const std::exception& error) {
    // Reset before clearStage(), which would otherwise tell the end as abandoned, before end()
    // tells it with the real error.
    isRendering_ = false;
    clearStage();
    // Told after the clearing, which would remove the error shown on the stage.
    end(QString::fromUtf8(error.what()));
  }
}

// The end is told first, so that whatever its listeners put on the stage goes too.
void KVMLRuntime::abandonRendering() {
  constexpr int mostEnds = 10;  // a listener may begin anew at each
  for (int told = 0; isRendering_ && told < mostEnds; ++told) {
    // Reset before the event, so a listener that renders again doesn't tell this end twice. Its
    // own rendering sets the flag again, and the loop then ends that one too.
    isRendering_ = false;
    endSlices();
    stage_->dispatchEvent(*make<KVMLRenderEvent>("KVML_DESERIALIZATION_END"_n, 1, abandoned));
  }
  isRendering_ = false;
  endSlices();
  // From here on, work begun under an earlier number fails at its next requireCurrent().
  ++documentNumber_;
}

// Reads the document and makes its objects between frames. It is done as soon as the runtime turns to
// something else.
class KVMLRuntime::Slices : public AbstractProcess {
 public:
  Slices(KVMLRuntime& runtime, std::unique_ptr<KVMLReading> reading)
      : AbstractProcess(true), runtime_(&runtime), reading_(std::move(reading)) {}

  // Stays at 0 until the work is done or abandoned, then jumps to 1. Listeners get the finer
  // progress from tellProgress().
  double percentage() const override { return isCurrent() ? 0 : 1; }
  void runAndManage(int allocation) override {
    if (!isCurrent()) return;
    // Keeps the runtime alive through the loop, since a step may run listeners that drop it.
    const Ref<KVMLRuntime> runtime = runtime_.get();
    constexpr int longest = 12;  // milliseconds; the frame also has to paint what has come
    // An allocation of 30 ms is cut to 12, one of 5 stays 5.
    const TimeSlice slice(std::min(allocation, longest));
    // Takes at least one step a call, so even an allocation of nothing moves the document on.
    do {
      run();
    } while (isCurrent() && !slice.isOver());
  }
  void run() override {
    // One step a call, guarded on its own: an error in it clears the stage and ends the slices,
    // after which isCurrent() is false.
    runtime_->attempt([this] {
      if (reading_) return read();
      build();
    });
  }

 private:
  // slices_ names the one process that may go on; a newer document or endSlices() makes this one
  // stop.
  bool isCurrent() const { return runtime_ && runtime_->stage_ && runtime_->slices_ == this; }

  void read() {
    const bool goesOn = reading_->step();
    runtime_->requireCurrent();
    if (goesOn) return runtime_->tellProgress(reading_->progress());
    // Moving the reading out leaves reading_ null, which sends the next run() to build().
    result_ = runtime_->result_ = std::exchange(reading_, nullptr)->result();
    // Held while the tree is incomplete; endSlices() releases the stage.
    Passes::instance().hold(*runtime_->stage_);
    runtime_->tellProgress(1);
  }

  // In the order of KVMLRuntime::build().
  void build() {
    // Makes one thing a call and returns. With 2 non-visual objects and 3 bindings, two calls make
    // the objects and further ones the components; the call in which the components finish also
    // makes the first binding, two more make the rest, and a last one settles and ends.
    KVMLRuntime& runtime = *runtime_;
    if (const auto& objects = result_->rootNonVisualComponentDescriptors; objectsMade_ < objects.size())
      return runtime.rootObjects_.push_back(runtime.creation_.create(*objects[objectsMade_++]));
    if (!components_)
      components_.emplace(runtime.creation_, *result_->rootVisualComponentDescriptor, runtime.stage_);
    // Asked again at each later call, so it must go on returning false once the tree is complete.
    if (components_->step()) return;
    runtime.requireCurrent();
    const auto& bindings = result_->allBindingDescriptors;
    if (bindingsMade_ < bindings.size()) return runtime.bindings_->make(*bindings[bindingsMade_++]);
    runtime.bindings_->settle(bindings);
    // Before the end event, because serialize() and gc() refuse to work while slices_ is set.
    runtime.endSlices();
    runtime.end();
  }

  WeakRef<KVMLRuntime> runtime_;
  std::unique_ptr<KVMLReading> reading_;
  Ref<KVMLDeserializerResult> result_;
  size_t objectsMade_ = 0;
  std::optional<ObjectCreation::Steps> components_;
  size_t bindingsMade_ = 0;
};

void KVMLRuntime::endSlices() {
  // The exchange makes a second call do nothing, so one release is given for each process.
  if (std::exchange(slices_, nullptr) && stage_) Passes::instance().release(*stage_);
}

void KVMLRuntime::beginSlices(std::unique_ptr<KVMLReading> reading) {
  // Set before the thread opens, as the process takes itself for abandoned unless slices_ names
  // it.
  slices_ = make<Slices>(*this, std::move(reading));
  toldProgress_ = 0;
  // An interval of 16.7 ms, for instance, gives 59.9 and is rounded to 60.
  const int framesPerSecond = int(std::lround(1000 / Frames::interval));
  auto thread = make<GreenThread>(std::vector<Ref<AbstractProcess>>{slices_}, framesPerSecond,
                                  processAllocPercent() / 100.0);
  thread->setTriggerType(deserializationTriggerType());
  thread->open();
}

void KVMLRuntime::tellProgress(double progress) {
  // Small steps are left out to spare the listeners: after 0.40, 0.405 is not told but 0.42 is. A
  // progress of 1 passes in any case.
  if (progress < 1 && progress - toldProgress_ <= 0.01) return;
  toldProgress_ = progress;
  stage_->dispatchEvent(*make<KVMLRenderEvent>("KVML_DESERIALIZATION_PROGRESS"_n, progress));
}

void KVMLRuntime::build(const Ref<KVMLDeserializerResult>& result) {
  requireCurrent();
  result_ = result;
  for (const auto& object : result->rootNonVisualComponentDescriptors)
    rootObjects_.push_back(creation_.create(*object));
  if (const auto root = result->rootVisualComponentDescriptor) creation_.create(*root, stageContainer());
  for (const auto& binding : result->allBindingDescriptors) {
    // Asked before each binding, since making the one before may have run code that began another
    // document.
    requireCurrent();
    bindings_->make(*binding);
  }
  requireCurrent();
  bindings_->settle(result->allBindingDescriptors);
  end();
}

void KVMLRuntime::end(const QString& error) {
  const Ref<StageContainer> stage = stage_.get();
  // Reset before the listeners hear of it, so one that renders again doesn't have this document
  // reported as abandoned.
  isRendering_ = false;
  if (!stage) return;
  // Null means success; an error with an empty text still counts as one.
  if (!error.isNull()) stage->showRenderError(error);
  stage->dispatchEvent(*make<KVMLRenderEvent>("KVML_DESERIALIZATION_END"_n, 1, error));
}

void KVMLRuntime::objectCreated(const QString& id, const Value& object) {
  // Asked before the insertion, so that an object of an abandoned document doesn't take an id in
  // the new one, and again after it, because the observer and the listeners may have changed the
  // document.
  requireCurrent();
  document_->insert(id, object);
  if (stage_ && stage_->hasEventListener("deserializationComplete"_n))
    stage_->dispatchEvent(*make<KVMLDeserializationEvent>(id));
  requireCurrent();
}

void KVMLRuntime::createContentOf(Component& component, const KVMLComponentDescriptor& descriptor) {
  const Ref<Component> kept = &component;
  // The descriptor may belong to this result, which a listener would free by clearing the stage
  // during the creation.
  const Ref<KVMLDeserializerResult> holderOfDescriptor = result_;
  whileCurrent([&] { creation_.createChildrenOf(component, descriptor); });
}

void KVMLRuntime::adopt(KVMLRuntime& other) {
  for (const auto& object : other.registeredIds_.keys())
    registeredIds_[object] = *other.registeredIds_.find(object);
  creation_.adopt(other.creation_);
  // Last, because adopting the waiting bindings looks up their sources in this document at once.
  bindings_->adopt(*other.bindings_);
}

QString KVMLRuntime::serialize(ISerializer* writer) {
  lastSerialiserError_ = QString();
  KVMLSerializer generic;
  try {
    // Saving now would write a document with parts still missing.
    if (slices_) throw Error(QStringLiteral("The document is still being read"));
    return (writer ? writer : &generic)->serialize(*this);
  } catch (const std::exception& error) {
    lastSerialiserError_ = QString::fromUtf8(error.what());
    return {};
  }
}

// --- ids ---

QString KVMLRuntime::getIdForObject(const Object* object) const {
  if (!object) return {};
  // A registered id wins over the one in the document, and a component's own id is the last
  // resort.
  if (const QString* id = registeredIds_.find(object)) return *id;
  const QString id = document_->idOf(object);
  if (!id.isNull()) return id;
  const auto* component = dynamic_cast<const Component*>(object);
  return component ? component->id() : QString();
}

void KVMLRuntime::releaseIds(const QSet<QString>& ids) {
  // Done while the document still knows the ids; after the erasing, idOf() would no longer match
  // and rootObjects_ would keep the objects alive.
  std::erase_if(rootObjects_,
                [&](const Value& object) { return ids.contains(document_->idOf(object.object())); });
  for (const QString& id : ids) document_->erase(id);
}

std::vector<QString> KVMLRuntime::getAllComponentIds(bool nonVisualOnly) const {
  std::vector<QString> ids;
  for (const auto& [id, value] : document_->entries())
    if (!nonVisualOnly || !value.as<Node>()) ids.push_back(id);
  return ids;
}

bool KVMLRuntime::isIdDeclared(const QString& id) const {
  // An id without a descriptor didn't come from the markup but later by code, so it counts as
  // declared and gets written.
  const auto descriptor = result_ ? result_->descriptorLookupTable.value(id) : nullptr;
  return !descriptor || descriptor->isIdDeclared;
}

// --- cleaning up ---

void KVMLRuntime::clearStage() {
  const Ref<StageContainer> stage = stage_.get();
  abandonRendering();
  // Bindings end before ids and children go, because the search for code-made ones walks through
  // both.
  auto leftObjects = bindings_->clear();
  if (result_) removeCodeMadeBindings(leftObjects);  // a new stage has none to look for
  document_->clear();
  rootObjects_.clear();
  registeredIds_.clear();
  result_ = nullptr;
  stage->removeAllChildren();
  for (const auto& binding : leftObjects) binding->takeBackObject();  // last: most targets are gone by now
}

void KVMLRuntime::removeCodeMadeBindings(BindingRegistry::Handles& leftObjects) {
  if (traverse_) {
    // The traverse function replaces the search below: its list alone decides which objects lose
    // their bindings and are cleaned up.
    for (const auto& object : traverse_(*this)) {
      BindingRegistry::declared().endBindingsOf(object, leftObjects);
      BindingRegistry::codeMade().endBindingsOf(object, leftObjects);
      if (cleanUp_) cleanUp_(*object);
    }
    return;
  }
  bool hasStrays = false;  // targets that only a search can place; one search does for them all
  for (const auto& target : BindingRegistry::codeMade().targets()) {
    const IKVMLRuntime* runtime = KVMLRuntimeManager::instance().getRuntimeForObject(target, false);
    // Targets that belong to another runtime are left alone; those without one are placed by the
    // search below.
    if (runtime == this) BindingRegistry::codeMade().endBindingsOf(target, leftObjects);
    hasStrays |= !runtime;
  }
  if (!hasStrays) return;
  // Objects that have a runtime were dealt with above or belong to another document, so just the
  // strays are ended here.
  for (const auto& object : objectsOfDocument(*this))
    if (!KVMLRuntimeManager::instance().getRuntimeForObject(object, false))
      BindingRegistry::codeMade().endBindingsOf(object, leftObjects);
}

void KVMLRuntime::gc(const std::vector<Ref<Object>>& removed) {
  if (slices_) return;  // what nothing leads to yet is still to be bound
  if (collector_)
    collector_->gc(removed);
  else
    qDebug().noquote() << "garbageCollector is NULL for '" + toText() + "'. No cleanup is possible";
}

// --- on and off the display ---

void KVMLRuntime::stageShown() {
  // A stage that returns within the delay, as when it moves to another parent, keeps its
  // registration and isn't cleared.
  farewell_.cancel();
  KVMLRuntimeManager::instance().registerRuntime(this);
  // Restores just what stageClearAll() took down, so a first showing does nothing here.
  if (std::exchange(isAway_, false)) stage_->stageRestoreAll();
}

void KVMLRuntime::stageHidden() {
  farewell_ = after(absence, this, [this] {
    const Ref<StageContainer> stage = stage_.get();
    // The stage is held weakly and may have died during the delay, or be on display again.
    if (!stage || stage->stage()) return;
    KVMLRuntimeManager::instance().unregisterRuntime(this);
    isAway_ = true;
    stage->stageClearAll();
  });
}

}  // namespace sarvik
