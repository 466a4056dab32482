/*
 * Builds a PDF file in memory, one page after another. The first addPage() starts the painter, so
 * it has to come before anything is drawn, and finish() ends it and collects the bytes. An update
 * is then appended to the finished file, which makes it open on its first page as a whole.
 */
#include "toolkit/pdf/pdf_document.h"

#include <QRegularExpression>

#include "core/error.h"
#include "toolkit/painting/tree_painter.h"
#include "toolkit/text/font_face.h"

namespace sarvik {

namespace {

constexpr std::pair<const char*, QPageSize::PageSizeId> pageSizes[] = {
    {"A3", QPageSize::A3},         {"A4", QPageSize::A4},       {"A5", QPageSize::A5},
    {"Letter", QPageSize::Letter}, {"Legal", QPageSize::Legal}, {"Tabloid", QPageSize::Tabloid}};

QByteArray numberAfterLast(const QByteArray& file, const QByteArray& keyword) {
  static const QRegularExpression number(QStringLiteral("\\d+"));
  // Looks no further than 40 bytes from the start of the keyword. The result is empty when the
  // keyword or a number after it is missing.
  const qsizetype place = file.lastIndexOf(keyword);
  return place < 0 ? QByteArray()
                   : number.match(QString::fromLatin1(file.mid(place, 40))).captured().toLatin1();
}

// The writer knows no viewing preferences, so they follow as an update: a new catalogue, and its own trailer.
void askForWholePages(QByteArray& file) {
  // The trailer's size is one more than the highest object number, so it is the next free one:
  // with /Size 57 the new catalogue becomes object 57 and the new size is 58.
  const QByteArray count = numberAfterLast(file, "/Size "), info = numberAfterLast(file, "/Info ");
  const QByteArray before = numberAfterLast(file, "startxref"), firstPage = numberAfterLast(file, "/Kids");
  const QByteArray pages = numberAfterLast(file.left(file.indexOf("/Type /Catalog") + 60), "/Pages ");
  // The file then stays as it was written, only without the wish for whole pages.
  if (count.isEmpty() || info.isEmpty() || before.isEmpty() || firstPage.isEmpty() || pages.isEmpty()) return;

  // The catalogue's offset, taken before it is appended. Entries of the table have a fixed length,
  // so 48213 is written as 0000048213.
  const QByteArray catalogue = QByteArray::number(file.size()).rightJustified(10, '0');
  file += count + " 0 obj\n<< /Type /Catalog /Pages " + pages + " 0 R /PageLayout /SinglePage /OpenAction [" +
          firstPage + " 0 R /Fit] >>\nendobj\n";
  const QByteArray references = QByteArray::number(file.size());
  // /Prev leads to the older table, where readers find all the other objects.
  file += "xref\n" + count + " 1\n" + catalogue + " 00000 n \ntrailer\n<< /Size " +
          QByteArray::number(count.toLongLong() + 1) + " /Info " + info + " 0 R /Root " + count +
          " 0 R /Prev " + before + " >>\nstartxref\n" + references + "\n%%EOF\n";
}

}  // namespace

QStringList PdfDocument::sizeNames() {
  QStringList names;
  for (const auto& size : pageSizes) names += size.first;
  return names;
}

QPageSize PdfDocument::sizeNamed(const QString& name) {
  // sizeNames() keeps the order of the table, so the index fits both. Case counts: "letter" is not
  // found and gives A4.
  const qsizetype index = sizeNames().indexOf(name);
  return QPageSize(index < 0 ? QPageSize::A4 : pageSizes[index].second);
}

PdfDocument::PdfDocument(const QString& sizeName, QPageLayout::Orientation orientation,
                         const QString& title) {
  file_.open(QBuffer::WriteOnly);
  // At 72 dots per inch a unit of the painter is a point, and without margins its origin is the
  // corner of the page.
  writer_.setResolution(72);
  writer_.setPageLayout({sizeNamed(sizeName), orientation, {}});
  writer_.setTitle(title);
}

void PdfDocument::addPage() {
  if (!(painter_.isActive() ? writer_.newPage() : painter_.begin(&writer_)))
    throw Error(QStringLiteral("A page could not be added"));
  painter_.setRenderHints(QPainter::Antialiasing | QPainter::LosslessImageRendering);
}

void PdfDocument::addText(QPointF baseline, const QString& text, const TextFormat& format) {
  const FontFace& face = FontFace::of(format);
  painter_.setPen(toColor(format.color));
  // A face without a width for this text leaves it to Qt, which draws with the face's font and the
  // pen set above.
  if (face.width(text, format)) return face.paint(painter_, baseline, text, format);
  painter_.setFont(face.font());
  painter_.drawText(baseline, text);
}

void PdfDocument::addComponent(const Node& node, const QRectF& room) {
  const QSizeF size = node.ownSize();
  if (size.isEmpty()) return;
  // A component of 400 by 100 in a room of 200 by 200 gets the scale 0.5 and stands as 200 by 50
  // in the middle. The 1.0 keeps small ones from being enlarged.
  const double scale = std::min({1.0, room.width() / size.width(), room.height() / size.height()});
  QRectF place(QPointF(), size * scale);
  place.moveCenter(room.center());
  painter_.save();
  painter_.setClipRect(place);
  painter_.translate(place.topLeft());
  painter_.scale(scale, scale);
  TreePainter::paintOnPage(painter_, node, place);
  painter_.restore();
}

QByteArray PdfDocument::finish() {
  // The writer completes the file only when the painter ends, so the buffer is read after that.
  if (!painter_.end()) throw Error(QStringLiteral("The document could not be written"));
  QByteArray file = file_.data();
  askForWholePages(file);
  return file;
}

}  // namespace sarvik
