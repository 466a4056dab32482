#include "runtime/texts/csv_parser.h"

namespace sarvik {

namespace {

bool isBlankLine(const QStringList& row) {
  return row.size() == 1 && row[0].isEmpty();
}

bool isBlank(QChar c) {
  return c == u' ' || c == u'\t';
}

QString encodeField(const Value& value) {
  const QString text = value.isNone() ? QStringLiteral("") : value.toText();
  if (text.contains(u'"')) return u'"' + QString(text).replace(u'"', QStringLiteral("\"\"")) + u'"';
  const bool quoted =
      !text.isEmpty() && (isBlank(text.front()) || isBlank(text.back()) || text.contains(u',') ||
                          text.contains(u'\n') || text.contains(u'\r'));
  return quoted ? u'"' + text + u'"' : text;
}

}  // namespace

bool CsvReader::next(QStringList& row) {
  row.clear();
  while (at_ <= text_.size()) {
    row += field();
    if (at_++ == text_.size()) return !isBlankLine(row);
    if (text_[at_ - 1] == u',') continue;
    if (text_[at_ - 1] == u'\r' && text_.mid(at_, 1) == u"\n") ++at_;
    return true;
  }
  return false;
}

// Up to the next separator that does not stand between quotes, or to the end.
QString CsvReader::field() {
  const qsizetype begin = at_;
  qsizetype firstQuote = -1;
  qsizetype lastQuote = -1;
  int quotes = 0;
  for (; at_ < text_.size(); ++at_) {
    const QChar c = text_[at_];
    if (c == u'"') {
      if (quotes++ == 0) firstQuote = at_;
      lastQuote = at_;
    } else if (quotes % 2 == 0 && (c == u',' || c == u'\n' || c == u'\r')) {
      break;
    }
  }
  if (quotes == 0) return text_.sliced(begin, at_ - begin);
  if (quotes == 1) return QStringLiteral("\"");  // never closed
  const QString value = text_.sliced(firstQuote + 1, lastQuote - firstQuote - 1);
  return quotes > 2 ? QString(value).replace(QStringLiteral("\"\""), QStringLiteral("\"")) : value;
}

CsvTable CsvParser::parseCsv(const QString& text) {
  CsvTable table;
  CsvReader reader(text);
  for (QStringList row; reader.next(row);) table.push_back(row);
  return table;
}

std::vector<CsvTable> CsvParser::parseMultiCsv(const QString& text) {
  std::vector<CsvTable> tables;
  CsvTable table;
  CsvReader reader(text);
  for (QStringList row; reader.next(row);) {
    if (!isBlankLine(row))
      table.push_back(row);
    else if (!table.empty())
      tables.push_back(std::exchange(table, {}));
  }
  if (!table.empty()) tables.push_back(table);
  return tables;
}

QString CsvParser::encodeCSV(const std::vector<std::vector<Value>>& rows) {
  QString text = QStringLiteral("");
  for (const auto& row : rows) {
    for (size_t i = 0; i < row.size(); ++i) {
      if (i > 0) text += u',';
      text += encodeField(row[i]);
    }
    text += u'\n';
  }
  return text;
}

}  // namespace sarvik
