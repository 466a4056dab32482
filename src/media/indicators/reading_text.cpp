/*
 * Shortens the number in front of the first space for painting and keeps what follows, while the
 * stored text stays whole.
 */
#include "media/indicators/reading_text.h"

namespace sarvik {

QString ReadingText::paintedText() const {
  constexpr int longestNumber = 7, digits = 4;
  const QString written = text().section(u' ', 0, 0);
  if (written == u"NaN") return QStringLiteral("–") + text().sliced(written.size());
  // Numbers without a point are left alone, whatever their length.
  if (written.size() <= longestNumber || !written.contains(u'.')) return text();
  const double number = written.toDouble();
  // 12.345678 becomes 12.35 and 1234.5678 becomes 1235; four digits would turn 12345.67 into
  // 12350.
  const double rounded =
      std::abs(number) >= 1000 ? std::round(number) : QString::number(number, 'g', digits).toDouble();
  return Value(rounded).toText() + text().sliced(written.size());
}

}  // namespace sarvik
