#pragma once

#include "core/class_info.h"

namespace sarvik {

// How the texts of documents become values. The rules differ from place to place, and stored documents rely
// on each of them as it is.

// Attributes and elements that name a property of a class. An Error when no text can stand for such a value.
Value propertyFromText(const ClassInfo& owner, const Property& property, const QString& text);
// A member whose type nobody declared: "true" and "false", whole numbers and reals, else the text itself.
Value untypedFromText(const QString& text);
// A style of the declared type. Undefined leaves the style out.
Value styleFromText(StyleType type, const QString& text);
// The content of an element, by its class; a text for all but numbers and Booleans.
Value contentFromText(const ClassInfo& classInfo, const QString& text);

// "#FF0000" and "0xFF0000" are hexadecimal; 0 without a leading number.
int32_t getInt(const QString& text);
// An optional sign, digits with an optional point before the last of them, an optional exponent, and nothing
// else.
bool isStrictNumber(QStringView text);

}  // namespace sarvik
