#pragma once

#include "sheets/model/table_sheet.h"

namespace sarvik {

// The first record names the columns; names are made fit for scripts and told apart. Cells beyond the last
// column are left out: false when that has lost any text.
bool fillFromCsv(KvTableSheet& sheet, const QString& text);

enum class ComputedColumns : uint8_t { LeftOut, Included };
QString encodeCSV(const KvTableSheet& sheet, ComputedColumns computed = ComputedColumns::LeftOut);

}  // namespace sarvik
