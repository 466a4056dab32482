/*
 * Minimal objects that tests use as widgets, data points and included documents. A Wrapper holds a
 * point and another object, keeps maps and dynamic properties in lists, and counts or stores some
 * of the calls it receives, so a test can read the public fields afterwards. A Point carries out
 * host and ord changes on itself. An Include adds nothing beyond its type, by which a walk can
 * recognise it.
 */
#pragma once

#include "dashboard/contracts/icomponent_container.h"
#include "dashboard/contracts/idata_map.h"
#include "dashboard/contracts/ikvml_include.h"
#include "dashboard/contracts/ilogic_binder.h"
#include "dashboard/contracts/irelativizable_container.h"
#include "dashboard/contracts/irepeater_child_renderer.h"
#include "live/ords/relativizable_data_item.h"
#include "live/values/parented_collection.h"
#include "live/values/value.h"
#include "toolkit/container.h"

// The least that fulfils the contracts through which this room knows what stands above it.
namespace sarvik::parts {

// Names a server, relative to its document when the host is "".
class Point : public Object, public IRelativizable {
  KV_OBJECT(Point)
  KV_MEMBER(QString, host, setHost, "")
  KV_MEMBER(QString, ord, setOrd, "")

 public:
  SarvikRuntimeContext* ctx() override { return nullptr; }
  void relativize(bool hostItemsOnly) override;
  // Sets the host whatever it was before; an ord cleared by relativize(false) doesn't come back.
  void unrelativize() override { setHost("server"); }
  // Ignores the operation flags; true means the ord contained the text and was rewritten.
  bool findAndReplace(const QString& find, const QString& replacement, int operations) override;
  std::vector<Ref<RelativizableDataItem>> getRelativizableDataItems() override { return {}; }
};

// A number at that ord, of which no host needs to be asked.
Ref<SarvikDataDefinition> describedPoint(const char* ord);

// The wrapper of a widget. It takes notes of what a binder would do.
class Wrapper : public Container,
                public ISarvikComponentContainer,
                public IRelativizableContainer,
                public ILogicBinder {
  KV_OBJECT(Wrapper)
  KV_MEMBER(Ref<Object>, point, setPoint)
  KV_MEMBER(Ref<Object>, other, setOther)

 public:
  Wrapper();
  Ref<ObservableList> dynamicProperties() const override { return properties_; }
  void setDynamicProperties(const Ref<ObservableList>& properties) override { properties_ = properties; }
  // The first child counts as the chart; null while there is none.
  Node* chart() const override { return numChildren() ? getChildAt(0) : nullptr; }
  // The wrapper is its own binder, so addMap and removeMap act on the list that
  // sarvikDataBindings() returns.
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
    // The list is made with the first value, so a wrapper that was given none keeps a null list,
    // not an empty one.
    if (!data) data = make<ObservableList>();
    data->addItem(value);
    return true;
  }
  // Notes the wanted widget and hands back nothing; the children stay as they are.
  Ref<Container> replaceChart(const QString& widget, bool, const QString&) override {
    replacedBy = widget;
    return {};
  }

  SarvikRuntimeContext* ctx() override { return nullptr; }
  // Counts both directions together: relativize followed by unrelativize gives 2.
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
  // -1 means the method wasn't called, which differs from 0, a call with an empty list.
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
