#pragma once

#include <QImage>
#include <array>

#include "core/object.h"

namespace sarvik {

class Node;

// Multipliers and offsets (0 to 255) per channel: red, green, blue, alpha; results are clamped.
struct ColorTransform {
  std::array<double, 4> multipliers{1, 1, 1, 1};
  std::array<double, 4> offsets{};
  bool isIdentity() const { return *this == ColorTransform(); }
  friend bool operator==(const ColorTransform&, const ColorTransform&) = default;
  void apply(QImage& image) const;  // premultiplied 32-bit
};

// Changes the picture of a node with everything below, before it is painted. Each kind is a class in
// filters/.
class Filter : public Object {
  KV_OBJECT(Filter)

 public:
  virtual double reach() const { return 0; }  // how far the result goes beyond the picture on each side
  // Of a premultiplied 32-bit image with that much room around the picture; `scale`: its pixels per unit of
  // length.
  virtual void apply(QImage& image, double scale) const = 0;
};

// Draws any node with children, filters and masks, hidden ones too, in its own coordinates into a transparent
// premultiplied 32-bit image; by default of the node's own size. An empty image reports failure.
QImage renderToImage(const Node& node, QSize size = {}, const QTransform& matrix = {}, bool smooth = true);

}  // namespace sarvik
