#pragma once

#include "core/record.h"

namespace sarvik::StringUtil {

// Space, tab, carriage return, line feed and form feed; no other counts here.
bool isWhitespace(QChar c);
QString trim(const QString& text);  // "" for no text

// Every occurrence, from left to right; an empty search text occurs nowhere.
QString replace(const QString& text, const QString& search, const QString& replacement);
// The first one only.
QString replaceFirst(QString text, QStringView search, const QString& replacement);

// Fills "{0}", "{1}", ... with the values, or with the items of the one list that is given. They are filled
// in turn: a value may hold the place of a later one.
QString substitute(const QString& text, const Arguments& values);

// "a=1;b=2" to members; what is no pair is left out.
Ref<Record> stringToObject(const QString& text, const QString& pairSeparator, const QString& keySeparator,
                           Ref<Record> target = {});
QString trimArrayElements(const QString& text, const QString& delimiter);

// Decodes the escape character and two hexadecimal digits, as in "%41". The escape character itself is
// written once with its decimal code, as in "%37".
QString convertCrazyString(const QString& text, QChar escape);

}  // namespace sarvik::StringUtil
