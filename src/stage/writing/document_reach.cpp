/*
 * Marks the objects of a document by walking from its roots, once when constructed; after that
 * there are just lookups. The first walk fills the used set and the second, from deleted
 * components, the parked set. While a walk runs, each newly met object adds what it leads to
 * sideways (binding sources, styles, record members, ids bound in unbuilt markup) as roots for the
 * next round, until a round finds nothing new.
 */
#include "stage/writing/document_reach.h"

#include "core/list.h"
#include "dashboard/contracts/irenderer_container.h"
#include "dashboard/walks/object_walk.h"
#include "inspector/history/deleted_object_storage.h"
#include "kvml/bindings/binding_registry.h"
#include "kvml/bindings/document_bindings.h"
#include "kvml/creation_policy.h"
#include "runtime/objects/stored_members.h"
#include "stage/includes/kvml_include.h"
#include "stage/properties/document_properties.h"
#include "stage/writing/markup_references.h"
#include "toolkit/container.h"

namespace sarvik {

namespace {

// Other styles cannot lead to an object, so only those of type object or list are collected. A
// component contributes just the styles given to it, while another style client is asked for its
// value.
void addStyleValues(const Object& object, std::vector<Value>& found) {
  const auto* client = dynamic_cast<const IStyleClient*>(&object);
  const auto* members = client ? serializableMembers(object) : nullptr;
  if (!members) return;
  const auto* component = dynamic_cast<const Component*>(&object);
  for (const StoredMember& member : *members) {
    if (!member.style || (member.style->type != StyleType::Object && member.style->type != StyleType::List))
      continue;
    if (!component)
      found.push_back(client->getStyle(member.name));
    else if (const Value* given = component->styles().given(member.name))
      found.push_back(*given);
  }
}

// What the object will bind to once it has made all of its content.
QSet<QString> idsBoundLater(Object& object) {
  QSet<QString> ids;
  if (const auto* holder = dynamic_cast<const IRendererContainer*>(&object))
    ids = idsBoundInMarkup(holder->kvItemRenderer());
  if (auto* pages = dynamic_cast<IKVMLCreationPolicy*>(&object))
    for (const auto& page : pages->childDescriptorsMap().keys())
      ids += idsBoundInMarkup(**pages->childDescriptorsMap().find(page));
  return ids;
}

// What saving writes of an object besides its stored properties, children and items.
void addSideways(const Object& object, std::vector<Value>& found) {
  for (const BindingRegistry* registry : {&BindingRegistry::declared(), &BindingRegistry::codeMade()})
    for (const auto& binding : registry->getBindingsForTarget(&object)) found.emplace_back(binding->source());
  addStyleValues(object, found);
  if (const auto* record = dynamic_cast<const Record*>(&object))
    for (const auto& [name, value] : record->members())
      if (value.isObject()) found.push_back(value);
}

}  // namespace

DocumentReach::DocumentReach(IKVMLRuntime& runtime) : document_(runtime.internalDocument()) {
  std::vector<Value> roots;
  for (Node* child : runtime.stageContainer()->getChildren()) roots.emplace_back(child);
  // These entries are roots of their own: they stay used even when nothing on the stage leads to
  // them.
  for (const auto& [id, value] : runtime.internalDocument().entries())
    if (id == DocumentProperties::holderId || runtime.bindings().isAwaited(id)) roots.push_back(value);
  reach(std::move(roots), used_);
  const std::vector<Ref<Object>> deleted = DeletedObjectStorage::allObjects();
  // This has to come after the first walk, because reach() turns back at objects already marked.
  // What both the stage and a deleted component lead to is therefore used and not parked.
  reach({deleted.begin(), deleted.end()}, parked_);
}

// The callback pushes its finds into the same vector that feeds the loop; each round takes the
// vector's content away first, so that finds gather for the next round. Returning false keeps the
// walk from going into an object.
void DocumentReach::reach(std::vector<Value> roots, QSet<const Object*>& into) {
  const auto enter = [&](Object& object, const ObjectWalk::Way&) {
    if (isUsed(&object) || isParked(&object)) return false;
    // Marked before anything is followed from it, so that objects that refer to each other in a
    // circle do not keep the walk going.
    into.insert(&object);
    kept_.emplace_back(&object);
    addSideways(object, roots);
    // The id is remembered even when the document has no object for it yet.
    for (const QString& id : idsBoundLater(object)) {
      boundLater_.insert(id);
      if (const Value* bound = document_.find(id)) roots.push_back(*bound);
    }
    const auto* include = dynamic_cast<const KVMLInclude*>(&object);
    // The values passed to an include belong to this document, so they are followed although the
    // include itself is not entered.
    if (include) roots.emplace_back(include->dynamicProperties());
    return !include;
  };
  while (!roots.empty()) walkObjects(make<List>(std::exchange(roots, {})), {.enter = enter});
}

}  // namespace sarvik
