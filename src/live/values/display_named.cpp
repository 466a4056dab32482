/*
 * Fills the "%name%" tokens of a display name template. replaceDisplayTokens finds the tokens and
 * copies the text between them, while its callback supplies each replacement; resolveDisplayToken
 * can serve as that source and reads the owner's properties. Reading a property may resolve
 * another template, so a static depth counts the nesting.
 */
#include "live/values/display_named.h"

#include <QScopedValueRollback>

#include "core/class_info.h"
#include "runtime/texts/string_util.h"

namespace sarvik {

QString resolveDisplayToken(const QString& token, const QString& name, const Object& owner) {
  // The name as written comes first: "formattedValue" is looked up, then "formatedValue".
  for (const QString& candidate : {name, StringUtil::replaceFirst(name, u"ormatted", "ormated")}) {
    const Property* property = owner.classInfo().property(candidate);
    if (!property || !property->read) continue;
    const Value value = property->read(owner);
    return value.isNone() ? QStringLiteral("null") : value.toText();
  }
  return token;
}

QString replaceDisplayTokens(const QString& text,
                             const std::function<QString(const QString&, const QString&)>& replace) {
  static const QString lineEnds = QStringLiteral("\n\r\u2028\u2029");
  constexpr int deepest = 4;  // a name may be made of itself
  static int depth = 0;
  if (!text.contains(u'%') || depth == deepest) return text;
  const QScopedValueRollback deeper(depth, depth + 1);
  QString result;
  qsizetype end = 0;
  for (qsizetype open = text.indexOf(u'%'); open >= 0; open = text.indexOf(u'%', std::max(open + 1, end))) {
    // Starting two further on keeps a name from being empty: "100%%" stays as it is.
    const qsizetype close = text.indexOf(u'%', open + 2);
    if (close < 0) break;
    const QString name = text.mid(open + 1, close - open - 1);
    // Here `end` stays put, so the skipped text is copied later and the closing sign may open the
    // next token.
    if (std::ranges::find_first_of(name, lineEnds) != name.end()) continue;
    result += QStringView(text).mid(end, open - end);
    result += replace(text.mid(open, close - open + 1), name);
    end = close + 1;
  }
  return result += QStringView(text).mid(end);
}

}  // namespace sarvik
