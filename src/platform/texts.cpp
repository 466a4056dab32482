/*
 * Looks up a text and fills its numbered places in a single pass, so that braces within an
 * argument are not filled in turn.
 */
#include "platform/texts.h"

#include <QRegularExpression>

#include "platform/text_tables.h"

namespace sarvik {

QString text(const QString& bundle, const QString& key, const QStringList& arguments) {
  const QString format = englishTexts().value(bundle).value(key);
  if (arguments.isEmpty()) return format;

  static const QRegularExpression placeholder(QStringLiteral("\\{(\\d)\\}"));
  QString result;
  qsizetype end = 0;
  for (const auto& match : placeholder.globalMatch(format)) {
    result += QStringView(format).mid(end, match.capturedStart() - end);
    // A number beyond the arguments leaves nothing: "{2}" vanishes when there are two.
    result += arguments.value(match.captured(1).toInt());
    end = match.capturedEnd();
  }
  return result += QStringView(format).mid(end);
}

}  // namespace sarvik
