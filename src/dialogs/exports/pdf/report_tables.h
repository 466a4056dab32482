#pragma once

#include <memory>

#include "toolkit/node.h"
#include "toolkit/pdf/pdf_table.h"

namespace sarvik {

// Point lists and history tables are reported as tables of all their rows, not as they are seen.
bool isReportedAsTable(const Node& widget);
std::shared_ptr<PdfTable> reportTableOf(const Node& widget, double width);  // none without data

}  // namespace sarvik
