#pragma once

#include <QPainterPath>
#include <QString>
#include <vector>

namespace sarvik {

// A dash pattern as texts give it, for Drawing::lineDashes: lengths in pixels, drawn and skipped in turn,
// divided by blanks or commas. An odd list runs twice. Empty, which draws a solid line, for a pattern without
// length or with anything but numbers from 0 up.
std::vector<double> parseDashes(const QString& pattern);

// How many dashes a pen's pattern, which counts in widths of the line, makes of a path at most.
double dashCount(const QPainterPath& path, const QList<qreal>& pattern, double width);

}  // namespace sarvik
