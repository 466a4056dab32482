#pragma once

#include "dashboard/tips/point_tip.h"
#include "runtime/texts/name_tokens.h"

namespace sarvik::charts {

// Adds the columns of the table row that a value or a sample was made from to what tokens may name. False
// when the table no longer has it: the text is then "".
bool addTableRow(const Object& item, std::vector<TokenSource>& sources);

// "%percentValue%" in a text about a slice, the first time it comes.
TokenSource percentValue(double percent);
QString wholePercent(double percent);  // "33%" for 33.7

}  // namespace sarvik::charts
