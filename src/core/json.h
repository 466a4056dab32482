#pragma once

#include "core/value.h"

namespace sarvik {

// Records and lists from JSON text, members in written order; an absent member differs from null. Malformed
// text is an Error that tells the place. Depth is bounded.
Value parseJson(const QString& text);
Value parseJson(const QByteArray& utf8);

// Undefined members are left out; objects other than records and lists are written as their text.
QString toJson(const Value& value, bool indented = false);

}  // namespace sarvik
