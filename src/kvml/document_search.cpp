/*
 * Walks the object graph of a document depth first, from its stage container through ids,
 * children, list items and readable members. Objects are marked as seen when they are met, so
 * cycles end and none is opened twice. documentReaches() stops at the object sought, while
 * objectsOfDocument() lets the walk run dry and takes what was visited.
 */
#include "kvml/document_search.h"

#include <QSet>

#include "core/class_info.h"
#include "core/observable_list.h"
#include "kvml/bindings/document_bindings.h"
#include "toolkit/application.h"

namespace sarvik {

namespace {

class Search {
 public:
  explicit Search(IKVMLRuntime& runtime) : runtime_(runtime) {
    // Counting the parent as seen keeps a member that points to it from leading the walk out of
    // the document.
    if (Component* above = runtime.stageContainer()->parent()) seen_.insert(above);
    open_.emplace_back(runtime.stageContainer());
  }

  bool finds(const Object* sought) {
    while (!open_.empty()) {
      const Ref<Object> object = std::exchange(open_.back(), {});
      open_.pop_back();
      if (object == sought) return true;
      visited.push_back(object);
      expand(*object);
    }
    return false;
  }

  std::vector<Ref<Object>> visited;  // held, so that a getter's own object gives its address to no other

 private:
  void meet(const Value& value) {
    Object* object = value.object();
    if (!object || seen_.contains(object)) return;
    seen_.insert(object);
    // Included stages and the application are marked but not opened, so a search doesn't find them
    // either.
    if (!dynamic_cast<IKVMLStageContainer*>(object) && !dynamic_cast<Application*>(object))
      open_.emplace_back(object);
  }

  void expand(Object& object) {
    if (&object == runtime_.stageContainer())
      for (const auto& entry : runtime_.internalDocument().entries()) meet(entry.value);
    const auto* node = dynamic_cast<Node*>(&object);
    if (node)
      for (const auto& child : node->children().content) meet(child);
    // Of the stage container itself just ids and children count; its other members belong to its
    // surroundings.
    if (&object == runtime_.stageContainer()) return;
    if (const auto* list = dynamic_cast<ObservableList*>(&object))
      for (const Value& item : list->toArray()) meet(item);
    for (Name name : object.keys()) meet(object.get(name));
    // For a node, properties whose names Component already has are skipped, even if its own class
    // declares them again.
    for (const Property* property : object.classInfo().properties())
      if (property->read && !(node && Component::staticClass().property(property->name)))
        meetMember(object, *property);
  }

  void meetMember(const Object& object, const Property& property) {
    try {
      meet(property.read(object));
    } catch (const std::exception&) {  // a member that can't be read now leads nowhere
    }
  }

  IKVMLRuntime& runtime_;
  QSet<const Object*> seen_;
  std::vector<Ref<Object>> open_;
};

}  // namespace

bool documentReaches(IKVMLRuntime& runtime, const Object& sought) {
  if (!runtime.stageContainer()) return false;
  // The table of binding targets is asked first, as a hit there spares the slow walk.
  return runtime.bindings().targets().contains(&sought) || Search(runtime).finds(&sought);
}

std::vector<Ref<Object>> objectsOfDocument(IKVMLRuntime& runtime) {
  Search search(runtime);
  // No open object equals null, so this visits everything. The runtime must have its stage: the
  // constructor of Search reads its parent.
  search.finds(nullptr);
  return std::move(search.visited);
}

}  // namespace sarvik
