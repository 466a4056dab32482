/*
 * Draws one occurrence as a rounded card in the colours of its item set. show stores the
 * occurrence and its place and asks for a display pass, in which draw paints the card and then the
 * text there is room for. The plain renderer puts summary and set name on one line;
 * ModernDayEventRenderer stacks summary, name and times. Without an item set the card stays empty.
 */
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
  // Asked for even when the size stays the same, since a reused renderer may now hold another
  // occurrence.
  invalidateDisplay();
}

void EventRenderer::drawCard(QSizeF size) {
  const ItemSetColors colors = itemSet()->itemSetColors();
  // A card lower than 9.5 is filled with the accent colour as a whole and gets no bar.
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
  // At normal type size, text needs a card at least 19 high and 57 wide.
  if (size.height() < scaled(cardLine) || size.width() < 3 * scaled(cardLine)) return;
  const QString text = QStringLiteral("%1 \u00B7 %2").arg(occurrence_.item->summary(), itemSet()->name());
  const QRectF line(cardIndent, 0, size.width() - cardIndent - 2, size.height());
  const TextFormat plain = format(cardFont, itemSet()->itemSetColors().text);
  // Where larger type leaves no room for the set's name, the colour tells it.
  const bool dropsName = plain.size > cardFont && measureLine(text, plain).width > line.width();
  write(dropsName ? occurrence_.item->summary() : text, line, plain);
}

void ModernDayEventRenderer::draw(QSizeF size) {
  if (!itemSet()) return;
  drawCard(size);
  const TextFormat plain = format(cardFont, itemSet()->itemSetColors().text);
  TextFormat strong = plain;
  strong.bold = true;
  const double pitch = scaled(cardLine);
  // A card of less than two lines centres its only line: at a height of 30 that is (30 - 19) / 2 =
  // 5.5. A higher one starts below the part that is scrolled away.
  const double top = size.height() < 2 * pitch ? (size.height() - pitch) / 2 : hiddenHeight() + 4;
  QRectF line(cardIndent, top, size.width() - cardIndent - 1, pitch);
  const auto fits = [&](const QString& text, const TextFormat& format) {
    return measureLine(text, format).width <= line.width();
  };
  // Some letters and dots say nothing: a narrow card goes by its colour.
  const auto add = [&](const QString& text, const TextFormat& format) {
    // A text that is left out does not move the line, so a later one can still take its place.
    if (text.isEmpty() || line.top() < 0 || line.bottom() > size.height()) return;
    if (!fits(text, format) && line.width() < 3 * pitch) return;
    write(text, line, format);
    line.translate(0, pitch);
  };
  const Period& period = occurrence().period;
  const QString times = QStringLiteral("%1 \u2013 %2").arg(clockText(period.start), clockText(period.end));
  add(occurrence().item->summary(), strong);
  // A name that would be cut takes a line a word, or else keeps the design's size.
  const QString name = itemSet()->name();
  const QStringList words = name.split(u' ');
  if (fits(name, plain)) {
    add(name, plain);
  } else if (line.top() + words.size() * pitch <= size.height() &&
             std::ranges::all_of(words, [&](const QString& word) { return fits(word, plain); })) {
    for (const QString& word : words) add(word, plain);
  } else {
    TextFormat small = plain;
    small.size = cardFont;
    add(name, small);
  }
  add(fits(times, plain) ? times : clockText(period.start), plain);
}

}  // namespace sarvik
