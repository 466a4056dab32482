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
  if (const auto once = lengths; once.size() % 2 == 1)
    lengths.insert(lengths.end(), once.begin(), once.end());
  return lengths;
}

}  // namespace sarvik
