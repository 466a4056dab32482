/*
 * Registers the features that can be attached to an entity, with their element names and members,
 * and holds the parts of DataBinder that need more than plain fields. DataBinder has to serve two
 * sides: registrations fill its struct with native functions, while documents set a class and a
 * Function. Its setters and getters convert between the two, so that either side sees what the
 * other has given.
 */
#include "registry/model/class_features.h"

#include "dashboard/contracts/icomponent_container.h"
#include "runtime/objects/call_arguments.h"

namespace sarvik::metadata {

constexpr const char* classFeatures = "com.tolvane.sarvik.metadata.liquid.classFeatures";

KV_REGISTER(MxClass, Feature, "ru.tavrin.liquid.lqd")
    .element("lqd", "MxClass")
    .member("name")
    .with(Feature::MainValue{});

KV_REGISTER(MxExtends, Feature, classFeatures)
    .element("cf", "MxExtends")
    .member("classes")
    .with(Feature::MainValue{});

KV_REGISTER(MxExcludeProperty, Feature, classFeatures)
    .element("cf", "MxExcludeProperty")
    .member("properties")
    .with(Feature::MainValue{});

KV_REGISTER(MxContextMenu, Feature, classFeatures)
    .element("cf", "MxContextMenu")
    .property("contextMenuBuilderClass", &MxContextMenu::contextMenuBuilderClass,
              &MxContextMenu::setContextMenuBuilderClass)
    .with(Feature::MainValue{});

// MainValue belongs to the member named just before it, here binderClass, so the order of this
// chain matters: moving that call would make `component` stand for another member.
KV_REGISTER(DataBinder, Feature, classFeatures)
    .element("cf", "DataBinder")
    .property("binderClass", &DataBinder::binderClass, &DataBinder::setBinderClass)
    .with(Feature::MainValue{})
    .property("binderParams", &DataBinder::binderParams, &DataBinder::setBinderParams)
    .include(Feature::field("defaultStringProperty", &DataBinder::defaultStringProperty))
    .include(Feature::field("defaultNumericProperty", &DataBinder::defaultNumericProperty))
    .include(Feature::field("defaultEnumProperty", &DataBinder::defaultEnumProperty))
    .include(Feature::field("defaultBooleanProperty", &DataBinder::defaultBooleanProperty))
    .include(Feature::field("acceptedDataType", &DataBinder::acceptedDataType))
    .include(Feature::field("replaceable", &DataBinder::replaceable))
    .include(Feature::field("deprecated", &DataBinder::deprecated))
    .property("compatibilityCheckFunction", &DataBinder::compatibilityCheck,
              &DataBinder::setCompatibilityCheck)
    .silent()
    .bindingOnly();

// No member is marked as the main value, so `component` is kept in Feature's own field and does
// not reach watchDynamicProperties.
KV_REGISTER(InspectableClass, Feature, classFeatures)
    .element("cf", "InspectableClass")
    .include(Feature::field("watchDynamicProperties", &InspectableClass::watchDynamicProperties));

KV_REGISTER(MxContainer, Feature, classFeatures).element("cf", "MxContainer");

KV_REGISTER(MxLabel, Feature, classFeatures)
    .element("cf", "MxLabel")
    .include(Feature::field("label", &MxLabel::label))
    .with(Feature::MainValue{});

KV_REGISTER(MxMainCategory, Feature, classFeatures)
    .element("cf", "MxMainCategory")
    .include(Feature::field("label", &MxMainCategory::label))
    .with(Feature::MainValue{})
    .include(Feature::field("resourceKey", &MxMainCategory::resourceKey));

KV_REGISTER(ShouldSerializeChildren, Feature, classFeatures)
    .element("cf", "ShouldSerializeChildren")
    .include(Feature::field("value", &ShouldSerializeChildren::value))
    .with(Feature::MainValue{});

// A binder needs its wrapper to be made, so its class cannot make it. The widgets that have it know how.
void DataBinder::setBinderClass(const ClassInfo* type) {
  assign(makeBinder.binderClass, type, "binderClass"_n, [this, type] {
    // Cleared first, so that a maker found for the former class does not stay behind when no
    // widget declares the new one.
    makeBinder.make = nullptr;
    // The search does not stop at a match: if several widgets declare the same binder class, the
    // maker of the last one is kept.
    for (const ClassInfo* widget : ClassInfo::all())
      if (const auto* declared = widget->ownFeatures().find<sarvik::DataBinder>();
          declared && declared->makeBinder.binderClass == type)
        makeBinder.make = declared->makeBinder.make;
  });
}

// A Function that was set comes back as it is. A native check is wrapped in a new Function on each
// call, so two results should not be compared by identity. With neither, the result is null.
Ref<Function> DataBinder::compatibilityCheck() const {
  if (givenCheck_ || !compatibilityCheckFunction) return givenCheck_;
  // The check is captured by copy, so the Function stays usable after this feature is gone.
  return make<Function>([check = compatibilityCheckFunction](const Arguments& arguments) -> Value {
    auto* wrapper = argumentAt(arguments, 0).as<ISarvikComponentContainer>();
    // A first argument that is not a component container gives false, and the check is not called.
    return wrapper && check(*wrapper);
  });
}

void DataBinder::setCompatibilityCheck(const Ref<Function>& check) {
  givenCheck_ = check;
  // This comes before the test for null, so that setting null also removes a native check that a
  // registration gave; the getter then returns null.
  compatibilityCheckFunction = nullptr;
  if (!check) return;
  compatibilityCheckFunction = [check](ISarvikComponentContainer& wrapper) {
    // The interface is cast across to Object to be passed as a value; a wrapper that is no Object
    // reaches the function as null.
    return check->invoke({dynamic_cast<Object*>(&wrapper)}).toBoolean();
  };
}

}  // namespace sarvik::metadata
