#pragma once

#include "editor/describer/lines.h"

// Turns a selection into the lines and pages of an inspector. Callers ask PropertyInspectorAdapter.
namespace sarvik::Describer {

Ref<Object> describe(const Value& selection);  // an Error for a widget without a wrapper
Description createDescriptionHelper(Object* object);

}  // namespace sarvik::Describer
