/*
 * Lays out a table with columns of equal width and writes it page by page. Cells are broken into
 * lines when their row is made, which settles its height; endOfPage() and write() both go by these
 * heights. A caller continues with the row that endOfPage() returns, and has to give it the height
 * of the room it writes into.
 */
#include "toolkit/pdf/pdf_table.h"

#include <QTextLayout>

#include "toolkit/pdf/pdf_document.h"
#include "toolkit/text/font_face.h"

namespace sarvik {

namespace {

constexpr double cellPadding = 3, cellLineHeight = 12;
constexpr int mostCellLines = 16;  // a row must fit on the smallest page
constexpr uint32_t headerGround = 0xCCCCCC, rowGround = 0xFFFFFF, cellBorder = 0xAAAAAA;

TextFormat cellFormat() {
  return {.size = 10};
}

QString brokenIntoLines(const QString& text, double width) {
  const FontFace& face = FontFace::of(cellFormat());
  // A text whose width the face cannot tell counts as too wide and goes through the layout.
  if (face.width(text, cellFormat()).value_or(INFINITY) <= width) return text;
  // The layout breaks at line separators, not at '\n'. One character replaces one, so its
  // positions also hold in `text`.
  QTextLayout layout(QString(text).replace(u'\n', QChar::LineSeparator), face.font());
  QTextOption option;
  option.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
  layout.setTextOption(option);
  layout.beginLayout();
  QStringList lines;
  for (QTextLine line = layout.createLine(); line.isValid(); line = layout.createLine()) {
    line.setLineWidth(width);
    lines += text.mid(line.textStart(), line.textLength()).trimmed();
    if (lines.size() <= mostCellLines) continue;
    // The line after the sixteenth becomes the ellipsis, so a cell cut here has 17 lines and needs
    // 17 * 12 + 6 = 210 points.
    lines.back() = u'…';
    break;
  }
  layout.endLayout();
  return lines.join(u'\n');
}

}  // namespace

// rowOf() already reads columnWidth_ while header_ is made, so the width has to be initialised
// first.
PdfTable::PdfTable(const QStringList& header, double width)
    : columnWidth_(width / double(header.size())), header_(rowOf(header)) {}

PdfTable::Row PdfTable::rowOf(const QStringList& cells) const {
  Row row;
  for (const QString& cell : cells) {
    row.cells += brokenIntoLines(cell, columnWidth_ - 2 * cellPadding);
    const auto lines = double(row.cells.back().count(u'\n') + 1);
    // The tallest cell decides: with cells of one and three lines the row is 3 * 12 + 6 = 42 high.
    row.height = std::max(row.height, lines * cellLineHeight + 2 * cellPadding);
  }
  return row;
}

size_t PdfTable::endOfPage(size_t first, double height) const {
  double left = height - header_.height;
  for (size_t index = first; index < rows_.size(); ++index) {
    left -= rows_[index].height;
    // The first row is taken even if it is too high, or the pages would never advance. With a
    // height of 100 and a header of 18, rows of 30 leave 52, 22 and -8, so two of them fit.
    if (left < 0 && index > first) return index;
  }
  return rows_.size();
}

void PdfTable::write(PdfDocument& document, size_t first, const QRectF& room) const {
  writeRow(document, header_, room.topLeft(), headerGround);
  double top = room.top() + header_.height;
  for (size_t index = first, end = endOfPage(first, room.height()); index < end; ++index) {
    writeRow(document, rows_[index], {room.left(), top}, rowGround);
    top += rows_[index].height;
  }
}

void PdfTable::writeRow(PdfDocument& document, const Row& row, QPointF corner, uint32_t ground) const {
  QPainter& painter = document.painter();
  const TextFormat format = cellFormat();
  for (const QString& cell : row.cells) {
    // Set again for each cell, because addText() changes the pen to the colour of the text.
    painter.setPen(QPen(toColor(cellBorder), 0.5));
    painter.setBrush(toColor(ground));
    painter.drawRect(QRectF(corner, QSizeF(columnWidth_, row.height)));
    QPointF baseline = corner + QPointF(cellPadding, cellPadding + format.size - 0.5);
    for (const QString& line : cell.split(u'\n')) {
      document.addText(baseline, line, format);
      baseline.ry() += cellLineHeight;
    }
    corner.rx() += columnWidth_;
  }
}

}  // namespace sarvik
