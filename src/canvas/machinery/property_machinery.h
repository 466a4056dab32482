#pragma once

#include <optional>

#include "core/class_info.h"
#include "dashboard/contracts/icontainer.h"
#include "dashboard/contracts/ineed_clear.h"
#include "dashboard/metadata/property_features.h"
#include "live/values/parented_collection.h"

namespace sarvik {

// The machinery of containers comes in three layers, each a second base of the class that carries it:
//
//   PropertyMachinery    any object                   dynamic properties, value maps, palette identity
//   ContainerMachinery   WithMachinery<Base>          script, filters, behaviours, mask, pointer, locks
//   GroupMachinery       WithGroupMachinery<Base>     repeater, group lock, clearing off the stage
//
// Each has a function that enters its members, and those of the layers before, into the class's table. Parts
// are made when they are first asked for, so that a container pays only for what it uses.
class PropertyMachinery : public virtual ISarvikContainer, public virtual INeedClear {
 public:
  // A list that holds logic is exchanged for one that wires it.
  Ref<ObservableList> dynamicProperties() const override;
  void setDynamicProperties(const Ref<ObservableList>& properties) override;

  Ref<ObservableList> sarvikDataBindings() const override { return maps_; }
  void setSarvikDataBindings(const Ref<ObservableList>& maps) override;
  void addMap(IMapValue* source, IDataMap& map) override;
  void removeMap(IDataMap& map) override;
  Ref<ObservableList> sarvikBindingFromDescriptors() const override;
  void setSarvikBindingFromDescriptors(const Ref<ObservableList>& bindings) override { readers_ = bindings; }

  QString widgetUid() const override { return widgetUid_; }
  void setWidgetUid(const QString& id) override { widgetUid_ = id; }
  Value widgetButton() const override { return widgetButton_; }
  void setWidgetButton(const Value& button) override { widgetButton_ = button; }

  bool lacksDynamicProperties() const { return !properties_; }  // nobody has asked for the list
  bool isClean() const override { return isClean_; }

 protected:
  // A part that is made at first use, unless it was set before, also to none.
  template <class T>
  using OnDemand = std::optional<Ref<T>>;

  virtual Object& host() const = 0;  // the object that carries the machinery
  virtual void announceMember(Name /*member*/, const Value& /*oldValue*/, const Value& /*newValue*/) {}

  ObservableList* existingDynamicProperties() const { return properties_.value_or(nullptr); }
  void keepDynamicProperties(const Ref<ObservableList>& properties);  // the list as it is

  // Steps of clearAll(), which each kind of container takes in its own order.
  void removeAllMaps();
  void destroyOwnedTables();
  void markClean() { isClean_ = true; }

 private:
  mutable OnDemand<SarvikParentedCollection> properties_;
  mutable OnDemand<ObservableList> readers_;
  Ref<SarvikParentedCollection> maps_;
  QString widgetUid_;
  Value widgetButton_ = nullptr;
  bool isClean_ = false;
};

inline constexpr auto addPropertyMembers = []<class Class, class Base>(ClassBuilder<Class, Base>& table) {
  using M = PropertyMachinery;
  table.template implements<ISarvikContainer>().template implements<IModelContainer>();
  table.template implements<INeedClear>();
  table.property("dynamicProperties", &M::dynamicProperties, &M::setDynamicProperties);
  table.with(storedUnless<Class>(&M::lacksDynamicProperties));
  table.property("sarvikDataBindings", &M::sarvikDataBindings, &M::setSarvikDataBindings);
  table
      .property("sarvikBindingFromDescriptors", &M::sarvikBindingFromDescriptors,
                &M::setSarvikBindingFromDescriptors)
      .transient();
  table.property("widgetUid", &M::widgetUid, &M::setWidgetUid).silent();
  table.property("widgetButton", &M::widgetButton, &M::setWidgetButton).transient();
  table.event("sarvikBindingsChanged");
};

}  // namespace sarvik
