/*
 * Decides whether a document needs a sweep and carries it out. A sweep measures the document's
 * reach once, then goes over the entered ids and collects in one set those to give up. On the way
 * it also takes apart the maps and actions that read from ownerless properties and filters.
 * Bindings are ended and ids released at the very end, for the whole set together.
 */
#include "stage/writing/gc.h"

#include "behaviours/chains/base_behavior_action.h"
#include "behaviours/filters/filter_wrapper.h"
#include "behaviours/maps/property_value.h"
#include "dashboard/contracts/icontainer.h"
#include "dashboard/contracts/idynamic_property.h"
#include "dashboard/contracts/ihosted_property.h"
#include "dashboard/walks/parent_search.h"
#include "kvml/bindings/document_bindings.h"
#include "kvml/bindings/kvml_binding_utils.h"
#include "stage/properties/document_properties.h"
#include "stage/writing/document_reach.h"
#include "toolkit/node.h"

namespace sarvik {

namespace {

// A panel is closed as a whole, with the containers in its tabs.
bool holdsContainer(const Node& node) {
  return dynamic_cast<const ISarvikContainer*>(&node) ||
         std::ranges::any_of(node.children().content,
                             [](const Ref<Node>& child) { return holdsContainer(*child); });
}

// A node must be off the stage and be or hold a container; a container that is not a node counts
// without a test of the stage.
bool isContainerOffStage(const Ref<Object>& target) {
  const auto* node = dynamic_cast<const Node*>(target.get());
  if (node) return !node->stage() && holdsContainer(*node);
  return dynamic_cast<const ISarvikContainer*>(target.get());
}

bool isOrphan(const Object& object) {
  return !object.get("parent"_n).isObject();
}

class Sweep {
 public:
  explicit Sweep(IKVMLRuntime& runtime) : runtime_(runtime) {}

  void run() {
    const DocumentReach reach(runtime_);
    const auto& entries = runtime_.internalDocument().entries();
    // The loop runs over a copy, so it does not depend on the live entries while maps and actions
    // are being removed.
    for (const auto& [id, value] : std::vector(entries.begin(), entries.end())) {
      if (id == DocumentProperties::holderId || runtime_.bindings().isAwaited(id) || reach.isBoundLater(id))
        continue;
      Object* object = value.object();
      // An entry without an object is in neither set, so its id is given up too.
      if (!reach.isUsed(object) && !reach.isParked(object)) removals_.insert(id);
      // This is asked of used and parked objects as well: being reached does not stop a property
      // without a parent from losing its readers.
      if (object) clearIfOrphan(*object);
    }
    // Has to run before the ids are released, since the objects are found by their ids here.
    for (const QString& id : removals_)
      if (const Value* value = runtime_.internalDocument().find(id))
        runtime_.bindings().endBindingsOf(Ref<Object>(value->object()));
    runtime_.releaseIds(removals_);
  }

 private:
  void scheduleRemove(const Object* object) {
    if (const QString id = runtime_.getIdForObject(object); !id.isEmpty()) removals_.insert(id);
  }

  // An ownerless reader is merely detached. An ownerless source goes together with what reads from
  // it: for a property value its whole map, for an action the action itself.
  void clearIfOrphan(Object& object) {
    const bool isRead = dynamic_cast<IDynamicProperty*>(&object) || dynamic_cast<IHostedProperty*>(&object) ||
                        dynamic_cast<ISarvikFilter*>(&object);
    const bool isReader = dynamic_cast<BaseBehaviorAction*>(&object) || dynamic_cast<PropertyValue*>(&object);
    if (!(isRead || isReader) || !isOrphan(object)) return;
    if (isReader) return detach(object);
    scheduleRemove(&object);
    for (const auto& binding : KVMLBindingUtils::getAllBindingDescriptorsForSource(&object)) {
      // The reference keeps the reader alive while it is taken out of its owner.
      const Ref<Object> reader = binding->target();
      if (auto* value = dynamic_cast<PropertyValue*>(reader.get())) removeMapOf(*value);
      if (auto* action = dynamic_cast<BaseBehaviorAction*>(reader.get())) removeAction(*action);
    }
  }

  // Only some kinds of action have a target.
  void detach(Object& reader) {
    scheduleRemove(&reader);
    if (reader.hasMember("target"_n)) reader.set("target"_n, nullptr);
  }

  // Without a container above the map nothing is touched, not even the value. Otherwise the map
  // leaves its container, gives up its id, and the bindings it feeds are undone; the local
  // reference keeps it alive until then.
  void removeMapOf(PropertyValue& value) {
    IDataMap* contract = value.map();
    const Ref<Object> map = dynamic_cast<Object*>(contract);
    auto* container = findParentOrOwnerOfType<ISarvikContainer>(map);
    if (!container) return;
    detach(value);
    container->removeMap(*contract);
    scheduleRemove(map);
    for (const auto& driven : KVMLBindingUtils::getAllBindingDescriptorsForSource(map))
      KVMLBindingUtils::unbindPropertyByDescriptor(driven);
  }

  void removeAction(BaseBehaviorAction& action) {
    detach(action);
    if (auto* list = dynamic_cast<ObservableList*>(action.parent().get())) list->removeItem(&action);
  }

  IKVMLRuntime& runtime_;
  QSet<QString> removals_;
};

}  // namespace

// An empty list has to be tested for itself, because any_of is false for it and the full sweep
// would not run. Nothing happens once the runtime is gone or has no stage container.
void SarvikGC::gc(const std::vector<Ref<Object>>& targets) {
  const Ref<IKVMLRuntime> runtime = runtime_.get();
  if (!runtime || !runtime->stageContainer()) return;
  if (targets.empty() || std::ranges::any_of(targets, isContainerOffStage)) Sweep(*runtime).run();
}

}  // namespace sarvik
