#pragma once

#include "toolkit/text/text_markup.h"

namespace sarvik {

// What one character of a rich text looks like. A paragraph is aligned as its first character says.
struct TextLook {
  TextFormat format;
  QString link;
  friend bool operator==(const TextLook&, const TextLook&) = default;
};

// Between runs, which leave out what has the base format, and one look for each character.
std::vector<TextLook> looksOf(const std::vector<TextRun>& runs, int length, const TextFormat& base);
std::vector<TextRun> runsOf(const std::vector<TextLook>& looks, const TextFormat& base);

// What readRichText() reads back; it says only what differs from the base format.
QString writeRichText(const QString& text, const std::vector<TextLook>& looks, const TextFormat& base);

}  // namespace sarvik
