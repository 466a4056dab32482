#pragma once

#include "canvas/properties/dynamic_property.h"
#include "dashboard/contracts/icontainer.h"
#include "dashboard/contracts/imodel_container.h"

// How dynamic properties hand their values on: to those of the same name in other containers, and to their
// copies. Tables are shared through a binding, everything else is copied. What can't be handed on is left out
// quietly.
namespace sarvik::ModelContainerUtil {

// Into the first property of that name, if it is declared alike and, unless any will do, is a shared one.
void updateDynamicProperty(IDynamicProperty* property, IModelContainer* container, bool sharedOnly = true);
void synchronizeDynamicProperties(IModelContainer& source, IModelContainer& destination);

// For a container and the document or symbol that it shows. What both declare gets one value: that of the
// content for an output, else the container's. The container also gets what only the content has.
void mergeContentProperties(ObservableList& own, const ObservableList* ofContent);

// A plain copy follows what the property follows outside of its own container, and nothing else.
void assignDynamicPropertyValue(DynamicProperty& source, DynamicProperty& copy);

// For a copy in the copy of the property's container. It follows the same live value or outside object by a
// map of its own, or the object of the new container that stands where the old one's did.
void assignDynamicPropertyValueOnCopy(DynamicProperty& source, DynamicProperty& copy,
                                      ISarvikContainer& newContainer);
// The other direction: what the property drives inside its container, its copy drives in the new one.
void rebindSimilarInternalObjectsOnNewContainer(DynamicProperty& source, DynamicProperty& copy,
                                                ISarvikContainer& newContainer);

}  // namespace sarvik::ModelContainerUtil
