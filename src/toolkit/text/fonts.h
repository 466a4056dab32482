#pragma once

#include <QFont>
#include <QStringList>

#include "toolkit/text/text_format.h"

namespace sarvik {

// The families that the device offers, and those that were added, sorted.
QStringList fontFamilies();
// Adds the fonts of a file for the life of the process; returns their families, none when it holds no font.
QStringList addFont(const QByteArray& file);

// What a family is drawn with: itself when there is one of exactly that name, else a sans face that is always
// there. "Arial" and "ArialEmbedded" are Liberation Sans, whose widths stored layouts count on.
QString installedFamily(const QString& face);
int pixelSize(double size);  // fonts are drawn in whole pixels
QFont fontOf(const TextFormat& format);

}  // namespace sarvik
