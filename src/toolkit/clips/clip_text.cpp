/*
 * Fits text by measuring it at its own font size and scaling the painter, so the font keeps its
 * size.
 */
#include "toolkit/clips/clip_text.h"

#include <QFontMetricsF>
#include <QPainter>

#include "core/class_info.h"
#include "toolkit/text/fonts.h"

namespace sarvik {

KV_REGISTER(ClipText, Node, "").method("setText", &ClipText::setText);

void paintFitted(QPainter& painter, const QRectF& box, const QString& text, const TextFormat& format) {
  constexpr int mostCharacters = 200;
  if (text.isEmpty() || box.isEmpty()) return;
  QFont font = fontOf(format);
  font.setHintingPreference(QFont::PreferNoHinting);
  const QFontMetricsF metrics(font);
  // The line may be twice as wide as the box, because scaling halves it at most. In a box of 100,
  // text 150 wide is drawn at 2/3, and text 300 wide is first cut to 200 or less.
  const QString line =
      metrics.elidedText(text.left(mostCharacters).simplified(), Qt::ElideRight, 2 * box.width());
  const double natural = metrics.horizontalAdvance(line),
               scale = std::min(1.0, box.width() / std::max(natural, 1.0));
  const double share = format.align == TextAlign::Center ? 0.5 : format.align == TextAlign::Right ? 1 : 0;
  painter.save();
  painter.translate(box.left() + (box.width() - natural * scale) * share, box.center().y());
  painter.scale(scale, scale);
  painter.setFont(font);
  painter.setPen(toColor(format.color));
  painter.drawText(QPointF(0, metrics.capHeight() / 2), line);
  painter.restore();
}

}  // namespace sarvik
