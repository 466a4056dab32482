/*
 * Writes the project's text and value types readably into the messages of failed comparisons.
 */
#include "printers.h"

#include <gtest/gtest.h>

#include "core/value.h"

void PrintTo(const QByteArray& bytes, std::ostream* out) {
  *out << testing::PrintToString(bytes.toStdString());
}

void PrintTo(const QString& text, std::ostream* out) {
  // A null text appears without quotes, which tells it from an empty one.
  if (text.isNull())
    *out << "null";
  else
    *out << '"' << QString(text).replace(u'\n', QLatin1String("\\n")).toStdString() << '"';
}

namespace sarvik {

void PrintTo(const Name& name, std::ostream* out) {
  *out << name.text().toStdString();
}

void PrintTo(const Value& value, std::ostream* out) {
  // Only texts get quotes, so the text "1" differs from the number 1.
  if (value.isText())
    ::PrintTo(value.toText(), out);
  else
    *out << value.toText().toStdString();
}

}  // namespace sarvik
