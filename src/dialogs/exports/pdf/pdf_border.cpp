/*
 * Draws the frame, title, logo and page number of a report page and tells what room they leave for
 * the content. Drawing and room both start from frameOn, so a change to its margins moves them
 * together.
 */
#include "dialogs/exports/pdf/pdf_border.h"

#include <QFontMetricsF>

#include "runtime/settings/settings.h"
#include "toolkit/design/design.h"
#include "toolkit/design/logo_mark.h"
#include "toolkit/images/image_data.h"
#include "toolkit/text/font_face.h"

namespace sarvik::PdfBorder {

namespace {

constexpr double inset = 9, titleHeight = 28, fontSize = 16;
constexpr uint32_t lineColor = 0xCCCCCC;

QRectF frameOn(QSizeF page) {
  // A page of 595 by 842 gets a frame from (31, 20) to (564, 808). With the inset, the content has
  // 515 by 770, and 28 less in height under a title.
  return QRectF(QPointF(), page).adjusted(31, 20, -31, -34);
}

}  // namespace

QRectF roomInBorder(QSizeF page) {
  return frameOn(page).adjusted(inset, inset, -inset, -inset);
}

QRectF roomInPanel(QSizeF page) {
  return roomInBorder(page).adjusted(0, titleHeight, 0, 0);
}

void drawRect(PdfDocument& document, uint32_t color) {
  document.painter().fillRect(QRectF(QPointF(), document.pageSize()), toColor(color));
}

void drawBorder(PdfDocument& document) {
  QPainterPath frame;
  frame.addRoundedRect(frameOn(document.pageSize()), 4, 4);
  document.painter().strokePath(frame, QPen(toColor(lineColor), 0.5));
}

void drawPanel(PdfDocument& document, const QString& title, uint32_t color) {
  drawBorder(document);
  const QRectF frame = frameOn(document.pageSize());
  document.painter().fillRect(QRectF(frame.left(), frame.top() + titleHeight, frame.width(), 0.5),
                              toColor(lineColor));
  const TextFormat format{.size = fontSize, .color = color};
  const QFontMetricsF metrics(FontFace::of(format).font());
  document.addText(frame.topLeft() + QPointF(inset, 20),
                   metrics.elidedText(title.simplified(), Qt::ElideRight, frame.width() - 2 * inset), format);
}

void drawLogo(PdfDocument& document) {
  const QString mark = R"(<svg xmlns="http://www.w3.org/2000/svg" width="32" height="32">)" +
                       QString(Design::logoMark).arg(toColor(Design::accent).name()) + "</svg>";
  // The mark ends 2 above the page's lower edge and starts 27 above it, which is below the frame,
  // whose bottom is 34 above.
  const QRectF place(3, document.pageSize().height() - 27, 25, 25);
  ImageData::decode(mark.toUtf8())->paintDrawing(document.painter(), place);
  const bool isSarvik = SarvikSettings::sarvikName == u"Sarvik";  // with its name 84 points wide, else 61
  const TextFormat format{.size = isSarvik ? 17.0 : 11.0, .color = Design::accent, .bold = true};
  document.addText({place.right() + 4, place.center().y() + format.size * 0.36},
                   isSarvik ? "Sarvik" : "Orvalt", format);
}

void drawPageNumber(PdfDocument& document, size_t number, size_t count, uint32_t color) {
  const QSizeF page = document.pageSize();
  const TextFormat format{.size = fontSize, .color = color};
  const QString text = QStringLiteral("Page %1 of %2").arg(number).arg(count);
  // Texts up to 116 wide start at the same place, 120 from the right edge. Wider ones start
  // further left and so end 4 before the edge; a width that can't be measured counts as 0.
  const double room = std::max(120.0, FontFace::of(format).width(text, format).value_or(0) + 4);
  document.addText({page.width() - room, page.height() - 10}, text, format);
}

}  // namespace sarvik::PdfBorder
