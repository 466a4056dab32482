/*
 * Tells whether a component is in a dock tab by finding the nearest component container upwards
 * and testing its direct parent for IDockTabs.
 */
#include "dashboard/walks/parent_search.h"

#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/contracts/idock_parts.h"
#include "toolkit/component.h"

namespace sarvik {

bool isDockableEnvironment(Object* component) {
  const auto* wrapper = dynamic_cast<Node*>(findParentOfType<ISarvikComponentContainer>(component));
  return wrapper && dynamic_cast<IDockTabs*>(wrapper->parent());
}

}  // namespace sarvik
