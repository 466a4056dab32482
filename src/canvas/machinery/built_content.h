#pragma once

#include "toolkit/node.h"

namespace sarvik {

// Symbols and repeaters build their content from markup, which may hold more of them. Returns the one above
// `builder` that is to blame if building this markup there would never end; else null.
Ref<Object> endlessBuilderAbove(const Node& builder, const QString& markup);

}  // namespace sarvik
