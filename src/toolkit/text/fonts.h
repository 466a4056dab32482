#pragma once

#include <QFont>
#include <QStringList>

#include "toolkit/text/text_format.h"

namespace sarvik {

// The families that the device offers, and those that were added, sorted.
QStringList fontFamilies();
// Adds the fonts of a file for the life of the process; answers their families, none when it is no font.
QStringList addFont(const QByteArray& file);

// The font that a format is drawn with: the family of exactly that name when there is one, else a sans face
// that is always there. "Arial" and "ArialEmbedded" are Liberation Sans, whose widths stored layouts count
// on.
QFont fontOf(const TextFormat& format);

}  // namespace sarvik
