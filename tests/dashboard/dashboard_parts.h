#pragma once

#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/contracts/idata_map.h"
#include "dashboard/contracts/idynamic_property.h"
#include "dashboard/contracts/ikvml_include.h"
#include "dashboard/contracts/ilogic_binder.h"
#include "dashboard/contracts/irelativizable_container.h"
#include "dashboard/contracts/irepeater_child_renderer.h"
#include "live/ords/relativizable_data_item.h"
#include "live/values/parented_collection.h"
#include "live/values/value.h"
#include "toolkit/container.h"

// The least of what stands in the rooms above, under the names by which it is known down here.
namespace sarvik::parts {

class DynamicProperty : public Object, public IDynamicProperty {
  KV_OBJECT(DynamicProperty)
  KV_MEMBER(QString, name, setName)
  KV_MEMBER(QString, type, setType)
  KV_MEMBER(QString, displayType, setDisplayType)
  KV_MEMBER(QString, enumeration, setEnumeration)
  KV_MEMBER(Value, value, setValue)
  KV_MEMBER(bool, shared, setShared)
  KV_MEMBER(WeakRef<Object>, parent, setParent)

 public:
  bool isGroup() const override { return type().endsWith(QLatin1String("Group")); }
};
Ref<DynamicProperty> property(const char* name, const Value& value, const char* type = "string");

class PropertyValue : public IMapValue, public IPropertyValue {
  KV_OBJECT(PropertyValue)
  KV_MEMBER(WeakRef<Object>, parent, setParent)

 public:
  PropertyValue() = default;
  PropertyValue(Object* target, Name field) : field_(field) { setTarget(target); }
  Object* target() const override { return target_; }
  void setTarget(const Ref<Object>& target) override;
  void setHeldTarget(const Ref<Object>& target) { target_ = target; }
  Name field() const override { return field_; }
  IDataMap* map() const override { return dynamic_cast<IDataMap*>(parent().get()); }

  bool enabled() const override { return false; }
  void setEnabled(bool) override {}
  QString value() const override { return target_ ? target_->get(field_).toText() : QString(); }
  QString displayFullName() const override { return {}; }
  Ref<IMapValue> clone(Object*) const override { return make<PropertyValue>(target_, field_); }

 private:
  WeakRef<Object> target_;
  Name field_;
};

class NumberMap : public Object, public IDataMap {
  KV_OBJECT(NumberMap)
  KV_MEMBER(WeakRef<Object>, parent, setParent)

 public:
  explicit NumberMap(Ref<IMapValue> source = {});
  IMapValue* sarvikValue() const override { return source_; }
  void setSarvikValue(IMapValue* source) override { source_ = source; }
  Ref<Object> clone() const override { return make<NumberMap>(source_->clone()); }
  QString value() const { return source_ ? source_->value() : QString(); }

 private:
  Ref<IMapValue> source_;
};

// Names a server, relative to its document when the host is "".
class Point : public Object, public IRelativizable {
  KV_OBJECT(Point)
  KV_MEMBER(QString, host, setHost, "")
  KV_MEMBER(QString, ord, setOrd, "")

 public:
  SarvikRuntimeContext* ctx() override { return nullptr; }
  void relativize(bool hostItemsOnly) override;
  void unrelativize() override { setHost("server"); }
  bool findAndReplace(const QString& find, const QString& replacement, int operations) override;
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override { return {}; }
};

// A number at that ord, of which no host needs to be asked.
Ref<SarvikDataDefinition> describedPoint(const char* ord);

// The wrapper of a widget. It takes notes of what a binder would do.
class SarvikComponentContainer : public Container,
                                 public ISarvikComponentContainer,
                                 public IRelativizableContainer,
                                 public ILogicBinder {
  KV_OBJECT(SarvikComponentContainer)
  KV_MEMBER(Ref<Object>, point, setPoint)
  KV_MEMBER(Ref<Object>, other, setOther)

 public:
  SarvikComponentContainer();
  Ref<ObservableList> dynamicProperties() const override { return properties_; }
  void setDynamicProperties(const Ref<ObservableList>& properties) override { properties_ = properties; }
  Node* chart() const override { return numChildren() ? getChildAt(0) : nullptr; }
  ILogicBinder* binder() override { return this; }
  QString widgetUid() const override { return {}; }
  void setWidgetUid(const QString&) override {}
  Value widgetButton() const override { return {}; }
  void setWidgetButton(const Value&) override {}
  Ref<ObservableList> sarvikDataBindings() const override { return maps_; }
  void setSarvikDataBindings(const Ref<ObservableList>& maps) override { maps_ = maps; }
  void addMap(IMapValue* source, IDataMap& map) override;
  void removeMap(IDataMap& map) override;
  Ref<ObservableList> sarvikBindingFromDescriptors() const override { return nullptr; }
  void setSarvikBindingFromDescriptors(const Ref<ObservableList>&) override {}
  Ref<ObservableList> sarvikDataProviders() const override { return data; }
  bool addSarvikValueBinding(const Ref<Object>& value) override {
    if (!data) data = make<ObservableList>();
    data->addItem(value);
    return true;
  }
  Ref<Container> replaceChart(const QString& widget, bool, const QString&) override {
    replacedBy = widget;
    return {};
  }

  SarvikRuntimeContext* ctx() override { return nullptr; }
  void relativize(bool) override { ++passes; }
  void unrelativize() override { ++passes; }
  bool findAndReplace(const QString&, const QString&, int) override { return false; }
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override { return {}; }
  QString componentOrd() const override { return componentOrd_; }
  void setComponentOrd(const QString& ord) override { componentOrd_ = ord; }
  void clearComponentOrd() override { componentOrd_ = QString(); }

  void updateSeriesDisplayNames(const Values& values) override { updated = int(values.size()); }
  void resetSeriesDisplayNames(const Values& values) override { reset = int(values.size()); }

  Ref<ObservableList> data;
  QString replacedBy;
  int passes = 0, updated = -1, reset = -1;

 private:
  QString componentOrd_;
  Ref<ObservableList> properties_ = make<SarvikParentedCollection>();
  Ref<ObservableList> maps_ = make<SarvikParentedCollection>();
};

// Shows another document.
class Include : public Container, public IKVMLInclude {
  KV_OBJECT(Include)
};

}  // namespace sarvik::parts
