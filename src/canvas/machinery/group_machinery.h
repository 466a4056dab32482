#pragma once

#include "canvas/machinery/container_machinery.h"
#include "dashboard/contracts/ilogic_binder.h"
#include "dashboard/contracts/irepeater.h"
#include "dashboard/contracts/irepeater_query.h"
#include "dashboard/editing/igroup_container.h"
#include "toolkit/input/data_drag.h"

namespace sarvik {

class ContainerRepeater;
class LogicBinderBase;
class SarvikItemRendererClassFactory;

// What the containers carry that authors fill themselves: groups, stacks, trees. A class gets it by deriving
// from WithGroupMachinery<Base>, and calls clearAll() in its destructor.
class GroupMachinery : public ContainerMachinery, public virtual ISarvikRepeater, public IGroupContainer {
 public:
  ~GroupMachinery() override;

  Node* chart() const override { return chart_ ? chart_.get() : &host(); }
  void setChart(Node* widget) { chart_ = widget; }
  ILogicBinder* binder() override;
  void setBindableMousePosition(const QString& mode) override;

  // --- the repeater: one renderer for each row of `data`, when that is a list ---
  Value kvItemRenderer() const override { return markup_; }
  void setKvItemRenderer(const Value& markup) override;
  SarvikItemRendererClassFactory* itemRendererFactory() const;
  ISarvikRepeaterQuery* query() const override { return dynamic_cast<ISarvikRepeaterQuery*>(query_.get()); }
  void setQuery(ISarvikRepeaterQuery* query) override;
  bool simpleRepeater() const override { return simpleRepeater_; }
  void setSimpleRepeater(bool simple);
  int numRepeaterChildren() const { return numRepeaterChildren_; }
  void setNumRepeaterChildren(int count);
  void updateSimpleRepeater();
  bool hasCountedRows() const;  // the data is no more than their number, also once it is no simple repeater
  Ref<Function> feedback() const override { return feedback_; }
  void setFeedback(const Ref<Function>& feedback) override { feedback_ = feedback; }
  bool showIndicator() const { return showIndicator_; }
  void setShowIndicator(bool show) { change(showIndicator_, show, "showIndicator"_n); }

  Container* repeaterContainer() override { return &host(); }
  Ref<List> childRenderers() const override { return nullptr; }
  Ref<Object> getInitialItemRenderer() override;
  void updateProperties(IRepeaterChildRenderer& renderer, int row = 0) override;
  void editItemRenderer();  // in the editor; a double click calls it
  bool shouldSerializeChildren() const override { return !itemRendererFactory(); }
  void handDown(IDynamicProperty& property) override;
  int containerNumChildren() const { return host().numChildren(); }

  // --- for the editor ---
  bool groupLocked() const override { return groupLocked_ || itemRendererFactory(); }
  void setGroupLocked(bool locked) override;
  bool isLockedByRenderer() const { return !groupLocked_ && itemRendererFactory(); }  // not for saving
  bool forcedUnlock() const override { return forcedUnlock_; }
  void setForcedUnlock(bool inside) override { change(forcedUnlock_, inside, "forcedUnlock"_n); }
  virtual bool symbolMode() const { return symbolMode_; }
  virtual void setSymbolMode(bool symbol) { change(symbolMode_, symbol, "symbolMode"_n); }
  virtual bool symbolJustCreated() const { return symbolJustCreated_; }
  virtual void setSymbolJustCreated(bool created) { symbolJustCreated_ = created; }
  // Of that class, those that came on the stage in symbol mode and are not cleared yet.
  static std::vector<Ref<Container>> instances(const ClassInfo& type);

  // It runs by itself when the container has been off the stage for a moment.
  bool clearAll() override;

 protected:
  GroupMachinery();

  // --- what differs between the kinds of container ---
  virtual void dataChanged();  // each write of `data`
  virtual void rowsShown() {}  // a refresh has ended
  virtual void rendererReleased(Node&) {}
  virtual void addedToStage();
  virtual void onDragEnter(DragEvent& event);  // both go to the binder
  virtual void onDrapDrop(DragEvent& event);
  virtual void removeChangeWatcher() {}  // a step of clearAll()

  bool isTouchedAt(QPointF local) const;
  void refreshItemRenderers();
  bool isRefreshing() const;
  bool acceptsPointerCoordinate(double value) const override { return !(std::abs(value) > 64000); }
  void removedFromStage();

 private:
  friend class ContainerRepeater;

  Value markup_ = nullptr;
  Ref<ContainerRepeater> repeater_;
  Ref<LogicBinderBase> binder_;
  Ref<Object> query_;
  Ref<Function> feedback_;
  WeakRef<Node> chart_;
  PendingCall offStageCheck_;
  int numRepeaterChildren_ = 0;
  bool simpleRepeater_ = false;
  bool showIndicator_ = true;
  bool groupLocked_ = false;
  bool forcedUnlock_ = false;
  bool symbolMode_ = false;
  bool symbolJustCreated_ = false;
};

template <class Base>
class WithGroupMachinery : public WithMachinery<Base, GroupMachinery> {
 public:
  WithGroupMachinery() {
    this->addEventListener("addedToStage"_n, {this, &WithGroupMachinery::stageEntered});
    this->addEventListener("removedFromStage"_n, {this, &WithGroupMachinery::stageLeft});
    this->addEventListener("doubleClick"_n, {this, &WithGroupMachinery::doubleClicked});
    this->addEventListener("dragEnter"_n, {this, &WithGroupMachinery::dragEntered});
    this->addEventListener("dragDrop"_n, {this, &WithGroupMachinery::dropped});
  }

  bool containsPoint(QPointF local) const override {
    return this->isTouchedAt(local) || Base::containsPoint(local);
  }

  Value data() const override { return Base::data(); }
  void setData(const Value& data) override {
    if (same(data, Base::data())) this->dispatch("dataChange"_n);
    Base::setData(data);
    this->dataChanged();
  }

  // Restyling a dashboard does not walk through all that its groups hold.
  void notifyStyleChangeInChildren(Name name, bool recursive) override {
    if (passesStylesOn() || name == "scrollColorFilter"_n) Base::notifyStyleChangeInChildren(name, recursive);
  }

 protected:
  virtual bool passesStylesOn() const { return false; }

 private:
  // Listeners are methods of objects, which the machinery alone is not.
  void stageEntered() { this->addedToStage(); }
  void stageLeft() { this->removedFromStage(); }
  void doubleClicked() { this->editItemRenderer(); }
  void dragEntered(DragEvent& event) { this->onDragEnter(event); }
  void dropped(DragEvent& event) { this->onDrapDrop(event); }
};

inline constexpr auto addGroupMembers = []<class Class, class Base>(ClassBuilder<Class, Base>& table) {
  using M = GroupMachinery;
  const StoredUnless whileRowsAreDelivered =
      storedUnless<Class>([](const Class& self) { return self.query() || self.hasCountedRows(); });
  addContainerMembers(table);
  table.template implements<ISarvikRepeater>().template implements<IRendererContainer>();
  table.template implements<IKVMLShouldSerializeChildren>().template implements<IGroupContainer>();
  table.property("chart", &M::chart, &M::setChart).transient();
  table.property("binder",
                 [](const M& self) { return dynamic_cast<Object*>(const_cast<M&>(self).binder()); });
  table.property("kvItemRenderer", &M::kvItemRenderer, &M::setKvItemRenderer);
  table.property("data", &Class::data, &Class::setData).changes("dataChange").everyWrite();
  table.with(whileRowsAreDelivered);
  table.property(
      "query", [](const M& self) { return dynamic_cast<Object*>(self.query()); },
      [](M& self, const Value& query) { self.setQuery(query.as<ISarvikRepeaterQuery>()); });
  table.property("simpleRepeater", &M::simpleRepeater, &M::setSimpleRepeater);
  table.property("numRepeaterChildren", &M::numRepeaterChildren, &M::setNumRepeaterChildren);
  table.property("feedback", &M::feedback, &M::setFeedback).transient();
  table.property("showIndicator", &M::showIndicator, &M::setShowIndicator);
  table.property("containerNumChildren", &M::containerNumChildren).changes("childrenChanged");
  table.property("groupLocked", &M::groupLocked, &M::setGroupLocked).changes("groupLockedChanged");
  table.with(storedUnless<Class>(&M::isLockedByRenderer));
  table.property("forcedUnlock", &M::forcedUnlock, &M::setForcedUnlock).transient();
  table.property("enabledForcedUnlock", &M::enabledForcedUnlock);
  table.property("symbolMode", &M::symbolMode, &M::setSymbolMode);
  table.property("symbolJustCreated", &M::symbolJustCreated, &M::setSymbolJustCreated).transient();
  table.method("updateSimpleRepeater", &M::updateSimpleRepeater);
};

}  // namespace sarvik
