/*
 * Paints a rounded, slightly translucent plate with the text centred in it.
 */
#include "media/component/media_placeholder.h"

#include <QPainter>

#include "core/class_info.h"
#include "toolkit/clips/clip_text.h"
#include "toolkit/design/design.h"

namespace sarvik {

KV_REGISTER(MediaPlaceholder, Node, "com.tolvane.sarvik.components.kvmedia");

void MediaPlaceholder::paint(QPainter& painter) const {
  // The inset of half a unit keeps the outline inside the bounds and on whole pixels.
  const QRectF area = drawnBounds().adjusted(0.5, 0.5, -0.5, -0.5);
  if (area.isEmpty()) return;
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(toColor(Design::outline, 0.5));
  painter.setBrush(toColor(Design::ground, 0.85));
  painter.drawRoundedRect(area, 4, 4);
  // Lower plates than this stay without text.
  if (area.height() >= 16)
    paintFitted(painter, area.adjusted(6, 0, -6, 0), text_,
                {.size = 12, .color = Design::muted, .align = TextAlign::Center});
}

}  // namespace sarvik
