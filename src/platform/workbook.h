#pragma once

#include <QString>
#include <atomic>
#include <variant>
#include <vector>

#include "core/value.h"

namespace sarvik {

// The sheets of a workbook, and the ".xlsx" file of them. It holds no Object, so any thread may write it.
class ExcelSpreadSheetGenerator {
 public:
  struct Cell {
    enum Attribute : uint8_t { PLAIN, HEADER_CELL, FORMAT_UTC_DATE };  // other dates are in local time
    // A text stays a text, whatever it begins with. An empty one, and what is no finite number, leave the
    // cell empty.
    std::variant<QString, double, Date> value{};
    Attribute attribute = PLAIN;
  };
  using Row = std::vector<Cell>;
  struct Sheet {
    QString name;
    std::vector<Row> rows{};
  };
  static constexpr int MAX_SHEET_NAME_LENGTH = 31;

  // Its name is the wish as far as workbooks allow, with " (2)", " (3)" behind one that is taken.
  Sheet& addSheet(const QString& wish);
  bool isEmpty() const { return sheets_.empty(); }

  QByteArray generateExcel();  // throws when it cannot, as for more rows than a sheet takes
  // From another thread, while that runs.
  double progress() const { return progress_; }  // 0 to 1
  void cancel() { isCancelled_ = true; }         // it then returns nothing

 private:
  std::vector<Sheet> sheets_;
  std::atomic<double> progress_ = 0;
  std::atomic<bool> isCancelled_ = false;
};

}  // namespace sarvik
