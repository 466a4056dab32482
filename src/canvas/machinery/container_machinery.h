#pragma once

#include "behaviours/chains/behavior_collection.h"
#include "behaviours/filters/filter_collection.h"
#include "canvas/machinery/property_machinery.h"
#include "canvas/machinery/script_tables.h"
#include "dashboard/editing/ilockable_parameters_component.h"
#include "dashboard/editing/snapping_point.h"
#include "dashboard/metadata/script_help.h"
#include "dashboard/transform/transform_proxy.h"
#include "sheets/model/table_sheet.h"
#include "toolkit/container.h"

namespace sarvik {

class ContainerScript;

// What every container on a dashboard carries. A class gets it by deriving from WithMachinery<Base>.
class ContainerMachinery : public PropertyMachinery,
                           public ScriptTables,
                           public ILockableParametersComponent,
                           public ISnapping {
 public:
  ~ContainerMachinery() override;

  // --- the script: it runs in the commit pass, with the dynamic properties as its variables ---
  const QString& script() const { return script_; }
  void setScript(const QString& text);
  bool executeOnChange() const { return executeOnChange_; }
  void setExecuteOnChange(bool execute);
  bool executeTrigger() const { return false; }
  void setExecuteTrigger(bool);  // each write asks for a run
  const QString& sessionOutput() const { return sessionOutput_; }
  void setSessionOutput(const QString& text) { change(sessionOutput_, text, "sessionOutput"_n); }
  void setDynamicProperties(const Ref<ObservableList>& properties) override;
  void refreshPI();

  // --- behaviours, filters, transform ---
  SarvikBehaviorCollection* sarvikBehaviors() const override;  // their target is `chart`
  void setSarvikBehaviors(SarvikBehaviorCollection* behaviors) override;
  bool selected() const { return selected_; }
  void setSelected(bool selected) { change(selected_, selected, "selected"_n); }
  bool checkSelected(Event* event) override;
  SarvikFilterCollection* sarvikFilters() const override;
  void setSarvikFilters(SarvikFilterCollection* filters) override;
  void updateFilters() override;
  TransformProxy* transformProxy() const override;
  void setTransformProxy(TransformProxy* proxy) override;
  // Nobody has asked for the part yet. Walks and writers pass it by, and so do not make it.
  bool lacksBehaviors() const { return !behaviors_; }
  bool lacksFilters() const { return !filters_; }
  bool lacksTransformProxy() const { return !transform_; }

  // --- masks: one link a container. What lies inside it or around it is refused. ---
  ISarvikContainer* maskComp() const override;
  void setMaskComp(ISarvikContainer* mask) override;
  ISarvikContainer* maskTarget() const override;
  void setMaskTarget(ISarvikContainer* masked) override;

  // --- the pointer ---
  QString bindableMousePosition() const override { return pointerMode_; }
  void setBindableMousePosition(const QString& mode) override;
  double bindableMouseX() const override { return pointerX_; }
  double bindableMouseY() const override { return pointerY_; }
  void setBindableMouseX(double x);
  void setBindableMouseY(double y);

  // --- visibility: while `kvVisible` is false, `visible` is only remembered ---
  bool kvVisible() const { return kvVisible_; }
  void setKvVisible(bool visible);
  bool isVisibleOverruled() const;  // saved as false, it would keep the container hidden for good

  // --- for the editor ---
  bool commonLocked() const override { return commonLocked_; }
  void setCommonLocked(bool locked) override;
  bool positionSizeLocked() const override { return positionSizeLocked_; }
  void setPositionSizeLocked(bool locked) override {
    change(positionSizeLocked_, locked, "positionSizeLocked"_n);
  }
  Ref<ObservableList> snappingPoints() const override { return snappingPoints_; }
  void setSnappingPoints(const Ref<ObservableList>& points) override;

  int indexPosition() const;  // among its siblings; -1 without a parent

 protected:
  ContainerMachinery();
  Container& host() const override = 0;

  // --- what differs between the kinds of container ---
  virtual bool followsChildrenOf(const Component& /*parent*/) const { return true; }  // for `indexPosition`
  virtual bool acceptsPointerCoordinate(double) const { return true; }

  // --- steps of the commit pass: the filters first, the script last ---
  void commitFilters();
  void commitScriptProperties();

  // --- steps of clearAll() ---
  void removeDynPropertiesListeners();
  void finishClearing();  // filters, mask link, pointer; then it is clean

  void retargetBehaviors() const;  // `chart` is another
  void updateMousePosition();

  // Stores and announces; false when the member holds the value already.
  template <class T>
  bool change(T& field, const std::type_identity_t<T>& value, Name member) {
    if (same(field, value)) return false;
    const T old = std::exchange(field, value);
    announceMember(member, toValue(old), toValue(field));
    return true;
  }

  // --- called by WithMachinery ---
  bool keepsVisibilityForLater(bool visible);
  void watchSiblings();
  void hostParentChanged();

 private:
  ContainerScript& runner();
  Container* acceptedPartner(ISarvikContainer* other) const;
  void cleanMask();
  void snappingPointsChanged(const CollectionEvent& event);

  QString script_;
  QString sessionOutput_;
  QString pointerMode_ = QStringLiteral("none");
  Ref<ContainerScript> runner_;
  mutable OnDemand<SarvikBehaviorCollection> behaviors_;
  mutable OnDemand<SarvikFilterCollection> filters_;
  mutable OnDemand<TransformProxy> transform_;
  Ref<ObservableList> snappingPoints_;
  WeakRef<Event> lastSelectEvent_;
  WeakRef<Container> mask_;
  WeakRef<Container> masked_;
  // Receivers that listen on behalf of the container; dropping one ends its listening.
  Ref<Object> pointerListener_;
  Ref<Object> siblingListener_;
  Ref<Object> snappingListener_;
  double pointerX_ = 0;
  double pointerY_ = 0;
  bool executeOnChange_ = false;
  bool selected_ = false;
  bool filtersChanged_ = false;
  bool kvVisible_ = true;
  bool rememberedVisible_ = true;
  bool commonLocked_ = false;
  bool positionSizeLocked_ = false;
  bool isIndexWatched_ = false;
};

// A container class together with the machinery. The class that derives from it takes the steps of the commit
// pass and of clearAll(), and names `Base` as its base in its registration.
template <class Base, class Machinery = ContainerMachinery>
class WithMachinery : public Base, public Machinery {
 public:
  void setVisible(bool visible) override {
    if (!this->keepsVisibilityForLater(visible)) Base::setVisible(visible);
  }
  void showSilently(bool visible) override {
    if (!this->keepsVisibilityForLater(visible)) Base::showSilently(visible);
  }

  void addEventListener(Name type, const Listener& listener, bool capture = false,
                        int priority = 0) override {
    Base::addEventListener(type, listener, capture, priority);
    if (type == "indexPositionChanged"_n) this->watchSiblings();
  }

 protected:
  void parentChanged(Component* parent) override {
    Base::parentChanged(parent);
    this->hostParentChanged();
  }

  Container& host() const final { return const_cast<WithMachinery&>(*this); }

  void announceMember(Name member, const Value& oldValue, const Value& newValue) final {
    this->announce(member, oldValue, newValue);
  }
};

inline constexpr auto addContainerMembers = []<class Class, class Base>(ClassBuilder<Class, Base>& table) {
  using M = ContainerMachinery;
  addPropertyMembers(table);
  table.template implements<ILockableParametersComponent>().template implements<ISnapping>();
  table.property("sarvikBehaviors", &M::sarvikBehaviors, &M::setSarvikBehaviors);
  table.with(storedUnless<Class>(&M::lacksBehaviors));
  table.property("sarvikFilters", &M::sarvikFilters, &M::setSarvikFilters);
  table.with(storedUnless<Class>(&M::lacksFilters));
  table.property("transformProxy", &M::transformProxy, &M::setTransformProxy);
  table.with(storedUnless<Class>(&M::lacksTransformProxy));
  table.writeOnly("transformManager", &M::setTransformProxy);
  table.property("script", &M::script, &M::setScript).with(scriptHelp().tip());
  table.property("executeOnChange", &M::executeOnChange, &M::setExecuteOnChange);
  table.property("executeTrigger", &M::executeTrigger, &M::setExecuteTrigger).everyWrite().bindingOnly();
  table.property("sessionOutput", &M::sessionOutput, &M::setSessionOutput).bindingOnly();
  table.property("selected", &M::selected, &M::setSelected).bindingOnly();
  table
      .property(
          "maskComp", [](const M& self) { return dynamic_cast<Container*>(self.maskComp()); },
          [](M& self, const Value& mask) { self.setMaskComp(mask.as<ISarvikContainer>()); })
      .bindingOnly();
  table
      .property(
          "maskTarget", [](const M& self) { return dynamic_cast<Container*>(self.maskTarget()); },
          [](M& self, const Value& masked) { self.setMaskTarget(masked.as<ISarvikContainer>()); })
      .bindingOnly();
  table.property("bindableMousePosition", &M::bindableMousePosition, &M::setBindableMousePosition);
  table.property("bindableMouseX", &M::bindableMouseX, &M::setBindableMouseX).bindingOnly();
  table.property("bindableMouseY", &M::bindableMouseY, &M::setBindableMouseY).bindingOnly();
  table.property("kvVisible", &M::kvVisible, &M::setKvVisible);
  table.feature(describeMember("visible", storedUnless<Class>(&M::isVisibleOverruled)));
  table.property("commonLocked", &M::commonLocked, &M::setCommonLocked);
  table.property("positionSizeLocked", &M::positionSizeLocked, &M::setPositionSizeLocked);
  table.property("snappingPoints", &M::snappingPoints, &M::setSnappingPoints);
  table.property("indexPosition", &M::indexPosition).changes("indexPositionChanged");
  table.method("updateFilters", &M::updateFilters).method("refreshPI", &M::refreshPI);
  table.method("getTableRows", &M::getTableRows).method("setTableRows", &M::setTableRows);
  table.method("getTableColumns", &M::getTableColumns).method("setTableColumns", &M::setTableColumns);
  table.method("getTableColumnMetas", &M::getTableColumnMetas);
  table.method("getTableSheet", &M::getTableSheet).method("generateTableSheet", &M::generateTableSheet);
  table.event("kvVisibleChanged").event("commonLockedChanged");
};

}  // namespace sarvik
