/*
 * Draws a button's skin anew at each change of size, choosing the shape by the skin's name:
 * "upSkin" gives the narrow handle with an arrow, any other name the wide tab with three bars.
 */
#include "viewer/looks/corner_tab_skin.h"

#include "core/class_builder.h"
#include "toolkit/design/design.h"
#include "toolkit/painting/drawing.h"

namespace sarvik {

KV_REGISTER(CornerTabSkin, Skin, "");

void CornerTabSkin::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  drawing().clear();
  // A fill with alpha 0 is not seen, but it gives the area beside the shape something to hit.
  drawing().fillRect(QRectF(QPointF(), size), 0, 0);
  if (name() == u"upSkin") return drawHandle();
  drawTab();
}

void CornerTabSkin::drawHandle() {
  drawing().beginFill(Design::accent);
  drawing().roundRect(QRectF(0, 0, 11, 34), {0, 0, Design::radius, 0});
  drawing().endFill();
  drawing().lineStyle(2, Design::onNight);
  drawing().moveTo(3.5, 12);
  drawing().lineTo(7.5, 17);
  drawing().lineTo(3.5, 22);
}

void CornerTabSkin::drawTab() {
  drawing().beginFill(Design::accent);
  drawing().roundRect(QRectF(0, 0, 36, 34), {0, 0, Design::gap, 0});
  drawing().endFill();
  for (double y : {11, 16, 21}) drawing().fillRect({10, y, 14, 2}, Design::onNight);
}

}  // namespace sarvik
