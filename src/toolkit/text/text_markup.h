#pragma once

#include <vector>

#include "toolkit/text/text_format.h"

namespace sarvik {

// Characters of one look within a text.
struct TextRun {
  int start = 0;
  int length = 0;
  TextFormat format;
  QString link;  // the address that it leads to
};

struct MarkedText {
  QString text;
  std::vector<TextRun> runs;
};

// Reads the small markup of tips, help and change logs: b, i, u, br, p, li, a (href), font (color, face,
// size) in any letter case, and character references; a line feed is a break. Anything else is literal text.
// Whoever puts values into markup escapes them (`toHtmlEscaped`).
MarkedText readMarkup(const QString& markup, const TextFormat& format);

// Reads the rich text that documents store: the same, with the alignment of paragraphs, empty ones too, and
// the letter spacing of fonts. Other tags are skipped and their text is kept.
MarkedText readRichText(const QString& markup, const TextFormat& format);

inline constexpr QStringView listBullet = u"\u2022 ";  // begins the text of a list item

}  // namespace sarvik
