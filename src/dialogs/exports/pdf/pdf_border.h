#pragma once

#include "toolkit/pdf/pdf_document.h"

// What a report draws around its content, on the document's current page.
namespace sarvik::PdfBorder {

// Where the content goes.
QRectF roomInBorder(QSizeF page);
QRectF roomInPanel(QSizeF page);

void drawRect(PdfDocument& document, uint32_t color);  // over the whole page
void drawBorder(PdfDocument& document);
void drawPanel(PdfDocument& document, const QString& title, uint32_t color);
void drawLogo(PdfDocument& document);
void drawPageNumber(PdfDocument& document, size_t number, size_t count, uint32_t color);

}  // namespace sarvik::PdfBorder
