#include "runtime/texts/hex16.h"

#include "core/numbers.h"

namespace sarvik {

Hex16::Hex16(const Value& textOrNumber) {
  if (textOrNumber.isText())
    value = toUint(textOrNumber.toText());
  else if (textOrNumber.isNumber())
    value = textOrNumber.toUInt();
}

uint32_t Hex16::toUint(const QString& text) {
  return toUInt32(parseInt(QString(text).replace(u'#', QStringLiteral("0x")).remove(u' '), 16));
}

QString Hex16::toString() const {
  return QString::number(value, 16).toUpper().rightJustified(2, u'0');
}

}  // namespace sarvik
