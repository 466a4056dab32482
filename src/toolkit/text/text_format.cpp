/*
 * Builds a text format from the styles of a host, handing the struct's own defaults along for
 * face, size and colour.
 */
#include "toolkit/text/text_format.h"

#include "toolkit/lengths.h"
#include "toolkit/styles/styles.h"

namespace sarvik {

static TextAlign toTextAlign(const QString& text) {
  if (text == QLatin1String("center")) return TextAlign::Center;
  if (text == QLatin1String("right")) return TextAlign::Right;
  if (text == QLatin1String("justify")) return TextAlign::Justify;
  // An empty or unknown word also ends up here.
  return TextAlign::Left;
}

TextFormat TextFormat::of(const IStyleClient& host) {
  TextFormat format;
  format.face = host.text("fontFamily"_n, format.face);
  format.size = host.number("fontSize"_n, format.size);
  format.color = host.color("color"_n, format.color);
  // Only this exact word makes text bold, so a weight written as "700" does not. Italic and
  // underline are compared in the same way.
  format.bold = host.text("fontWeight"_n) == QLatin1String("bold");
  format.italic = host.text("fontStyle"_n) == QLatin1String("italic");
  format.underline = host.text("textDecoration"_n) == QLatin1String("underline");
  format.kerning = host.flag("kerning"_n);
  format.align = toTextAlign(host.text("textAlign"_n));
  // Spacing, leading and indent each pass through a limit before they reach the sums of the
  // layout.
  format.letterSpacing = limitedLength(host.number("letterSpacing"_n), 1000);
  format.leading = limitedLength(host.number("leading"_n), 10000);
  format.indent = limitedLength(host.number("textIndent"_n), 10000);
  return format;
}

}  // namespace sarvik
