#pragma once

#include <iosfwd>

// Failed comparisons show these as text. Every source of a test program begins with this header.

class QByteArray;
class QString;
void PrintTo(const QByteArray& bytes, std::ostream* out);
void PrintTo(const QString& text, std::ostream* out);

namespace sarvik {

class Name;
class Value;
void PrintTo(const Name& name, std::ostream* out);
void PrintTo(const Value& value, std::ostream* out);

}  // namespace sarvik
