#pragma once

#include "toolkit/calendar/views/item_editor.h"
#include "toolkit/text/text_field.h"

namespace sarvik {

// A part of a calendar that is drawn anew as a whole. Its texts are used again from one time to the next.
class CalendarSheet : public Component {
  KV_OBJECT(CalendarSheet)

 public:
  // A length of the design, grown by as much as "fontSize" exceeds the design's body font.
  double scaled(double length) const;

 protected:
  void updateDisplay(QSizeF size) override;
  virtual void draw(QSizeF size) = 0;  // on a cleared drawing

  TextFormat format(double size, uint32_t color, TextAlign align = TextAlign::Left) const;  // scales the size
  void write(const QString& text, const QRectF& line, const TextFormat& format);            // cut to the line
  void writeDayNumber(QDate day, QPointF center, double size, uint32_t color);  // today's on a disc
  void drawHairline(const QRectF& rect, double alpha = 1);

 private:
  std::vector<Ref<TextField>> texts_;
  size_t usedTexts_ = 0;
};

QString clockText(Date time);  // as the locale writes it

}  // namespace sarvik
