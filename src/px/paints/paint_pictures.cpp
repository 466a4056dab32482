/*
 * Turns what a document names as its picture into pixels, and lays such pixels out over an area.
 * Both steps size their images through wholePixels, so no length from a document makes an empty or
 * an enormous image.
 */
#include "px/paints/paint_pictures.h"

#include <QPainter>

#include "toolkit/images/image_source.h"
#include "toolkit/painting/compositing.h"

namespace sarvik {

// Sizes come from documents.
static int wholePixels(double length) {
  // Fractions are cut off and the result stays between 1 and 4096: 0.4 gives 1, 20.7 gives 20,
  // 5000 gives 4096. NaN fails the comparison and gives 1.
  constexpr double most = 4096;
  return length >= 1 ? int(std::min(length, most)) : 1;
}

Ref<ImageData> rasterize(const Value& source) {
  if (auto* picture = source.as<ImageData>()) return picture;
  if (source.isText()) return builtInImage(source.toText());
  const Ref<Node> node = source.isNone() ? nullptr : makeImageNode(source);
  if (!node) return nullptr;
  QRectF area(QPointF(), node->ownSize());
  if (area.isEmpty()) {
    // A node without a size of its own is measured by its bounds, rounded up so that a started
    // pixel is not cut off.
    area = node->bounds(node);
    area.setSize({std::ceil(area.width()), std::ceil(area.height())});
  }
  if (area.isEmpty()) return nullptr;
  // Bounds need not start at the origin: with a corner at (-5, 3) the node is moved by (5, -3), so
  // that its corner falls on the first pixel.
  return make<ImageData>(renderToImage(*node, {wholePixels(area.width()), wholePixels(area.height())},
                                       QTransform::fromTranslate(-area.x(), -area.y())));
}

QImage layOut(const ImageData& picture, const ImageLayout& layout, QSizeF area) {
  const bool isKnown = layout.tile == PxTileMode::TILE_FALSE || layout.tile == PxTileMode::TILE_TRUE ||
                       layout.tile == PxTileMode::TILE_X || layout.tile == PxTileMode::TILE_Y;
  const QRectF whole(QPointF(), area);
  // With another tile mode the layout is not asked, and the picture repeats over the whole area.
  const QRectF covered = isKnown ? layout.cover(picture.size(), whole) : whole;
  QImage result(wholePixels(area.width()), wholePixels(area.height()), QImage::Format_ARGB32_Premultiplied);
  result.fill(Qt::transparent);
  QPainter painter(&result);
  painter.setRenderHint(QPainter::SmoothPixmapTransform);
  // The image becomes a repeating brush. Its origin is moved to the covered part, or the tiles
  // would be counted from the corner of the result.
  painter.setBrushOrigin(covered.topLeft());
  painter.fillRect(covered & QRectF(result.rect()), picture.image());
  painter.end();
  return result;
}

}  // namespace sarvik
