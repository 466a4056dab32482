/*
 * Paints one side of a border, the side being given by the component's name. Types with a strip
 * are filled with the brush, whole or in dashes; the relief types are drawn as lines in a light
 * and a dark colour. The setters mark what changed, commitProperties then settles the width and
 * takes the brush in as a hidden child, and updateDisplay chooses the way of painting.
 */
#include "px/brushes/px_border_side_skin.h"

#include "core/class_info.h"
#include "core/error.h"

namespace sarvik {

KV_REGISTER(PxBorderSideSkin, Component, "com.tolvane.px.components.gx")
    .element("gx", "PxBorderSideSkin")
    .property("borderType", &PxBorderSideSkin::borderType, &PxBorderSideSkin::setBorderType)
    .property("borderWidth", &PxBorderSideSkin::borderWidth, &PxBorderSideSkin::setBorderWidth)
    .property("brush", &PxBorderSideSkin::brush, &PxBorderSideSkin::setBrush);

void PxBorderSideSkin::setBorderType(int type) {
  // Marked even for an unchanged type, so setting GROOVE again brings a width of 5 back to 2 at
  // the next commit.
  typeChanged_ = true;
  invalidateProperties();
  assign(type_, type, "borderType"_n, [this] { invalidateDisplay(); });
}

void PxBorderSideSkin::setBorderWidth(double width) {
  assign(width_, width, "borderWidth"_n, [this] { invalidateDisplay(); });
}

void PxBorderSideSkin::setBrush(const Ref<PxBackgroundSkin>& brush) {
  const Listener listener(this, &PxBorderSideSkin::brushChanged);
  // Unfollowing first keeps a brush that is set twice from being followed twice.
  if (brush_) brush_->unfollow(listener);
  if (brush_ != brush) removeChrome(brush_);
  if (brush) brush->follow(listener);
  brushChanged();
  assign(brush_, brush, "brush"_n);
}

void PxBorderSideSkin::brushChanged() {
  brushChanged_ = true;
  invalidateProperties();
  invalidateDisplay();
}

void PxBorderSideSkin::commitProperties() {
  Component::commitProperties();
  if (std::exchange(typeChanged_, false)) commitType();
  if (!std::exchange(brushChanged_, false)) return;
  // The strip is released for painting here, after a brush change while the type has a strip;
  // commitType withdraws it for other types.
  stripIsPainted_ = hasStrip();
  // A brush loads its picture only on the display.
  if (brush_ && !brush_->parent()) addChrome(brush_)->setVisible(false);
}

// Types without a strip have fixed widths: 2 for the double lines, 1 for the single ones, 0 for
// the rest. A strip keeps the width it was given.
void PxBorderSideSkin::commitType() {
  if (hasStrip()) return;
  stripIsPainted_ = false;
  if (type_ == GROOVE || type_ == RIDGE)
    setBorderWidth(2);
  else
    setBorderWidth(type_ == INSET || type_ == OUTSET ? 1 : 0);
}

PxBorderSideSkin::Side PxBorderSideSkin::side() const {
  // The position in names becomes the Side, which also indexes the line tables in drawRelief, so
  // their orders must agree: left, right, top, bottom.
  const auto found = std::find(names.begin(), names.end(), name());
  if (found == names.end()) throw Error(QStringLiteral("Invalid side"));
  return Side(found - names.begin());
}

void PxBorderSideSkin::updateDisplay(QSizeF size) {
  Component::updateDisplay(size);
  if (hasDrawing()) drawing().clear();
  if (size.isEmpty()) return;
  if (hasStrip())
    drawStrip(size);
  else if (type_ >= GROOVE && type_ <= OUTSET)
    drawRelief(size);
}

// A linear gradient runs along the strip on every side.
QRectF PxBorderSideSkin::beginStrip(const QRectF& strip, bool upright) {
  const auto* linear = dynamic_cast<LinearGradient*>(brush_->fill());
  if (!linear || !upright) return brush_->begin(drawing(), strip, true);
  // Turned on a copy, because the brush's own fill must keep its angle, and a change to it would
  // be reported back here as a brush change.
  const Ref<LinearGradient> turned = static_cast<LinearGradient*>(linear->copy().get());
  turned->setAngle(linear->angle() - 90);
  turned->begin(drawing(), strip);
  return strip;
}

void PxBorderSideSkin::drawStrip(QSizeF size) {
  const Side side = this->side();
  // Written as a negation so that a width of NaN is turned away too.
  if (!brush_ || !stripIsPainted_ || !(width_ > 0)) return;
  const bool upright = side == Left || side == Right;
  // The far sides stand one pixel out.
  const QRectF strip(side == Right ? size.width() - width_ + 1 : 0,
                     side == Bottom ? size.height() - width_ + 1 : 0, upright ? width_ : size.width(),
                     upright ? size.height() : width_);
  const QRectF covered = beginStrip(strip, upright);
  const double length = upright ? strip.height() : strip.width();
  const double dash = type_ == SOLID ? length : width_ * (type_ == DASHED ? 8 : 2);
  constexpr double mostDashes = 10000;
  // For DASHED with a width of 2, a dash is 16 and the period 20, so a length of 50 gets dashes at
  // 0, 20 and 40, the last cut off at 50. The lower bounds keep the step from being 0 and the
  // number of dashes near 10000 at most.
  const double period = std::max({std::floor(dash + 2 * width_), 1.0, length / mostDashes});
  // Rounding down can make the period shorter than the dash; the larger of the two keeps pieces
  // from overlapping and a solid strip in one piece.
  for (double start = 0; start < length; start += std::max(period, dash)) {
    const QRectF piece =
        covered & (upright ? QRectF(strip.x(), start, width_, dash) : QRectF(start, strip.y(), dash, width_));
    if (!piece.isEmpty()) drawing().rect(piece.x(), piece.y(), piece.width(), piece.height());
  }
  drawing().endFill();
}

void PxBorderSideSkin::drawRelief(QSizeF size) {
  const double w = size.width(), h = size.height();
  const Side side = this->side();
  // From the first pixel to the last.
  const auto line = [this](const QLineF& pixels, bool light) {
    drawing().fillRect(QRectF(pixels.p1(), pixels.p2() + QPointF(1, 1)),
                       light ? controlHighlight : controlShadow);
  };
  // Two neighbouring lines of opposite shade: RIDGE has the first one light, GROOVE the second.
  if (type_ == GROOVE || type_ == RIDGE) {
    const QLineF first[] = {
        {0, 0, 0, h - 1}, {w - 1, 1, w - 1, h - 1}, {0, 0, w, 0}, {0, h - 2, w - 1, h - 2}};
    const QLineF second[] = {{1, 1, 1, h - 2}, {w, 0, w, h - 1}, {1, 1, w - 1, 1}, {0, h - 1, w, h - 1}};
    line(first[side], type_ == RIDGE);
    line(second[side], type_ == GROOVE);
    return;
  }
  const double start = type_ == INSET ? 1 : 0;
  const QLineF lines[] = {{0, 1, 0, h - 1}, {w, start, w, h - 1}, {0, 0, w, 0}, {start, h - 1, w, h - 1}};
  // OUTSET is light on the left and top and dark on the other sides; INSET is the reverse.
  line(lines[side], (side == Left || side == Top) == (type_ == OUTSET));
}

}  // namespace sarvik
