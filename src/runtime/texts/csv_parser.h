#pragma once

#include <QStringList>

#include "core/value.h"

namespace sarvik {

// Reads comma-separated text a row at a time, so that long texts can be read in slices. Nothing is malformed:
// what stands before the first and after the last quote of a field is left out.
class CsvReader {
 public:
  explicit CsvReader(const QString& text) : text_(text) {}

  bool next(QStringList& row);  // false at the end; an empty line is a row with one empty field

 private:
  QString field();

  const QString text_;
  qsizetype at_ = 0;
};

using CsvTable = std::vector<QStringList>;

namespace CsvParser {

CsvTable parseCsv(const QString& text);
std::vector<CsvTable> parseMultiCsv(const QString& text);  // tables are separated by empty lines
QString encodeCSV(const std::vector<std::vector<Value>>& rows);

}  // namespace CsvParser

}  // namespace sarvik
