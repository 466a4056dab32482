#pragma once

#include <QImage>
#include <QPointF>

namespace sarvik {

QRgb paintOver(QRgb above, QRgb below);  // both premultiplied

// A coloured blur of a picture's outline, beside it or inside it: what glows and drop shadows are.
struct Shadow {
  uint32_t color = 0;
  double alpha = 1;
  double blurX = 4, blurY = 4;
  double strength = 1;
  int quality = 1;
  QPointF offset;
  bool inner = false;
  bool knockout = false;    // the picture itself is left out, and what lies under it shows
  bool hideObject = false;  // the shadow alone, also where the picture was

  double reach() const;
  void apply(QImage& image, double scale) const;
};

}  // namespace sarvik
