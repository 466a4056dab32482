/*
 * Paints a button's ground as a frame with a tint over it, whose strength follows the state in the
 * skin's name. A disabled button gets no frame: a filled one takes the hairline colour, one
 * without a background stays invisible.
 */
#include "toolkit/design/flat_skin.h"

#include "core/class_builder.h"
#include "toolkit/controls/border.h"
#include "toolkit/design/design.h"
#include "toolkit/painting/drawing.h"

namespace sarvik {

KV_REGISTER(FlatSkin, Skin, "");

void FlatSkin::measure() {
  setMeasured(Design::fingerSize, Design::fingerSize);
}

void FlatSkin::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  const QRectF area(QPointF(), size);
  auto isState = [this](const char* state) {
    return name().contains(QLatin1String(state), Qt::CaseInsensitive);
  };
  const bool isFilled = !getStyle("backgroundColor"_n).isNone();
  drawing().clear();
  if (isState("disabled")) {
    drawing().beginFill(Design::hairline, isFilled ? 1 : 0);
  } else {
    drawFrame(drawing(), area, *this);
    // Filled buttons get darker, which keeps their contrast.
    const uint32_t tint = isFilled ? Design::night : color("color"_n);
    // At rest the tint has alpha 0, which shows nothing but still lets the whole area catch the
    // pointer.
    drawing().beginFill(tint, isState("down") ? 0.2 : isState("over") ? 0.1 : 0);
  }
  drawing().roundRect(area, number("cornerRadius"_n));
  drawing().endFill();
}

}  // namespace sarvik
