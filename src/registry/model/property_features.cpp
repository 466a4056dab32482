/*
 * Registers the features that a property can carry, each with its element under the "pf" prefix.
 * The members made with Feature::field read and write the struct that the feature derives from, so
 * values from registrations and from documents end up in the same fields. Where a member is marked
 * MainValue, `component` stands for it.
 */
#include "registry/model/property_features.h"

namespace sarvik::metadata {

constexpr const char* propertyFeatures = "com.tolvane.sarvik.metadata.liquid.propertyFeatures";

// writeOnly is not registered here; it is a plain C++ field, which inspectorEntries copies to the
// descriptor.
KV_REGISTER(PropertyVariable, PropertyFeature, propertyFeatures)
    .element("pf", "PropertyVariable")
    .include(Feature::field("variable", &PropertyVariable::variable))
    .with(Feature::MainValue{})
    .include(Feature::field("readVariable", &PropertyVariable::readVariable))
    .include(Feature::field("readOnly", &PropertyVariable::readOnly))
    .include(Feature::field("watchOnProperty", &PropertyVariable::watchOnProperty));

KV_REGISTER(PropertyCategory, PropertyFeature, propertyFeatures)
    .element("pf", "PropertyCategory")
    .include(Feature::field("category", &PropertyCategory::category))
    .with(Feature::MainValue{})
    .include(Feature::field("resourceKey", &PropertyCategory::resourceKey));

// A given order replaces the running number of inspectorEntries and also moves it on: after an
// order of 10, the next property without one gets at least 11.
KV_REGISTER(PropertyOrder, PropertyFeature, propertyFeatures)
    .element("pf", "PropertyOrder")
    .include(Feature::field("order", &PropertyOrder::order))
    .with(Feature::MainValue{});

// Without this feature, the editor is chosen from the variable's name and the sample's value.
KV_REGISTER(PropertyType, PropertyFeature, propertyFeatures)
    .element("pf", "PropertyType")
    .include(Feature::field("type", &PropertyType::type))
    .with(Feature::MainValue{});

// The text behind resourceKey holds only labels, separated by commas. It must have as many as
// there are values, or the declared enumeration is shown untranslated.
KV_REGISTER(PropertyEnumeration, PropertyFeature, propertyFeatures)
    .element("pf", "PropertyEnumeration")
    .include(Feature::field("enumeration", &PropertyEnumeration::enumeration))
    .with(Feature::MainValue{})
    .include(Feature::field("resourceKey", &PropertyEnumeration::resourceKey));

// The two keys are independent: resourceKey translates toolTip and helpResourceKey translates
// help, and each falls back to its own declared text.
KV_REGISTER(PropertyTip, PropertyFeature, propertyFeatures)
    .element("pf", "PropertyTip")
    .include(Feature::field("toolTip", &PropertyTip::toolTip))
    .with(Feature::MainValue{})
    .include(Feature::field("help", &PropertyTip::help))
    .include(Feature::field("resourceKey", &PropertyTip::resourceKey))
    .include(Feature::field("helpResourceKey", &PropertyTip::helpResourceKey));

KV_REGISTER(PropertyIcon, PropertyFeature, propertyFeatures)
    .element("pf", "PropertyIcon")
    .include(Feature::field("iconClass", &PropertyIcon::iconClass))
    .with(Feature::MainValue{});

KV_REGISTER(Serializable, PropertyFeature, propertyFeatures)
    .element("pf", "Serializable")
    .include(Feature::field("value", &Serializable::value))
    .with(Feature::MainValue{});

// No main value is marked here, so setting `component` leaves the flags unchanged.
KV_REGISTER(PropertyFlags, PropertyFeature, propertyFeatures).element("pf", "PropertyFlags");

KV_REGISTER(Inspectable, PropertyFeature, propertyFeatures).element("pf", "Inspectable");

}  // namespace sarvik::metadata
