#include "toolkit/gauges/circular/picture_element.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(PictureElement, GaugeElement, "").include(addRoundMembers);

PictureElement::PictureElement(Artwork artwork, double percentRadius) : artwork_(artwork) {
  setPercentRadius(percentRadius);
  setCacheAsBitmap(percentRadius < 50);  // a cap, which needles pass under; a face is kept with the scale
}

void PictureElement::updateDisplay(QSizeF size) {
  GaugeElement::updateDisplay(size);
  drawing().clear();
  if (getRadius() > 0) drawPicture(origin(), getRadius());
}

void PictureElement::drawPicture(QPointF center, double radius) {
  if (!artwork_) return;
  drawShared(likenessOf(quint64(artwork_), center, radius),
             [&](Drawing& drawing) { artwork_(drawing, center, radius); });
}

}  // namespace sarvik
