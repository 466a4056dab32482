/*
 * Implements a container that carries a document's properties without being a widget. Its
 * registration adds the members that bindings expect of a container, with fixed answers. The two
 * property collections are stored through keep(), which also maintains their parent, so they
 * should not be assigned directly.
 */
#include "stage/properties/virtual_container.h"

#include "dashboard/metadata/class_features.h"

namespace sarvik {

namespace {

// What bindings and scripts may ask of any container.
void addInertMembers(ClassBuilder<VirtualSarvikContainer, Object>& table) {
  // Reading gives the fixed value and writing does nothing, so a binding to "width" gets 0
  // whatever was assigned before. The value is captured by copy because the accessors outlive this
  // call.
  const auto add = [&](std::initializer_list<const char*> names, const Value& value) {
    for (const char* name : names)
      table
          .property(
              name, [value](const Object&) { return value; }, [](Object&, const Value&) {})
          .transient();
  };
  add({"x", "y", "width", "height", "scaleX", "scaleY", "rotation", "alpha", "numChildren", "bindableMouseX",
       "bindableMouseY"},
      0);
  add({"visible", "enabled", "includeInLayout"}, false);
  add({"name", "chart", "binder", "maskComp", "maskTarget", "transformProxy", "transformManager",
       "sarvikFilters", "sarvikBehaviors", "bindableMousePosition"},
      nullptr);
}

}  // namespace

KV_REGISTER(VirtualSarvikContainer, Object, "com.tolvane.sarvik.components")
    .element("components", "VirtualSarvikContainer")
    .feature(InspectableClass{.watchDynamicProperties = true})
    .member("owner")
    .transient()
    .property("parent", &VirtualSarvikContainer::owner)
    .property("dashboardProperties", &VirtualSarvikContainer::dashboardProperties,
              &VirtualSarvikContainer::setDashboardProperties)
    .property("systemProperties", &VirtualSarvikContainer::systemProperties,
              &VirtualSarvikContainer::setSystemProperties)
    .include(addPropertyMembers)
    .include(addInertMembers);

VirtualSarvikContainer::VirtualSarvikContainer() {
  // Only this collection exists from the start; the system properties stay null until someone sets
  // them.
  setDashboardProperties(make<SarvikParentedCollection>());
}

void VirtualSarvikContainer::keep(Ref<SarvikParentedCollection>& member, ObservableList* list) {
  // The old collection is released first. If the same one is set again, it loses its parent here
  // and regains it below.
  if (member) member->setParent(nullptr);
  member = toParentedCollection(list);
  if (member) member->setParent(this);
}

Ref<ObservableList> VirtualSarvikContainer::dashboardProperties() const {
  // The parent is set again on each read, so a change made to it elsewhere lasts only until then.
  if (dashboardProperties_) dashboardProperties_->setParent(&host());
  return dashboardProperties_;
}

void VirtualSarvikContainer::setSarvikDataBindings(const Ref<ObservableList>& maps) {
  PropertyMachinery::setSarvikDataBindings(maps ? maps : make<ObservableList>());
}

bool VirtualSarvikContainer::clearAll() {
  destroyOwnedTables();
  removeAllMaps();
  // Comes last, after the steps that take tables and maps away.
  markClean();
  return true;
}

}  // namespace sarvik
