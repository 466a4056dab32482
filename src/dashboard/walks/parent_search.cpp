#include "dashboard/walks/parent_search.h"

#include <bit>

#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/contracts/idock_parts.h"
#include "toolkit/component.h"

namespace sarvik {

Ref<Object> findUpwards(Object* from, const std::function<bool(Object& object)>& test) {
  Ref<Object> current = from;
  Ref<Object> mark;  // moves up ever more rarely; who meets it again walks in a circle
  for (uint32_t steps = 0; current && current != mark; current = logicalParent(*current)) {
    if (test(*current)) return current;
    if (std::has_single_bit(++steps)) mark = current;
  }
  return nullptr;
}

bool isDockableEnvironment(Object* component) {
  const auto* wrapper = dynamic_cast<Node*>(findParentOfType<ISarvikComponentContainer>(component));
  return wrapper && dynamic_cast<IDockTabs*>(wrapper->parent());
}

}  // namespace sarvik
