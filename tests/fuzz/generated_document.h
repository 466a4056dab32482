#pragma once

#include "fuzz/choices.h"

namespace sarvik::fuzz {

// A document made from the class table, with odd values and bindings in rings. Its ids are "a0" and on.
QString generateDocument(Choices& choices);

// The same with one thing changed: a member set, or an object dropped, doubled or joined by one of its kin.
QString alterDocument(const QString& markup, Choices& choices);

}  // namespace sarvik::fuzz
