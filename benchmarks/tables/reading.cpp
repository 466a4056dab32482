/*
 * Builds 100,000 lines of ten fields in memory and prints the processor time of turning them into
 * a filled sheet, once from CSV and once from Zinc. Both texts are made by manyLines before the
 * timing starts, with the same readings.
 */
#include "dashboard/section.h"
#include "measure.h"
#include "sheets/model/table_data.h"
#include "sheets/queries/sheet_csv.h"
#include "sheets/services/zinc_table.h"

namespace sarvik {
namespace {

// An id, a name, a time, a state and six readings.
QString manyLines(const QString& pattern, const QString& unit) {
  // The pattern gives the first four fields, with the row number at each %1; the loop adds the six
  // readings.
  QString text = QStringLiteral("id,dis,ts,state,a,b,c,d,e,f\n");
  for (uint32_t row = 0; row < 100'000; ++row) {
    text += pattern.arg(row);
    // The product wraps at 32 bits: row 1, column 1 gives 2654435761 % 100000 = 35761, hence
    // 357.61.
    for (uint32_t column = 1; column <= 6; ++column)
      text += u',' + QString::number(row * column * 2654435761u % 100'000 / 100.0) + unit;
    text += u'\n';
  }
  return text;
}

double timeToFill(const std::function<void(KvTableSheet&)>& fill) {
  std::vector<Ref<KvTableData>> tables;  // each run takes memory that is new
  const auto work = [&] { fill(*tables.emplace_back(make<KvTableData>())->addBlankSheet()); };
  return measure::best(3, work, measure::processorTime);
}

const Section reading("reading", [] {
  const ManualClock clock;
  const QString csv = manyLines("p%1,Room %1,2025-12-01T10:00:00Z,true", "");
  measure::print("100,000 rows of 10 columns read from CSV into a sheet",
                 timeToFill([&](KvTableSheet& sheet) { fillFromCsv(sheet, csv); }), "ms", "500");

  const QString zinc = "ver:\"2.0\"\n" + manyLines("@p%1,\"Room %1\",2025-12-01T10:00:00Z UTC,T", "kW");
  const auto fillFromZinc = [&](KvTableSheet& sheet) {
    const ZincTable table(SGrid("plant", zinc), {});
    sheet.assign(table.rows, table.columns);
  };
  measure::print("  from Zinc", timeToFill(fillFromZinc), "ms", "500");
});

}  // namespace
}  // namespace sarvik
