#pragma once

#include "registry/model/kv_component.h"

namespace sarvik {

// The eighteen contexts in their order, with an entity for each class and page that the registrations
// describe, by name within each.
std::vector<Ref<metadata::Context>> commonContext();

}  // namespace sarvik
