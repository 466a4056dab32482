/*
 * Measures and shortens text without a field. measureLine takes the quick way through FontFace and
 * sets a TextLayout only when that yields no width; measureText and cutToWidth build on it, while
 * wrappedHeight needs the layout every time.
 */
#include "toolkit/text/text_metrics.h"

#include "toolkit/text/font_face.h"
#include "toolkit/text/text_layout.h"

namespace sarvik {

LineMetrics measureLine(const QString& text, const TextFormat& format) {
  const FontFace& face = FontFace::of(format);
  if (const auto width = face.width(text, format))
    return {format.indent + *width, double(face.height()), double(face.ascent())};
  const TextLayout layout(QString(text).replace(QLatin1Char('\n'), QLatin1Char(' ')), format);
  return {layout.size().width(), layout.size().height(), layout.baseline()};
}

QSizeF measureText(const QString& text, const TextFormat& format) {
  // Starts one leading short because each line adds one: three lines of 14 with a leading of 2
  // give 46.
  QSizeF size(0, -format.leading);
  for (const QString& line : text.split(QLatin1Char('\n'))) {
    const LineMetrics metrics = measureLine(line, format);
    size = {std::max(size.width(), metrics.width), size.height() + metrics.height + format.leading};
  }
  return size;
}

double wrappedHeight(const QString& text, const TextFormat& format, double width) {
  return TextLayout(text, format, {}, width, true).size().height();
}

QString cutToWidth(const QString& text, const TextFormat& format, double width) {
  constexpr double hair = 0.01;  // the width went through scaling and back
  if (text.isEmpty() || measureLine(text, format).width <= width + hair) return text;
  const QString dots = QStringLiteral("...");
  // Halves the range between a count that fits and one that does not. Zero is never tried, so a
  // very narrow width still gives the dots.
  int fits = 0, tooLong = int(text.size());
  while (fits + 1 < tooLong) {
    const int middle = (fits + tooLong) / 2;
    (measureLine(text.left(middle) + dots, format).width <= width + hair ? fits : tooLong) = middle;
  }
  // Avoids leaving half of a surrogate pair before the dots.
  if (fits > 0 && text[fits - 1].isHighSurrogate()) --fits;
  return text.left(fits) + dots;
}

}  // namespace sarvik
