#pragma once

#include <QSizeF>

#include "toolkit/text/text_format.h"

namespace sarvik {

// Sizes of text that need no field and no display. A text field of such a text is 2 px larger on each side.
struct LineMetrics {
  double width = 0;
  double height = 0;
  double ascent = 0;  // from the top of the line to its baseline
};

LineMetrics measureLine(const QString& text, const TextFormat& format);  // as one line
QSizeF measureText(const QString& text, const TextFormat& format);       // with its line breaks
double wrappedHeight(const QString& text, const TextFormat& format, double width);

// The text as one line, or as much of it as stands before "..." within the width.
QString cutToWidth(const QString& text, const TextFormat& format, double width);

}  // namespace sarvik
