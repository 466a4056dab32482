#include "live/values/display_named.h"

#include <QRegularExpression>

#include "core/class_info.h"

namespace sarvik {

QString resolveDisplayToken(const QString& token, const QString& name, const Object& owner) {
  const auto misspelt = name.indexOf(QLatin1String("ormatted"));
  const QString second =
      misspelt < 0 ? QString() : QString(name).replace(misspelt, 8, QStringLiteral("ormated"));
  for (const QString& candidate : {name, second}) {
    const Property* property = candidate.isNull() ? nullptr : owner.classInfo().property(candidate);
    if (!property || !property->read) continue;
    const Value value = property->read(owner);
    return value.isNone() ? QStringLiteral("null") : value.toText();
  }
  return token;
}

QString replaceDisplayTokens(const QString& text,
                             const std::function<QString(const QString&, const QString&)>& replace) {
  static const QRegularExpression tokens(QStringLiteral("%([^\\n\\r\\x{2028}\\x{2029}]+?)%"));
  static int depth = 0;
  if (!text.contains(u'%') || depth == 4) return text;  // a name that is made of itself
  ++depth;
  QString result;
  qsizetype end = 0;
  for (auto match = tokens.globalMatch(text); match.hasNext();) {
    const QRegularExpressionMatch token = match.next();
    result += QStringView(text).mid(end, token.capturedStart() - end);
    result += replace(token.captured(), token.captured(1));
    end = token.capturedEnd();
  }
  --depth;
  return result += QStringView(text).mid(end);
}

}  // namespace sarvik
