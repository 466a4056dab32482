/*
 * Writes script values into a format in the manner of printf in C. sprintf walks the format, cuts
 * out what stands between a "%" and its conversion letter and has a Conversion parse it into
 * flags, width and precision. The Conversion then writes one value: digits first, then sign or
 * prefix, then blanks up to the width. Values are used in order, and "%%" uses none.
 */
#include "runtime/texts/sprintf.h"

#include "core/numbers.h"

namespace sarvik {

namespace {

// What stands between "%" and the conversion letter.
class Conversion {
 public:
  explicit Conversion(QStringView text) {
    while (!text.isEmpty() && takeFlag(text[0])) text = text.sliced(1);
    // "8.3" gives a width of 8 and a precision of 3. Without a point the precision stays -1, which
    // the other methods read as not given.
    const qsizetype point = text.indexOf(u'.');
    width_ = toInt32(textToNumber(text.first(point < 0 ? text.size() : point)));
    if (point >= 0) precision_ = toInt32(textToNumber(text.sliced(point + 1)));
  }

  QString write(QChar conversion, const Value& value) const {
    switch (conversion.unicode()) {
      case 'd':
      case 'i': {
        // In 64 bits the magnitude of -2147483648 has room.
        const qint64 number = value.toInt();
        return integer(sign(number < 0), QString::number(std::abs(number)));
      }
      case 'u':
        return integer({}, QString::number(value.toUInt()));
      case 'o': {
        const QString digits = QString::number(value.toUInt(), 8);
        // With "#" 8 becomes "010", but 0 stays a single "0".
        return integer({}, alternate_ && digits != u"0" ? u'0' + digits : digits);
      }
      case 'x':
      case 'X': {
        const uint32_t number = value.toUInt();
        const QString prefix = QLatin1String(alternate_ && number != 0 ? "0x" : "");
        const QString text = integer(prefix, QString::number(number, 16));
        return conversion == u'X' ? text.toUpper() : text;
      }
      case 'f':
      case 'F': {
        const double number = value.toNumber();
        QString digits = toFixed(std::abs(number), precision_ < 0 ? 6 : precision_);
        if (alternate_ && !digits.contains(u'.')) digits += u'.';
        return signedNumber(sign(number < 0), digits);
      }
      case 'c':
        return inWidth(QChar(char16_t(value.toInt())));
      default:
        return inWidth(precision_ < 0 ? value.toText() : value.toText().left(precision_));
    }
  }

 private:
  // The second of the same flags is no flag any more: it begins the width.
  bool takeFlag(QChar c) {
    bool* flag = c == u'#'   ? &alternate_
                 : c == u'0' ? &zeros_
                 : c == u'-' ? &left_
                 : c == u'+' ? &plus_
                 : c == u' ' ? &blank_
                             : nullptr;
    // The exchange returns the former state: in "005" the first zero sets the flag, the second
    // ends the loop of the constructor and "05" is left as the width.
    return flag && !std::exchange(*flag, true);
  }
  QString sign(bool negative) const { return QLatin1String(negative ? "-" : plus_ ? "+" : ""); }
  QString integer(const QString& prefix, const QString& digits) const {
    return signedNumber(prefix, digits.rightJustified(precision_, u'0'));
  }
  QString signedNumber(const QString& prefix, const QString& digits) const {
    // Zeros go between prefix and digits, so -42 under "05" becomes "-0042". Left alignment or a
    // given precision turns this filling off.
    const bool fill = zeros_ && !left_ && precision_ < 0;
    return inWidth(prefix + (fill ? digits.rightJustified(width_ - prefix.size(), u'0') : digits));
  }
  QString inWidth(const QString& text) const {
    return left_ ? text.leftJustified(width_) : text.rightJustified(width_);
  }

  bool alternate_ = false;
  bool zeros_ = false;
  bool left_ = false;
  bool plus_ = false;
  bool blank_ = false;  // accepted, and changes nothing
  int width_ = 0;
  int precision_ = -1;
};

// Passes over whatever is no conversion letter. The size of the format as result means that none
// was found.
qsizetype conversionAfter(QStringView format, qsizetype at) {
  while (at < format.size() && !QStringView(u"diouxXfFcs%").contains(format[at])) ++at;
  return at;
}

}  // namespace

QString sprintf(const QString& format, const Arguments& values) {
  QString text;
  size_t used = 0;
  for (qsizetype at = 0; at < format.size(); ++at) {
    // Ordinary characters and a "%" without a conversion letter behind it both get the size as
    // their end and are copied as they are.
    const qsizetype end = format[at] == u'%' ? conversionAfter(format, at + 1) : format.size();
    if (end == format.size()) {
      text += format[at];
      continue;
    }
    const Conversion conversion(QStringView(format).sliced(at + 1, end - at - 1));
    at = end;
    if (format[at] == u'%')
      text += u'%';
    else {
      text += conversion.write(format[at], used < values.size() ? values[used] : Value());
      ++used;
    }
  }
  return text;
}

}  // namespace sarvik
