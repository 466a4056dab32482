/*
 * Draws a component from scratch on each display pass but keeps its text fields. updateDisplay
 * sets the count of used fields to zero and clears the drawing before it calls draw; each write
 * takes the next field, and those left over are removed. Calls to write therefore belong inside
 * draw.
 */
#include "toolkit/calendar/views/calendar_sheet.h"

#include "core/class_info.h"
#include "core/clock.h"
#include "platform/locale.h"
#include "toolkit/design/design.h"
#include "toolkit/text/text_metrics.h"

namespace sarvik {

KV_REGISTER(CalendarSheet, Component, "");

QString clockText(Date time) {
  return formatDate(time, DateStyle::None, DateStyle::Short);
}

double CalendarSheet::scaled(double length) const {
  constexpr double largest = 3;
  // Lengths only grow: at a factor of 0.8 a length of 60 stays 60, at 1.5 it becomes 90, and from
  // 3 on it stays at 180.
  const double factor = number("fontSize"_n) / Design::bodyFont;
  return factor > 1 ? std::round(length * std::min(factor, largest)) : length;
}

void CalendarSheet::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  usedTexts_ = 0;
  drawing().clear();
  drawing().fillRect(QRectF(QPointF(), size), 0, 0);
  draw(size);
  for (; texts_.size() > usedTexts_; texts_.pop_back()) removeChrome(texts_.back());
}

TextFormat CalendarSheet::format(double size, uint32_t color, TextAlign align) const {
  return {.face = TextFormat::of(*this).face, .size = scaled(size), .color = color, .align = align};
}

void CalendarSheet::write(const QString& text, const QRectF& line, const TextFormat& format) {
  if (usedTexts_ == texts_.size()) {
    texts_.emplace_back(addChrome(make<TextField>(), Layer::Behind))->setMouseEnabled(false);
  }
  TextField& field = *texts_[usedTexts_++];
  field.setFormat(format);
  field.setText(cutToWidth(text, format, line.width()));
  // The field is wider than the line by a margin on each side and moved left by one, so the text
  // itself begins at line.x().
  field.setWidth(line.width() + 2 * TextField::margin);
  field.setHeight(field.textHeight() + 2 * TextField::margin);
  field.setX(std::round(line.x() - TextField::margin));
  // Only the middle of the line counts here, so callers can pass a height of 0 to centre text on a
  // y.
  field.setY(std::round(line.center().y() - field.height() / 2));
}

void CalendarSheet::writeDayNumber(QDate day, QPointF center, double size, uint32_t color) {
  const bool isToday = day == dayOf({wallTime()});
  center = center.toPoint();
  if (isToday) {
    drawing().beginFill(Design::accent);
    drawing().circle(center.x(), center.y(), scaled(size) * 0.9);
    drawing().endFill();
  }
  write(QString::number(day.day()), {center.x() - scaled(size), center.y(), 2 * scaled(size), 0},
        format(size, isToday ? Design::surface : color, TextAlign::Center));
}

void CalendarSheet::drawHairline(const QRectF& rect, double alpha) {
  drawing().beginFill(Design::hairline, alpha);
  drawing().sharpRect(rect);
  drawing().endFill();
}

}  // namespace sarvik
