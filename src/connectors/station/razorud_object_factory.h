#pragma once

#include "connectors/station/razorud_object.h"

// Makes components of what a station tells of them:
//
//   <component o="/Plant/Temp" name="Temp" type="control:NumericPoint">
//     <out value="21.5"/><facets precision="1" units="°C"/>
//   </component>
//
// "o" is the path of a component that stands for itself. The other attributes, and elements without children,
// are members.
namespace sarvik::RazorudObjectFactory {

Ref<RazorudObject> create(const Xml& element);  // empty, but of the right class
void fill(RazorudObject& object, const Xml& element);
QString ordOf(const Xml& element);  // null for what does not stand for itself

}  // namespace sarvik::RazorudObjectFactory
