/*
 * Writes sheets of cells into an xlsx file in a temporary folder and returns its bytes.
 * generateExcel() drives a WorkbookFile: beginSheet(), then addRow() for each row in order, and
 * finish() once at the end. Errors of the library become exceptions through requireWritten(). If
 * the work is cancelled or fails, the destructor closes the book and the folder goes with it.
 */
#include "platform/workbook.h"

#include <xlsxwriter.h>

#include <QFile>
#include <QRegularExpression>
#include <QTemporaryDir>
#include <cmath>

#include "core/calendar.h"
#include "core/error.h"

namespace sarvik {

namespace {

using WorkbookCell = ExcelSpreadSheetGenerator::Cell;

QString cutBetweenCharacters(const QString& text, qsizetype length) {
  // Lengths count UTF-16 units. If the cut would fall inside a surrogate pair, the whole pair is
  // dropped: three letters and an emoji, cut to 4, leave the three letters.
  return text.left(text.size() > length && text[length].isLowSurrogate() ? length - 1 : length);
}

void requireWritten(lxw_error error) {
  if (error == LXW_ERROR_WORKSHEET_INDEX_OUT_OF_RANGE)
    throw Error(QStringLiteral("There are more rows or columns than a sheet can hold."));
  if (error != LXW_NO_ERROR) throw Error(QString::fromUtf8(lxw_strerror(error)));
}

// Workbooks know no time zones: they count days by the clock on the wall.
double workbookDays(Date date, bool inUtc) {
  constexpr double daysBefore1970 = 25'569, latestDate = 8.64e15;
  // Written as a negation so that NaN fails as well; write() then leaves the cell empty.
  if (!(std::abs(date.time) <= latestDate)) return NAN;
  // Time 0 in UTC gives 25,569, and half a day later 25,569.5: the fraction is the time of day.
  return (date.time + (inUtc ? 0 : zoneOffset(date))) / dayLength + daysBefore1970;
}

// Rows go to the disk as they come, so they must come in order.
class WorkbookFile {
 public:
  WorkbookFile() {
    QByteArray folder = QFile::encodeName(folder_.path());
    lxw_workbook_options options{};
    // Keeps only the current row in memory, so a cell of an earlier row can no longer be written.
    options.constant_memory = true;
    options.tmpdir = folder.data();
    // book_ stays null if either the folder or the book cannot be made, and both are reported
    // alike.
    if (folder_.isValid()) book_ = workbook_new_opt(QFile::encodeName(path()).constData(), &options);
    if (!book_) requireWritten(LXW_ERROR_CREATING_TMPFILE);
    header_ = workbook_add_format(book_);
    format_set_bold(header_);
    format_set_bg_color(header_, 0xE8EDF1);
    date_ = workbook_add_format(book_);
    format_set_num_format(date_, "yyyy-mm-dd hh:mm:ss");
  }
  WorkbookFile(const WorkbookFile&) = delete;
  ~WorkbookFile() {
    if (book_) workbook_close(book_);  // nothing else closes the files of its sheets
  }

  void beginSheet(const ExcelSpreadSheetGenerator::Sheet& sheet) {
    constexpr double columnWidth = 22;
    sheet_ = workbook_add_worksheet(book_, sheet.name.toUtf8().constData());
    if (!sheet_) throw Error(QStringLiteral("The sheet \"%1\" could not be made.").arg(sheet.name));
    nextRow_ = 0;
    // The first row alone decides how many columns are widened. At least one is, since the last
    // index below is the count less one.
    const size_t columns = sheet.rows.empty() ? 1 : std::clamp<size_t>(sheet.rows[0].size(), 1, LXW_COL_MAX);
    worksheet_set_column(sheet_, 0, lxw_col_t(columns - 1), columnWidth, nullptr);
  }

  void addRow(const ExcelSpreadSheetGenerator::Row& row) {
    // Checked before the cast to lxw_col_t, whose 16 bits would turn column 65,536 into 0.
    if (row.size() > LXW_COL_MAX) requireWritten(LXW_ERROR_WORKSHEET_INDEX_OUT_OF_RANGE);
    for (size_t column = 0; column < row.size(); ++column)
      requireWritten(write(lxw_col_t(column), row[column]));
    ++nextRow_;
  }

  QByteArray finish() {
    // Closing also frees the book. book_ is null before the result is checked, so the destructor
    // does not close it again if this throws.
    requireWritten(workbook_close(std::exchange(book_, nullptr)));
    QFile file(path());
    if (!file.open(QFile::ReadOnly)) throw Error(file.errorString());
    return file.readAll();
  }

 private:
  QString path() const { return folder_.filePath(QStringLiteral("workbook.xlsx")); }

  lxw_error write(lxw_col_t column, const WorkbookCell& cell) {
    lxw_format* format = cell.attribute == WorkbookCell::HEADER_CELL ? header_ : nullptr;
    if (const auto* text = std::get_if<QString>(&cell.value)) {
      // Empty texts take no cell, not even a formatted one.
      if (text->isEmpty()) return LXW_NO_ERROR;
      constexpr int longestText = 32'767;
      const QByteArray bytes = cutBetweenCharacters(*text, longestText).toUtf8();
      return worksheet_write_string(sheet_, nextRow_, column, bytes.constData(), format);
    }
    const auto* date = std::get_if<Date>(&cell.value);
    const double number = date ? workbookDays(*date, cell.attribute == WorkbookCell::FORMAT_UTC_DATE)
                               : std::get<double>(cell.value);
    // A workbook cannot hold NaN or infinity as a number, so the cell stays empty.
    if (!std::isfinite(number)) return LXW_NO_ERROR;
    return worksheet_write_number(sheet_, nextRow_, column, number, date ? date_ : format);
  }

  QTemporaryDir folder_;
  lxw_workbook* book_ = nullptr;
  lxw_worksheet* sheet_ = nullptr;
  lxw_format *header_ = nullptr, *date_ = nullptr;
  lxw_row_t nextRow_ = 0;
};

}  // namespace

QString IExcelFileGenerator::generateSheetName(const QString& wish) const {
  static const QRegularExpression forbidden(QStringLiteral(R"([\[\]:*?/\\\p{Cc}]|^'|'$)"));
  // The cut comes before the replacement because it may leave an apostrophe at the end, which is
  // forbidden there. The four characters spared hold a counter such as " (2)".
  const QString base = cutBetweenCharacters(wish, MAX_SHEET_NAME_LENGTH - 4).replace(forbidden, "_");
  const auto isTaken = [this](const QString& name) {
    return std::ranges::any_of(
        sheets_, [&](const Sheet& sheet) { return sheet.name.compare(name, Qt::CaseInsensitive) == 0; });
  };
  QString name = base;
  // A second "Data" becomes "Data (2)", and "data" counts as the same name. From " (10)" on the
  // counter is longer, and a base of full length gives up a character for it.
  for (int count = 2; isTaken(name); ++count) {
    const QString counter = QStringLiteral(" (%1)").arg(count);
    name = cutBetweenCharacters(base, MAX_SHEET_NAME_LENGTH - counter.size()) + counter;
  }
  return name;
}

QByteArray ExcelSpreadSheetGenerator::generateExcel() {
  double total = 0, written = 0;
  for (const Sheet& sheet : sheets()) total += double(sheet.rows.size());
  WorkbookFile file;
  for (const Sheet& sheet : sheets()) {
    file.beginSheet(sheet);
    for (const Row& row : sheet.rows) {
      // Leaving here destroys `file`, which closes the unfinished book.
      if (isCancelled_) return {};
      file.addRow(row);
      // The third of four rows gives 0.75. It reaches 1 before finish() has packed the file.
      // Without rows the division is not reached.
      progress_ = ++written / total;
    }
  }
  return file.finish();
}

}  // namespace sarvik
