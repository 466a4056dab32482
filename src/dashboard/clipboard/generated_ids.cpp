/*
 * Renames made-up ids in two passes over the text: the first finds those declared right after id="
 * and makes a new id for each, the second copies the text with the new ids put in.
 */
#include "dashboard/clipboard/generated_ids.h"

#include <QHash>
#include <QRegularExpression>

#include "kvml/markup/component_ids.h"

namespace sarvik {

QString regenerateIds(const QString& markup) {
  static const QRegularExpression declarations(QStringLiteral("(?<=id=\")___generated_id\\d+(?=\")"));
  static const QRegularExpression ids(QStringLiteral("___generated_id\\d+"));
  QHash<QString, QString> renewed;
  // An id declared twice is renewed once, so both places still agree.
  for (auto matches = declarations.globalMatch(markup); matches.hasNext();)
    if (QString& id = renewed[matches.next().captured()]; id.isNull())
      id = generateComponentId([](const QString&) { return false; });
  if (renewed.isEmpty()) return markup;

  QString result;
  qsizetype written = 0;
  for (auto matches = ids.globalMatch(markup); matches.hasNext();) {
    const auto id = matches.next();
    result += QStringView(markup).mid(written, id.capturedStart() - written);
    // An id without a declaration is not in the table and falls back to itself.
    result += renewed.value(id.captured(), id.captured());
    written = id.capturedEnd();
  }
  return result += QStringView(markup).mid(written);
}

}  // namespace sarvik
