#pragma once

#include "toolkit/gauges/gauge_element.h"

namespace sarvik {

// A face or a cap: artwork that is drawn anew for each radius, and so is sharp at all of them.
class PictureElement : public GaugeElement {
  KV_OBJECT(PictureElement)

 public:
  using Artwork = void (*)(Drawing& drawing, QPointF center, double radius);

  explicit PictureElement(Artwork artwork = nullptr, double percentRadius = 50);

 protected:
  void updateDisplay(QSizeF size) override;
  virtual void drawPicture(QPointF center, double radius);

 private:
  Artwork artwork_;
};

}  // namespace sarvik
