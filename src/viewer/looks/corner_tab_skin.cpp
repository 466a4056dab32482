#include "viewer/looks/corner_tab_skin.h"

#include "core/class_builder.h"
#include "toolkit/design/design.h"
#include "toolkit/painting/drawing.h"

namespace sarvik {

KV_REGISTER(CornerTabSkin, Skin, "");

void CornerTabSkin::updateDisplay(QSizeF size) {
  Skin::updateDisplay(size);
  drawing().clear();
  drawing().fillRect(QRectF(QPointF(), size), 0, 0);
  drawing().beginFill(name() == u"upSkin" ? Design::night : Design::accent, 0.85);
  drawing().roundRect(QRectF(0, 0, 30, 26), {0, 0, Design::gap, 0});
  drawing().endFill();
  for (double y : {7, 12, 17}) drawing().fillRect({7, y, 14, 2}, Design::onNight);
}

}  // namespace sarvik
