/*
 * Trims, replaces, splits and decodes text. The functions keep no state and return their result;
 * stringToObject also changes the record it is given, and makes one only if there is none.
 * trimArrayElements applies trim to each piece, and convertCrazyString decodes the text on both
 * sides of the escaped escape character separately.
 */
#include "runtime/texts/string_util.h"

#include "core/list.h"
#include "core/numbers.h"

namespace sarvik::StringUtil {

namespace {

QString decoded(QString text, QChar escape) {
  // The search goes on behind the decoded character, so that a decoded escape character starts no
  // new sequence: "%2541" becomes "%41", not "A".
  for (qsizetype at = text.indexOf(escape); at >= 0; at = text.indexOf(escape, at + 1)) {
    const uint32_t code = toUInt32(parseInt(QStringView(text).mid(at + 1, 2), 16));
    text.replace(at, 3, QChar(char16_t(code)));
  }
  return text;
}

}  // namespace

bool isWhitespace(QChar c) {
  return c == u' ' || c == u'\t' || c == u'\r' || c == u'\n' || c == u'\f';
}

QString trim(const QString& text) {
  qsizetype begin = 0;
  qsizetype end = text.size();
  while (begin < end && isWhitespace(text[begin])) ++begin;
  while (end > begin && isWhitespace(text[end - 1])) --end;
  return begin == end ? QStringLiteral("") : text.sliced(begin, end - begin);
}

QString replace(const QString& text, const QString& search, const QString& replacement) {
  // QString::replace would find an empty search text between all characters, hence the check.
  return search.isEmpty() ? text : QString(text).replace(search, replacement);
}

QString replaceFirst(QString text, QStringView search, const QString& replacement) {
  const qsizetype place = text.indexOf(search);
  return place < 0 ? text : text.replace(place, search.size(), replacement);
}

QString substitute(const QString& text, const Arguments& values) {
  // Only a list that is the sole argument is spread out; beside other values it is written as one
  // text.
  const List* list = values.size() == 1 ? values[0].as<List>() : nullptr;
  QString filled = text.isNull() ? QStringLiteral("") : text;
  int index = 0;
  for (const Value& value : list ? list->items() : values)
    filled.replace(QStringLiteral("{%1}").arg(index++),
                   value.isNone() ? QStringLiteral("null") : value.toText());
  return filled;
}

Ref<Record> stringToObject(const QString& text, const QString& pairSeparator, const QString& keySeparator,
                           Ref<Record> target) {
  if (!target) target = make<Record>();
  for (const QString& piece : text.split(pairSeparator)) {
    const QStringList pair = piece.split(keySeparator);
    // "a=" sets an empty text, while "a" and "a=1=2" split into one and three parts and are left
    // out.
    if (pair.size() == 2) target->set(pair[0], pair[1]);
  }
  return target;
}

QString trimArrayElements(const QString& text, const QString& delimiter) {
  if (text.isEmpty()) return text;
  QStringList pieces = text.split(delimiter);
  for (QString& piece : pieces) piece = trim(piece);
  return pieces.join(delimiter);
}

QString convertCrazyString(const QString& text, QChar escape) {
  // "%37" would decode as hexadecimal to "7", so it must be found before any decoding. This holds
  // for the first occurrence only.
  const qsizetype literal = text.indexOf(escape + QString::number(escape.unicode()));
  if (literal < 0) return decoded(text, escape);
  // The 3 stands for the escape character and a code of two digits, so the code of the escape
  // character must lie between 10 and 99.
  return decoded(text.first(literal), escape) + escape + decoded(text.sliced(literal + 3), escape);
}

}  // namespace sarvik::StringUtil
