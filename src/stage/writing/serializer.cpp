#include "stage/writing/serializer.h"

#include <QScopedValueRollback>

#include "canvas/repeaters/item_renderer_class_factory.h"
#include "charts/tables/table_query.h"
#include "charts/zoom/axis_zoom.h"
#include "containers/pending_pages.h"
#include "core/error.h"
#include "dashboard/contracts/icontainer.h"
#include "dashboard/contracts/irepeater.h"
#include "dashboard/contracts/irepeater_child_renderer.h"
#include "dashboard/walks/parent_search.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "inspector/history/deleted_object_storage.h"
#include "kvml/creation_policy.h"
#include "kvml/internal_document.h"
#include "runtime/timing/time_tracer.h"
#include "stage/writing/document_reach.h"
#include "stage/writing/object_writer.h"
#include "toolkit/container.h"
#include "toolkit/effects/effect.h"

namespace sarvik {

namespace {

// Repeaters and symbols make their content again from their own markup.
bool isRepeated(const Node& node) {
  const auto* renderer = dynamic_cast<const IRepeaterChildRenderer*>(&node);
  const auto* repeater = dynamic_cast<const ISarvikRepeater*>(&node);
  const auto* holder = dynamic_cast<const IKVMLShouldSerializeChildren*>(&node);
  return (renderer && dynamic_cast<SarvikItemRendererClassFactory*>(renderer->factory())) ||
         (repeater && repeater->query()) || (holder && !holder->shouldSerializeChildren());
}

bool isInsideRepeater(const ISarvikContainer* owner) {
  for (const auto* node = dynamic_cast<const Node*>(owner); node; node = node->parent())
    if (isRepeated(*node)) return true;
  return false;
}

// As the document was read. A repeated component that binds to such an object may have become its parent.
QSet<QString> idsBesideTheRoot(const IKVMLRuntime& runtime) {
  QSet<QString> ids;
  if (const KVMLDeserializerResult* read = runtime.deserializationResult())
    for (const auto& object : read->rootNonVisualComponentDescriptors) ids.insert(object->id);
  return ids;
}

// The stage also holds the renderers that repeaters have put aside.
Node* rootOf(const Container& stage) {
  for (Node* child : stage.getChildren())
    if (child->name() != u"itemRendererCache") return child;
  return nullptr;
}

// One write: a root component, and after all that it holds, the objects that no member holds.
class DocumentWriting {
 public:
  DocumentWriting(IKVMLRuntime& runtime, const MarshallingMetadataRegistry& registry, Node& root)
      : runtime_(runtime), context_(registry), objects_(runtime, context_), root_(objects_.write(&root)) {
    if (!root_) throw Error(QStringLiteral("%1 cannot be the root of a document").arg(root.describe()));
  }

  // The table grows while it is walked: sources of bindings get their ids.
  void addObjectsWithIds() {
    std::optional<DocumentReach> reach;
    if (!DeletedObjectStorage::allObjects().empty()) reach.emplace(runtime_);
    const QSet<QString> own = idsBesideTheRoot(runtime_);
    for (const auto& [id, value] : runtime_.internalDocument().entries()) {
      Object* object = value.object();
      if (!object)
        root_->add(objects_.write(value));
      else if (isLoose(*object) && !(reach && reach->isParked(object)) &&
               (own.contains(id) || !isInsideRepeater(findParentOrOwnerOfType<ISarvikContainer>(object))))
        addBeside(*object);
    }
  }

  // Pasted content may read objects beside it that have no id of their own in this document.
  void addPastedSources(const Node& root) {
    if (objects_.readsPasted()) addBindingSources(root);
  }

  // What belongs to a container outside the copy stays there. The list grows while it is walked.
  void addBindingSources(const Node& copied) {
    for (size_t i = 0; i < objects_.bindingSources().size(); ++i) {
      const Ref<Object> source = objects_.bindingSources()[i];
      if (!source || !isLoose(*source)) continue;
      const auto* owner = findParentOrOwnerOfType<ISarvikContainer>(source);
      const auto* shown = dynamic_cast<const Node*>(owner);
      if (!owner)
        TimeTracer::instance().trace0("Copy function: owner component not found for terget " +
                                      source->toText());
      if (!owner || (shown && copied.contains(shown) && !isInsideRepeater(owner))) addBeside(*source);
    }
  }

  void addScript() {
    const KVMLDeserializerResult* read = runtime_.deserializationResult();
    if (!read || read->script.isNull()) return;
    root_->add(context_.makeElement(QStringLiteral("mx"), QStringLiteral("Script")))
        ->add(Xml::cdata(read->script));
  }

  QString toMarkup() {
    // One that turned out to be part of a later one would be two objects when it is read.
    for (const auto& [object, element] : beside_)
      if (objects_.timesWritten(object) > 1) root_->remove(element);
    objects_.finish();
    context_.passwords().protectInTexts(*root_);
    context_.declareNamespaces(*root_);
    return root_->toMarkup();
  }

 private:
  bool isLoose(const Object& object) const {
    return !dynamic_cast<const Node*>(&object) && objects_.timesWritten(&object) == 0;
  }
  void addBeside(Object& object) { beside_.emplace_back(&object, root_->add(objects_.write(&object))); }

  IKVMLRuntime& runtime_;
  SarvikSerializationContext context_;
  ObjectWriter objects_;
  Ref<Xml> root_;
  std::vector<std::pair<const Object*, Xml*>> beside_;
};

}  // namespace

QString SarvikSerializer::serialize(IKVMLRuntime& runtime) {
  NavigationManagerAdapter::instance().editor().chromeMediatorClearUnlockedCollection();
  runtime.setLastSerialiserError({});
  try {
    if (runtime.stageContainer()) PendingPages::createOutdatedPages(*runtime.stageContainer());
    const QScopedValueRollback writing(isSerializing_, true);
    return writeDocument(runtime);
  } catch (const std::exception& error) {
    runtime.setLastSerialiserError(QString::fromUtf8(error.what()));
    return {};
  }
}

QString SarvikSerializer::writeDocument(IKVMLRuntime& runtime) {
  TimeTracer::instance().trace0(QStringLiteral("Serialization started"));
  Effect::endAllTriggered();  // what fades in or out would be faint for good
  TableQuery::finishPasses();
  AxisZoom::resetOvertaken();
  runtime.gc();
  Node* root = runtime.stageContainer() ? rootOf(*runtime.stageContainer()) : nullptr;
  if (!root && runtime.deserializationResult())
    throw Error(QStringLiteral("There is nothing to save: the dashboard has no panel left"));
  if (!root) return {};
  DocumentWriting document(runtime, registry_, *root);
  document.addObjectsWithIds();
  document.addPastedSources(*root);
  document.addScript();
  const QString markup = document.toMarkup();
  TimeTracer::instance().trace0(QStringLiteral("Serialization complete"));
  return markup;
}

QString SarvikSerializer::serialize2(IKVMLRuntime& runtime, Container& container) {
  PendingPages::createOutdatedPages(container);
  const QScopedValueRollback writing(isSerializing_, true);
  Effect::endAllTriggered();
  TableQuery::finishPasses();
  AxisZoom::resetOvertaken();
  runtime.gc();
  DocumentWriting document(runtime, registry_, container);
  document.addBindingSources(container);
  return document.toMarkup();
}

}  // namespace sarvik
