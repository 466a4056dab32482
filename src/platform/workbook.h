#pragma once

#include <QString>
#include <atomic>
#include <variant>
#include <vector>

#include "core/value.h"

namespace sarvik {

// The sheets of a workbook, and the file of them. It holds no Object, so any thread may write it.
class IExcelFileGenerator {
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

  virtual ~IExcelFileGenerator() = default;

  // The wish as far as workbooks allow, with " (2)", " (3)" behind one that is taken.
  QString generateSheetName(const QString& wish) const;
  Sheet& addSheet(const QString& wish) { return sheets_.emplace_back(Sheet{generateSheetName(wish)}); }
  const std::vector<Sheet>& sheets() const { return sheets_; }

  virtual QByteArray generateExcel() = 0;  // throws when it cannot, as for more rows than a sheet takes
  // From another thread, while that runs.
  virtual double progress() const = 0;  // 0 to 1
  virtual void cancel() = 0;            // it then returns nothing

 private:
  std::vector<Sheet> sheets_;
};

// Writes ".xlsx".
class ExcelSpreadSheetGenerator : public IExcelFileGenerator {
 public:
  QByteArray generateExcel() override;
  double progress() const override { return progress_; }
  void cancel() override { isCancelled_ = true; }

 private:
  std::atomic<double> progress_ = 0;
  std::atomic<bool> isCancelled_ = false;
};

}  // namespace sarvik
