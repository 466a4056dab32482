#pragma once

#include "fuzz/choices.h"

namespace sarvik::fuzz {

// A document made from the class table, with odd values and bindings in rings. Its ids are "a0" and on.
QString generateDocument(Choices& choices);

}  // namespace sarvik::fuzz
