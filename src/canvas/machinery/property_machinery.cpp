/*
 * Holds an object's dynamic properties and value maps in two lists whose parent is that object.
 * Replacing a list detaches the old one, attaches the new one and announces the change through
 * announceMember(). Single maps come and go through addMap() and removeMap(), which make the list
 * with the first map, drop it with the last and keep map and source in step.
 */
#include "canvas/machinery/property_machinery.h"

#include <algorithm>

#include "canvas/properties/dynamic_property.h"
#include "canvas/properties/dynamic_property_collection.h"
#include "dashboard/contracts/idata_map.h"

namespace sarvik {

// --- dynamic properties ---

// A list that was handed around belongs to whoever read it last.
Ref<ObservableList> PropertyMachinery::dynamicProperties() const {
  // An empty optional means nobody has asked yet; one that holds null was set to none and stays
  // so.
  if (!properties_) properties_ = make<SarvikParentedCollection>();
  const Ref<SarvikParentedCollection>& list = *properties_;
  if (list && list->parent() != &host()) list->setParent(&host());
  return list;
}

void PropertyMachinery::setDynamicProperties(const Ref<ObservableList>& properties) {
  const auto hasLogic = [](const Ref<DynamicProperty>& property) { return !property->logic().isEmpty(); };
  const bool isWired = dynamic_cast<DynamicPropertyCollection*>(properties.get());
  // Only a plain list is rebuilt, from the same entries; one that is wired already is kept as it
  // is.
  if (!isWired && std::ranges::any_of(propertiesIn(properties), hasLogic))
    return keepDynamicProperties(make<DynamicPropertyCollection>(properties->toArray()));
  keepDynamicProperties(properties);
}

void PropertyMachinery::keepDynamicProperties(const Ref<ObservableList>& properties) {
  const Ref<SarvikParentedCollection> old = properties_.value_or(nullptr);
  // Detaching comes before attaching, so that setting the list already held still leaves it with
  // its parent.
  if (old) old->setParent(nullptr);
  const Ref<SarvikParentedCollection> list = toParentedCollection(properties);
  properties_ = list;
  if (list) list->setParent(&host());
  if (list != old) announceMember("dynamicProperties"_n, old, list);
}

void PropertyMachinery::destroyOwnedTables() {
  for (const auto& property : propertiesIn(existingDynamicProperties())) property->destroyOwnedTable();
}

// --- value maps ---

void PropertyMachinery::setSarvikDataBindings(const Ref<ObservableList>& maps) {
  if (maps.get() == maps_.get()) return;
  const Ref<SarvikParentedCollection> old = std::exchange(maps_, toParentedCollection(maps));
  if (old) old->setParent(nullptr);
  if (maps_) maps_->setParent(&host());
  announceMember("sarvikDataBindings"_n, old, maps_);
}

void PropertyMachinery::addMap(IMapValue* source, IDataMap& map) {
  if (!maps_) setSarvikDataBindings(make<SarvikParentedCollection>());
  maps_->addItem(dynamic_cast<Object*>(&map));
  map.setSarvikValue(source);
  host().dispatch("sarvikBindingsChanged"_n);
}

void PropertyMachinery::removeMap(IDataMap& map) {
  // Holds the map while it leaves the list, which may have had the last reference to it.
  const Ref<Object> kept = dynamic_cast<Object*>(&map);
  if (IMapValue* source = map.sarvikValue()) {
    source->setEnabled(false);
    map.setSarvikValue(nullptr);
  }
  if (maps_ && maps_->removeItem(kept) && maps_->length() == 0) setSarvikDataBindings(nullptr);
  host().dispatch("sarvikBindingsChanged"_n);
}

void PropertyMachinery::removeAllMaps() {
  if (!maps_) return;
  // Walks the result of toArray(), because removeMap() takes items out of maps_ and sets it to
  // null after the last.
  for (const Value& item : maps_->toArray())
    if (auto* map = item.as<IDataMap>()) removeMap(*map);
}

Ref<ObservableList> PropertyMachinery::sarvikBindingFromDescriptors() const {
  if (!readers_) readers_ = make<ObservableList>();
  return *readers_;
}

}  // namespace sarvik
