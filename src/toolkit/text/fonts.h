#pragma once

#include <QFont>
#include <QStringList>

#include "toolkit/text/text_format.h"

namespace sarvik {

QStringList fontFamilies();  // that the device offers, sorted

// What a family is drawn with: itself when there is one of exactly that name, else a sans face that is always
// there. "Arial" and "ArialEmbedded" are Liberation Sans, whose widths stored layouts count on.
QString installedFamily(const QString& face);
int pixelSize(double size);  // fonts are drawn in whole pixels
QFont fontOf(const TextFormat& format);

}  // namespace sarvik
