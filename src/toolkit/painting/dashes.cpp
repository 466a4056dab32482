/*
 * Turns the text of a dash pattern into lengths, and estimates how many dashes a pattern makes of
 * a path.
 */
#include "toolkit/painting/dashes.h"

#include <QRegularExpression>
#include <numeric>

#include "core/numbers.h"

namespace sarvik {

std::vector<double> parseDashes(const QString& pattern) {
  static const QRegularExpression divider(QStringLiteral("[\\s,]+"));
  std::vector<double> lengths;
  for (const QString& part : pattern.split(divider, Qt::SkipEmptyParts)) {
    const double length = textToNumber(part);
    if (!std::isfinite(length) || length < 0) return {};
    lengths.push_back(length);
  }
  if (std::accumulate(lengths.begin(), lengths.end(), 0.0) <= 0) return {};
  // Drawn and skipped lengths must pair up, so 5 2 1 becomes 5 2 1 5 2 1. The copy keeps the
  // inserted range valid while the vector grows.
  if (const auto once = lengths; once.size() % 2 == 1)
    lengths.insert(lengths.end(), once.begin(), once.end());
  return lengths;
}

double dashCount(const QPainterPath& path, const QList<qreal>& pattern, double width) {
  if (pattern.isEmpty()) return 0;
  double length = 0;
  // Curves count by their control points, a way never shorter than the curve, so the count errs
  // upwards.
  for (int i = 1; i < path.elementCount(); ++i)
    if (!path.elementAt(i).isMoveTo()) length += QLineF(path.elementAt(i - 1), path.elementAt(i)).length();
  const double period = std::accumulate(pattern.begin(), pattern.end(), 0.0) * (width > 0 ? width : 1);
  // A length of 100 with the pattern 3, 2 and a width of 2 has a period of 10, hence 10 dashes.
  return period > 0 ? length / period * double(pattern.size()) / 2 : 0;
}

}  // namespace sarvik
