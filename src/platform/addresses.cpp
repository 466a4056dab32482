/*
 * Escapes and unescapes text for addresses and builds the URL of a request. Two shared workers,
 * escapeUtf8() and unescapeUtf8(), deal in UTF-8 bytes and differ per caller only in the marks
 * they are given; the legacy pair works on UTF-16 units instead. requestUrl() joins both,
 * rewriting legacy escapes as UTF-8 ones before it treats what remains.
 */
#include "platform/addresses.h"

#include <QRegularExpression>

namespace sarvik {

namespace {

constexpr std::string_view componentMarks = "-_.!~*'()";
constexpr std::string_view addressMarks = "-_.!~*'();/?:@&=+$,#";

bool stays(uint character, std::string_view marks) {
  return character < 0x80 && (std::isalnum(int(character)) || marks.find(char(character)) != marks.npos);
}

void appendHex(QString& result, uint value, int digits) {
  result += QString::number(value, 16).toUpper().rightJustified(digits, '0');
}

QString escapeUtf8(const QString& text, std::string_view marks) {
  QString result;
  result.reserve(text.size());
  for (const char byte : text.toUtf8()) {
    if (stays(uchar(byte), marks)) {
      result += QLatin1Char(byte);
    } else {
      result += '%';
      // Without the cast a byte such as 0xC3 would be negative where char is signed, and would be
      // written as "FFFFFFC3".
      appendHex(result, uchar(byte), 2);
    }
  }
  return result;
}

// The number that so many hexadecimal digits spell at the place, -1 when they don't stand there.
int hexAt(const QString& text, qsizetype place, int digits) {
  int value = 0;
  for (const qsizetype end = place + digits; place < end; ++place) {
    const auto digit =
        place < text.size() ? QStringView(u"0123456789abcdef").indexOf(text[place].toLower()) : -1;
    if (digit < 0) return -1;
    value = value * 16 + int(digit);
  }
  return value;
}

// The character whose UTF-8 bytes stand escaped at the place, which moves behind them; -1 when malformed.
int64_t takeUtf8(const QString& text, qsizetype& place) {
  const auto takeByte = [&] {
    const int byte = place < text.size() && text[place] == '%' ? hexAt(text, place + 1, 2) : -1;
    place += 3;
    return byte;
  };
  const int first = takeByte();
  // Covers a plain ASCII byte and also the -1 of a failed read.
  if (first < 0x80) return first;
  const int length = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
  // Continuation bytes and the overlong leads 0xC0 and 0xC1 lie below 0xC2; above 0xF4 the value
  // would exceed 0x10FFFF.
  if (first < 0xC2 || first > 0xF4) return -1;
  // Drops the length bits: for "%E2%82%AC" the lead 0xE2 leaves 2, and the two bytes after it make
  // 0x82 and then 0x20AC, the euro sign.
  char32_t character = first & (0x7F >> length);
  for (int i = 1; i < length; ++i) {
    const int byte = takeByte();
    if (byte < 0 || (byte & 0xC0) != 0x80) return -1;
    character = character << 6 | (byte & 0x3F);
  }
  // The least value each length may carry, so "%E0%80%80", a zero spelt in three bytes, is
  // refused.
  constexpr char32_t smallest[] = {0x80, 0x800, 0x10000};
  const bool valid =
      character >= smallest[length - 2] && character <= 0x10FFFF && !QChar::isSurrogate(character);
  return valid ? int64_t(character) : -1;
}

QString unescapeUtf8(const QString& text, std::string_view kept) {
  // Empty but not null, since null is the answer for malformed text.
  QString result("");
  result.reserve(text.size());
  for (qsizetype place = 0; place < text.size();) {
    if (text[place] != '%') {
      result += text[place++];
      continue;
    }
    const qsizetype start = place;
    const int64_t character = takeUtf8(text, place);
    if (character < 0) return {};
    if (character < 0x80 && kept.find(char(character)) != kept.npos)
      result += QStringView(text).mid(start, place - start);
    else
      result += QChar::fromUcs4(char32_t(character));
  }
  return result;
}

}  // namespace

QString escapeComponent(const QString& text) {
  return escapeUtf8(text, componentMarks);
}
QString escapeRfc3986(const QString& text) {
  return escapeUtf8(text, "-_.~");
}
QString escapeAddress(const QString& text) {
  return escapeUtf8(text, addressMarks);
}

QString escapeLegacy(const QString& text) {
  QString result;
  for (const QChar character : text) {
    const uint code = character.unicode();
    if (stays(code, "@*_+-./")) {
      result += character;
    } else {
      // "é" becomes "%E9" and "€" becomes "%u20AC"; a character beyond 16 bits is two units and
      // gives two escapes.
      result += code < 256 ? "%" : "%u";
      appendHex(result, code, code < 256 ? 2 : 4);
    }
  }
  return result;
}

QString unescapeComponent(const QString& text) {
  return unescapeUtf8(text, "");
}
QString unescapeAddress(const QString& text) {
  return unescapeUtf8(text, ";/?:@&=+$,#");
}

QString unescapeLegacy(const QString& text) {
  QString result;
  for (qsizetype place = 0; place < text.size(); ++place) {
    const bool isLong = text[place] == '%' && text.mid(place + 1, 1) == "u";
    const int code = text[place] != '%' ? -1 : isLong ? hexAt(text, place + 2, 4) : hexAt(text, place + 1, 2);
    result += code < 0 ? text[place] : QChar(code);
    // The loop's own step adds the last one: six characters for "%u20AC", three for "%E9".
    if (code >= 0) place += isLong ? 5 : 2;
  }
  return result;
}

QUrl requestUrl(const QString& address) {
  static const QRegularExpression beginning(QStringLiteral("^https?://[^/?#]+"),
                                            QRegularExpression::CaseInsensitiveOption);
  static const QRegularExpression legacyEscapes(QStringLiteral("(%u[0-9a-fA-F]{4})+"));
  static const QRegularExpression strayPercent(QStringLiteral("%(?![0-9a-fA-F]{2})"));

  const auto host = beginning.match(address);
  if (!host.hasMatch()) return {};
  QString rest = address.mid(host.capturedEnd());
  // A whole run is decoded together because "%uD83D%uDE00" is one character in two halves, which
  // alone have no UTF-8 form.
  for (auto run = legacyEscapes.match(rest); run.hasMatch();
       run = legacyEscapes.match(rest, run.capturedStart()))
    rest.replace(run.capturedStart(), run.capturedLength(), escapeComponent(unescapeLegacy(run.captured())));
  // Must follow the legacy step, or the "%" of "%u20AC" would count as stray; "100%" becomes
  // "100%25".
  rest.replace(strayPercent, "%25").replace('#', "%23");
  return QUrl(host.captured() + rest);
}

}  // namespace sarvik
