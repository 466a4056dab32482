/*
 * Escapes and unescapes the names in ords. Escaping goes character by character from the start of
 * the path, while unescaping turns each "$" into "%" and leaves the decoding to unescapeLegacy.
 */
#include "runtime/texts/station_escape.h"

#include "platform/addresses.h"

namespace sarvik {

static qsizetype pathStart(const QString& ord) {
  for (const QLatin1String scheme : {QLatin1String("slot:"), QLatin1String("station:|")})
    if (const auto at = ord.indexOf(scheme); at >= 0) return at + scheme.size();
  return 0;
}

QString sarvikEscape(const QString& ord) {
  static const QString plain = QStringLiteral("@*_+-./!:^");
  const qsizetype start = pathStart(ord);
  QString escaped = ord.left(start);
  for (const QChar c : QStringView(ord).mid(start)) {
    const char16_t code = c.unicode();
    // The limit of 0x80 is needed because "é" is a letter too; it has to come out as "$e9".
    if ((code < 0x80 && c.isLetterOrNumber()) || plain.contains(c))
      escaped += c;
    else if (code < 0x100)
      escaped += QStringLiteral("$%1").arg(code, 2, 16, QLatin1Char('0'));
    else
      escaped += QStringLiteral("$u%1").arg(code, 4, 16, QLatin1Char('0'));
  }
  return escaped;
}

QString sarvikUnescape(const QString& text) {
  if (text.isEmpty()) return QStringLiteral("");
  if (!text.contains(u'$') && !text.contains(u'%')) return text;
  return unescapeLegacy(QString(text).replace(u'$', u'%'));
}

}  // namespace sarvik
