#pragma once

#include "live/definitions/data_definition.h"

namespace sarvik::SarvikDataFactory {

// A definition of the kind that the element's type names; a plain one for any other type.
Ref<SarvikDataDefinition> fromXML(const Xml& element);

// What connectors answer about a point: an element, or a definition that is ready. None for anything else.
Ref<SarvikDataDefinition> fromAnswer(const Ref<Object>& answer);

}  // namespace sarvik::SarvikDataFactory
