#pragma once

#include "runtime/texts/name_tokens.h"

namespace sarvik::charts {

QString bold(const QString& text);  // as markup, in which the text is literal
QString italic(const QString& text);

// Whether a live value or a sample was made from a row of a table.
bool isTableData(const Object& item);
Ref<Object> tableSource(const Object& item);  // what knows that table and its sheet; none for other items
Ref<Object> tableRow(const Object& item);     // none when the sheet no longer has it
// Adds the columns of that row to what tokens may name. False when the table no longer has it: the text is
// then "".
bool addTableRow(const Object& item, std::vector<TokenSource>& sources);

// "%percentValue%" in a text about a slice, the first time it comes.
TokenSource percentValue(double percent);
QString wholePercent(double percent);  // "33%" for 33.7

}  // namespace sarvik::charts
