#pragma once

#include "dashboard/contracts/ikvml_include.h"
#include "dashboard/walks/object_walk.h"
#include "toolkit/container.h"

namespace sarvik {

// Shows a node and everything below it, parents first. Of a dashboard's canvas only what its root panel holds
// counts. Included documents are shown and not entered; one that the walk begins with is not even shown.
void forEachBelow(Node* first, bool intoIncludes, const std::function<void(Node& node)>& show);

template <class T>
std::vector<T*> traverseAllChildren(Node* first, bool intoIncludes = false) {
  std::vector<T*> found;
  forEachBelow(first, intoIncludes, [&](Node& node) {
    if (auto* one = dynamic_cast<T*>(&node)) found.push_back(one);
  });
  return found;
}

bool isDocumentStage(const Object* object);

// Objects of any kind that a container leads to: all of its document for a stage, else what lies inside it.
template <class T>
std::vector<Ref<Object>> traverseAllEntities(Container* container) {
  std::vector<Ref<Object>> found;
  const auto enter = [&](Object& object, const ObjectWalk::Way&) {
    if (dynamic_cast<T*>(&object)) found.emplace_back(&object);
    return !dynamic_cast<IKVMLInclude*>(&object);
  };
  walkObjects(container, {.enter = enter, .insideOnly = !isDocumentStage(container)});
  return found;
}

}  // namespace sarvik
