#pragma once

#include "fuzz/choices.h"

namespace sarvik::fuzz {

// Texts that make sense to some member, and texts that make sense to none.
QString oddNumber(Choices& choices);
QString oddText(Choices& choices);

}  // namespace sarvik::fuzz
