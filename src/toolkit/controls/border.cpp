/*
 * Paints from back to front: shadow, ground with its frame, then the picture inside the frame. One
 * thickness rule serves the drawing, the metrics and the test whether a border is wanted, so the
 * three agree. The image node is chosen from the style in the commit pass and placed in the
 * display pass, which runs again when the picture reports "complete".
 */
#include "toolkit/controls/border.h"

#include "core/class_info.h"
#include "toolkit/images/image.h"

namespace sarvik {

KV_REGISTER(Border, Skin, "");

// The style "none" wins over any thickness, and a negative thickness counts as 0.
double frameThickness(const IStyleClient& styles) {
  return styles.text("borderStyle"_n) == QLatin1String("none")
             ? 0
             : std::max(0.0, styles.number("borderThickness"_n));
}

void drawFrame(Drawing& drawing, const QRectF& area, const IStyleClient& styles) {
  const double line = frameThickness(styles);
  const bool isFilled = !styles.getStyle("backgroundColor"_n).isNone();
  if (line > 0) drawing.lineStyle(line, styles.color("borderColor"_n), styles.number("borderAlpha"_n, 1));
  if (isFilled) drawing.beginFill(styles.color("backgroundColor"_n), styles.number("backgroundAlpha"_n, 1));
  // A stroke lies half on each side of its path, so the path moves in by half a line: 4 wide on an
  // area of 100, it runs from 2 to 98 and covers 0 to 100.
  const QRectF middle = area.adjusted(line / 2, line / 2, -line / 2, -line / 2);
  // The radius shrinks by the same half, which keeps the outer edge at cornerRadius: 8 with a line
  // of 4 gives a path of 6. At 0 or below the corners are square.
  if (const double radius = styles.number("cornerRadius"_n) - line / 2; radius > 0)
    drawing.roundRect(middle, radius);
  else
    drawing.rect(middle.x(), middle.y(), middle.width(), middle.height());
  drawing.endFill();
  drawing.noLine();
}

Border::Border() {
  setMouseEnabled(false);  // the container itself is hit where its border is drawn
}

bool Border::isWanted(const IStyleClient& styles) {
  return frameThickness(styles) > 0 || !styles.getStyle("backgroundColor"_n).isNone() ||
         !styles.getStyle("backgroundImage"_n).isNone() || styles.flag("dropShadowEnabled"_n);
}

Edges Border::metrics() const {
  const double line = frameThickness(*this);
  return {line, line, line, line};
}

// Whatever is drawn past the border's own size does not count as a hit.
bool Border::containsPoint(QPointF local) const {
  return QRectF(QPointF(), ownSize()).contains(local) && Skin::containsPoint(local);
}

void Border::commitProperties() {
  Skin::commitProperties();
  image_.show(*this, getStyle("backgroundImage"_n), QStringLiteral("backgroundImage"));
  if (image_.node())
    image_.node()->addEventListener("complete"_n, Listener(this, &Border::invalidateDisplay));
}

void Border::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  const QRectF area(QPointF(), size);
  const Edges line = metrics();
  drawing().clear();
  if (flag("dropShadowEnabled"_n)) drawing().shadow(area, number("cornerRadius"_n));
  drawGround(area);
  placeImage(area.adjusted(line.left, line.top, -line.right, -line.bottom));
}

// Pictures are repeated from the upper left corner, or stretched when backgroundSize is "100%".
void Border::placeImage(const QRectF& area) {
  image_.place(area);
  auto* image = dynamic_cast<Image*>(image_.node());
  if (!image) return;
  const bool isStretched = text("backgroundSize"_n) == QLatin1String("100%");
  image->setMaintainAspectRatio(false);
  // A repeated picture is painted into the border's own drawing below, so its node is hidden and
  // serves as the source of the bitmap.
  image->setVisible(isStretched);
  auto* bitmap = dynamic_cast<const Bitmap*>(image->content());
  if (isStretched || !bitmap || !bitmap->data()) return;
  // The shift starts the first tile inside the frame: at (2, 2) with a line of 2.
  drawing().beginImageFill(bitmap->data()->image(), QTransform::fromTranslate(area.x(), area.y()));
  drawing().rect(area.x(), area.y(), area.width(), area.height());
  drawing().endFill();
}

void Border::drawGround(const QRectF& area) {
  drawFrame(drawing(), area, *this);
}

}  // namespace sarvik
