/*
 * Reckons from sizes alone where a label's text and picture stand. place() aligns the two as one
 * group, sized by groupSize(), then sets each part inside it. textScaleFor() shrinks a lone text
 * that isTight() finds too wide. The caller fills in the sizes and the alignment word first.
 */
#include "px/labels/label_layout.h"

#include "px/px_enumerations.h"

namespace sarvik {

static constexpr double besideText = 6;

// Text 40 by 16, a picture 16 by 16 and a gap of 4 side by side give 46 + 16 + 4 = 66 by 16. The
// gap counts even beside an empty part, so place() then passes 0.
QSizeF LabelLayout::groupSize(double gap) const {
  const QSizeF part(text.width() > 0 ? text.width() + besideText : 0, text.height());
  const QSizeF larger = part.expandedTo(picture), sum = part + picture + QSizeF(gap, gap);
  if (textToIconAlign == T2I_CENTER) return larger;
  if (textToIconAlign == T2I_LEFT || textToIconAlign == T2I_RIGHT) return {sum.width(), larger.height()};
  return {larger.width(), sum.height()};
}

bool LabelLayout::isTight(double width) const {
  return width > 0 && !text.isEmpty() && picture.isEmpty() && text.width() + besideText > width;
}

double LabelLayout::textScaleFor(double width) const {
  constexpr double least = 0.5;
  // For a text 40 wide, width 30 gives 0.75 and width 10 stops at 0.5; width 44 is tight too, yet
  // stays at 1.
  return isTight(width) ? std::clamp(width / text.width(), least, 1.0) : 1;
}

LabelLayout::Places LabelLayout::place(const QRectF& client, const QString& halign, const QString& valign,
                                       double gap) const {
  if (text.isEmpty() || picture.width() <= 0) gap = 0;
  QRectF group(QPointF(), groupSize(gap));
  group.moveCenter(client.center());
  if (halign == PxHAlign::HALIGN_LEFT) group.moveLeft(client.left());
  if (halign == PxHAlign::HALIGN_RIGHT) group.moveRight(client.right());
  if (valign == PxVAlign::VALIGN_TOP) group.moveTop(client.top());
  if (valign == PxVAlign::VALIGN_BOTTOM) group.moveBottom(client.bottom());

  // Both parts start centred, and each branch moves them along one axis only.
  const auto centred = [&](QSizeF size) { return group.center() - QPointF(size.width(), size.height()) / 2; };
  Places places{centred(text), centred(picture)};
  if (textToIconAlign == T2I_LEFT) {
    places.text.rx() = group.left();
    places.picture.rx() = group.left() + text.width() + gap;
  } else if (textToIconAlign == T2I_RIGHT) {
    places.picture.rx() = group.left();
    places.text.rx() = group.left() + picture.width() + gap;
  } else if (textToIconAlign == T2I_TOP) {
    places.text.ry() = group.top();
    places.picture.ry() = group.top() + text.height() + gap;
  } else if (textToIconAlign != T2I_CENTER) {
    places.picture.ry() = group.top();
    places.text.ry() = group.top() + picture.height() + gap;
  }
  return places;
}

}  // namespace sarvik
