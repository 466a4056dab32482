#pragma once

#include <functional>

#include "runtime/objects/member_features.h"

// What a class says about itself in its registration. None of it is needed: a class with an element is saved,
// copied and described by its properties and styles alone.
//
//   KV_REGISTER(KvDial, Component, "com.tolvane.sarvik.components")
//       .element("components", "KvDial")
//       .feature(DataBinder{.defaultNumericProperty = "value", .acceptedDataType = DataType::RealTime})
//       .feature(InspectableClass{})
//       .feature(MxLabel{"Dial"})
//       .member("needleShape")  // or .property(...); see property_features.h
//       .with(PropertyCategory{"Needle"})
//       .feature(describeMember("needleFill", PropertyType{"FillEditor"}))  // a style, or inherited
//       .feature(MxExcludeProperty{{"toolTip"}});
//
// A class does not inherit these features; it does inherit what its bases say about members.

namespace sarvik {

class ISarvikComponentContainer;

// The feature of that type which the object's own class declares, or none. For those of this file, ask
// ComponentService, which makes the entities of them.
template <class Feature>
const Feature* featureOf(const Object* object) {
  return object ? object->classInfo().ownFeatures().find<Feature>() : nullptr;
}

enum class DataType { Both, Historic, RealTime };
KV_ENUM(DataType, "both", "historic", "realTime");

// Makes the ILogicBinder of the widget in a wrapper.
struct BinderMaker {
  const ClassInfo* binderClass = nullptr;
  Value binderParams = nullptr;
  Ref<Object> (*make)(ISarvikComponentContainer& wrapper, const Value& binderParams) = nullptr;

  // None when it names no binder that can be made.
  Ref<Object> operator()(ISarvikComponentContainer& wrapper) const {
    return make ? make(wrapper, binderParams) : nullptr;
  }
};

template <class Binder>
BinderMaker binderOf() {
  return {&Binder::staticClass(), nullptr, [](ISarvikComponentContainer& wrapper, const Value&) {
            return Ref<Object>(make<Binder>(wrapper));
          }};
}

// The class goes to the binder's constructor after the wrapper.
template <class Binder>
BinderMaker binderOf(const ClassInfo* parameter) {
  return {&Binder::staticClass(), parameter, [](ISarvikComponentContainer& wrapper, const Value& given) {
            return given.classInfo() ? Ref<Object>(make<Binder>(wrapper, given.classInfo())) : nullptr;
          }};
}

// The class is a widget that takes live data: it is placed in a wrapper, which makes its binder.
struct DataBinder {
  BinderMaker makeBinder{};  // without one the widget has the plain binder
  // What a point of each kind drives when it is dropped on the widget.
  Name defaultStringProperty{};
  Name defaultNumericProperty{};
  Name defaultEnumProperty{};
  Name defaultBooleanProperty{};
  DataType acceptedDataType = DataType::Both;
  bool replaceable = false;  // by other replaceable widgets, which keep its data
  bool deprecated = false;   // never offered as a replacement
  // Whether this class may replace the wrapper's widget; without it, yes.
  std::function<bool(ISarvikComponentContainer& wrapper)> compatibilityCheckFunction{};
};

// The class holds widgets, which are wrapped one by one.
struct MxContainer {};

// Its objects have a page of properties.
struct InspectableClass {
  bool watchDynamicProperties = false;
};

// With false, the children of such a container are its own making and are not saved. A container that decides
// object by object implements IKVMLShouldSerializeChildren.
struct ShouldSerializeChildren {
  bool value = true;
};

// The title of an object that has no label of its own.
struct MxLabel {
  QString label;
};

// Resource keys are "Bundle.key"; their text, when there is one, stands in place of the declared one.
struct MxMainCategory {
  QString label;
  QString resourceKey{};
};

// Which press-and-hold menu its objects have. The builders stand above all components.
enum class MxContextMenu { Widget, Chart };

// The events that behaviours may react to, besides those of every component.
struct KvComponentEvents {
  QStringList names;
};

// The families of components, in the order in which they are listed. A class that names none belongs to the
// family of its element's namespace.
enum class MetadataContext {
  liquidContext,
  CommonContext1,
  DataGridsContext,
  ChartsContext,
  ChartsSeries,
  DockableContext,
  VarnixContext,
  Varnix3DCharts,
  PxContext,
  ShapesContext,
  SarvikContainersContext,
  MxControlsContext,
  FilterContext,
  BehaviorContext,
  SkysparkContext,
  SarvikContext,
  SalesforceContext,
  TableContext
};
KV_ENUM(MetadataContext, "liquidContext", "CommonContext1", "DataGridsContext", "ChartsContext",
        "ChartsSeries", "DockableContext", "VarnixContext", "Varnix3DCharts", "PxContext", "ShapesContext",
        "SarvikContainersContext", "MxControlsContext", "FilterContext", "BehaviorContext", "SkysparkContext",
        "SarvikContext", "SalesforceContext", "TableContext");

}  // namespace sarvik
