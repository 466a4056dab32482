#pragma once

#include "canvas/machinery/group_machinery.h"
#include "containers/page_cycle.h"
#include "containers/pending_pages.h"
#include "dashboard/contracts/istacked_container.h"
#include "dashboard/metadata/class_features.h"
#include "environment/navigation/navigation_manager_adapter.h"
#include "toolkit/passes.h"

namespace sarvik {

// A stack of the toolkit as a container of dashboards: its pages fill it, are built when they are first
// selected, and can turn by themselves. The class that derives from it calls clearAll() in its destructor.
template <class Base>
class WithStackMachinery : public WithGroupMachinery<Base>,
                           public PendingPages,
                           public PageCycle,
                           public IStackedContainer {
  using Grouped = WithGroupMachinery<Base>;

 public:
  WithStackMachinery()
      : PendingPages(static_cast<ViewStack&>(*this)), PageCycle(static_cast<ViewStack&>(*this)) {
    this->addEventListener("removedFromStage"_n, {this, [this](Event&) { stopCycling(); }});
    NavigationManagerAdapter::instance().addEventListener("applicationMode_changed"_n, modeListener());
  }

  Container* selectedChild() const override { return dynamic_cast<Container*>(Base::selectedChild()); }
  void setSelectedChild(Container* page) override { Base::setSelectedChild(page); }
  int selectedIndex() const override { return Base::selectedIndex(); }

  // Documents set their attributes before the pages are there: the first page is named by `defaultIndex`.
  void setSelectedIndex(int index) override {
    if (this->initialized() ? index < this->numChildren() : this->numChildren() > 0)
      Base::setSelectedIndex(index);
  }

  Node* addChildAt(Node* child, int index) override {
    if (auto* page = dynamic_cast<Component*>(child)) {
      page->move(0, 0);
      page->setPercentWidth(100);
      page->setPercentHeight(100);
    }
    // A page that only changes its place is removed on the way, and must not lose its markup.
    const auto* pending = childDescriptorsMap().find(child);
    const Ref<KVMLComponentDescriptor> markup = pending ? *pending : nullptr;
    Grouped::addChildAt(child, index);
    if (markup) childDescriptorsMap()[child] = markup;
    return child;
  }

  Ref<Node> removeChild(Node* child) override {
    childDescriptorsMap().remove(child);
    return Grouped::removeChild(child);
  }

  void setMouseChildren(bool enabled) override {
    Grouped::setMouseChildren(enabled);
    this->setMouseEnabled(enabled);
  }

 protected:
  void commitProperties() override {
    Grouped::commitProperties();
    this->commitFilters();
    commitStack();
    this->commitScriptProperties();
  }
  virtual void commitStack() {}  // what the kind of stack adds to the commit pass

  // A page that was shown while it was empty says so again when it has its content.
  void instantiateSelectedChild() override {
    const WeakRef<Component> page = Base::selectedChild();
    if (!buildSelectedPage() || !this->initialized()) return;
    Passes::instance().afterNextLayout([stack = WeakRef<ViewStack>(this), page] {
      if (stack && page && stack->selectedChild() == page) page->dispatch("show"_n);
    });
  }

  void addedToStage() override {
    Grouped::addedToStage();
    checkCycling();
  }

  void removeChangeWatcher() override {
    stopCycling();
    NavigationManagerAdapter::instance().removeEventListener("applicationMode_changed"_n, modeListener());
  }

 private:
  void applicationModeChanged() { checkCycling(); }
  Listener modeListener() { return {this, &WithStackMachinery::applicationModeChanged}; }
};

inline constexpr auto addStackMembers = []<class Class, class Base>(ClassBuilder<Class, Base>& table) {
  addGroupMembers(table);
  table.feature(MxContainer{}).feature(InspectableClass{.watchDynamicProperties = true});
  table.template implements<IStackedContainer>().template implements<IKVMLCreationPolicy>();
  table.template implements<IAutocyclingContainer>().template implements<IRelativizable>();
  table.property("selectedIndex", &ViewStack::selectedIndex, &ViewStack::setSelectedIndex).bindingOnly();
  table.property("kvCreationPolicy", &PendingPages::kvCreationPolicy, &PendingPages::setKvCreationPolicy)
      .silent();
  table.property("autocyclingEnabled", &PageCycle::autocyclingEnabled, &PageCycle::setAutocyclingEnabled)
      .silent();
  table.property("autocyclingType", &PageCycle::autocyclingType, &PageCycle::setAutocyclingType).silent();
  table.property("autocyclingDelay", &PageCycle::autocyclingDelay, &PageCycle::setAutocyclingDelay).silent();
  table.method("createAllChildren", &PendingPages::createAllChildren);
  table.method("checkDefferedContentExists", &PendingPages::checkDefferedContentExists);
};

}  // namespace sarvik
