#include "toolkit/calendar/views/event_renderer.h"

#include "core/class_info.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(EventRenderer, CalendarSheet, "");
KV_REGISTER(ModernDayEventRenderer, EventRenderer, "");

namespace {

constexpr double cardRadius = 4, cardBar = 3, cardIndent = 7, cardLine = 19, cardFont = 15;

}  // namespace

void EventRenderer::show(const Occurrence& occurrence, const QRectF& place) {
  occurrence_ = occurrence;
  setActualSize(place.width(), place.height());
  move(place.x(), place.y());
  invalidateDisplay();
}

void EventRenderer::drawCard(QSizeF size) {
  const ItemSetColors colors = itemSet()->itemSetColors();
  const bool isMark = size.height() < cardLine / 2;
  drawing().beginFill(isMark ? colors.accent : colors.ground);
  drawing().roundRect(QRectF(QPointF(), size), cardRadius);
  drawing().beginFill(colors.accent);
  if (!isMark) drawing().roundRect(QRectF(0, 0, cardBar, size.height()), {cardRadius, 0, 0, cardRadius});
  drawing().endFill();
}

void EventRenderer::draw(QSizeF size) {
  if (!itemSet()) return;
  drawCard(size);
  if (size.height() < cardLine || size.width() < 3 * cardLine) return;
  const QString text = QStringLiteral("%1 \u00B7 %2").arg(occurrence_.item->summary(), itemSet()->name());
  write(text, {cardIndent, 0, size.width() - cardIndent - 2, size.height()},
        format(cardFont, itemSet()->itemSetColors().text));
}

void ModernDayEventRenderer::draw(QSizeF size) {
  if (!itemSet()) return;
  drawCard(size);
  const TextFormat plain = format(cardFont, itemSet()->itemSetColors().text);
  TextFormat strong = plain;
  strong.bold = true;
  const double top = size.height() < 2 * cardLine ? (size.height() - cardLine) / 2 : hiddenHeight() + 4;
  QRectF line(cardIndent, top, size.width() - cardIndent - 1, cardLine);
  const auto fits = [&](const QString& text, const TextFormat& format) {
    return measureLine(text, format).width <= line.width();
  };
  // Some letters and dots say nothing: a narrow card goes by its colour.
  const auto add = [&](const QString& text, const TextFormat& format) {
    if (text.isEmpty() || line.top() < 0 || line.bottom() > size.height()) return;
    if (!fits(text, format) && line.width() < 3 * cardLine) return;
    write(text, line, format);
    line.translate(0, cardLine);
  };
  const Period& period = occurrence().period;
  const QString times = QStringLiteral("%1 \u2013 %2").arg(clockText(period.start), clockText(period.end));
  add(occurrence().item->summary(), strong);
  add(itemSet()->name(), plain);
  add(fits(times, plain) ? times : clockText(period.start), plain);
}

}  // namespace sarvik
