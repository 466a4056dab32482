/*
 * Turns the escaped characters of station names into readable ones, for a whole name or for the
 * last part of an ord. The text is read once from left to right and the result is not decoded
 * again: "$2524" becomes "%24" and stays so.
 */
#include "live/station_names.h"

namespace sarvik {

QString unescapeRazorud(const QString& name) {
  if (!name.contains(u'$') && !name.contains(u'%')) return name;
  const QString text = QString(name).replace(u'$', u'%');
  QString result;
  for (qsizetype i = 0; i < text.size(); ++i) {
    const bool isWide = text[i] == u'%' && i + 1 < text.size() && text[i + 1] == u'u';
    const QStringView digits = QStringView(text).mid(isWide ? i + 2 : i + 1).left(isWide ? 4 : 2);
    // Too few digits, as in "%2" at the end, make no escape, and the sign is copied as it is. The
    // range test comes first because isxdigit is defined only for values of an unsigned char.
    bool isHex =
        text[i] == u'%' && digits.size() == (isWide ? 4 : 2) &&
        std::ranges::all_of(digits, [](QChar c) { return c < u'\x80' && std::isxdigit(c.unicode()); });
    result += isHex ? QChar(digits.toUShort(nullptr, 16)) : text[i];
    // Together with the step of the loop this passes the whole escape: 2 + 0 + 1 for "%20", 4 + 1
    // + 1 for "%u20AC".
    if (isHex) i += digits.size() + isWide;
  }
  return result;
}

QString lastNameOf(const QString& ord) {
  // Cut before decoding, so that an escaped slash, "$2f", does not split the name. Without a slash
  // the whole ord is the name.
  return unescapeRazorud(ord.mid(ord.lastIndexOf(u'/') + 1));
}

}  // namespace sarvik
