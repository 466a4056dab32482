#include "runtime/texts/column_names.h"

#include <QHash>

namespace sarvik {

QString safeColumnName(QString name) {
  for (QChar& letter : name)
    if (letter.unicode() > 127 || !letter.isLetterOrNumber()) letter = u'_';
  return !name.isEmpty() && name[0].isDigit() ? u'_' + name : name;
}

QStringList madeUnique(const QStringList& names, const QStringList& reserved) {
  QHash<QString, int> counts, numbers;
  for (const QString& name : names + reserved) ++counts[name];
  QStringList unique = names;
  for (QString& name : unique) {
    if (counts.value(name) < 2) continue;
    int& number = numbers[name];
    QString numbered;
    do numbered = name + u'_' + QString::number(++number);
    while (counts.contains(numbered));
    name = numbered;
  }
  return unique;
}

}  // namespace sarvik
