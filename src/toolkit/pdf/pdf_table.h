#pragma once

#include <QRectF>
#include <QStringList>
#include <vector>

namespace sarvik {

class PdfDocument;

// Texts in columns of equal width that flow over pages, under a header on each. Long ones take several lines.
class PdfTable {
 public:
  PdfTable(const QStringList& header, double width);

  void addRow(const QStringList& cells) { rows_.push_back(rowOf(cells)); }
  size_t rowCount() const { return rows_.size(); }

  // Where the rows end that fit into that height from `first` on; one always does.
  size_t endOfPage(size_t first, double height) const;
  void write(PdfDocument& document, size_t first, const QRectF& room) const;  // those rows

 private:
  struct Row {
    QStringList cells;  // with their lines broken
    double height = 0;
  };
  Row rowOf(const QStringList& cells) const;
  void writeRow(PdfDocument& document, const Row& row, QPointF corner, uint32_t ground) const;

  double columnWidth_;
  Row header_;
  std::vector<Row> rows_;
};

}  // namespace sarvik
