/*
 * Paints a picture at the node's size and keeps the finished pixels in PictureCache under the
 * address of data_. Whatever alters those pixels, such as the frame, smoothing, grid or size,
 * therefore has to drop that entry. paint() applies the room as a clip, then paintWhole() chooses
 * between printing, drawing directly and keeping. The pixels to keep come from stretched(), which
 * takes its source from sourceFor(): the picture itself or, for a slow drawing, a version drawn
 * for the size.
 */
#include "toolkit/images/bitmap.h"

#include <QPainter>

#include "core/class_info.h"
#include "toolkit/painting/picture_cache.h"
#include "toolkit/painting/pixels.h"
#include "toolkit/painting/within_view.h"

namespace sarvik {

KV_REGISTER(Bitmap, Node, "")
    .property("data", &Bitmap::data, &Bitmap::setData)
    .property("smoothing", &Bitmap::smoothing, &Bitmap::setSmoothing);

Bitmap::Bitmap(Ref<ImageData> data) {
  setData(std::move(data));
}

Bitmap::~Bitmap() {
  // The entry goes by the address of the member, which another object may have after this one.
  PictureCache::drop(&data_);
}

void Bitmap::setData(Ref<ImageData> data) {
  data_ = std::move(data);
  sharp_ = nullptr;
  frame_ = 0;
  // The scale counts in the width: a picture of 100 pixels at a scale of -2 makes the node 200
  // wide. The base setters are called directly because pictureChanged() drops the kept pixels once
  // for both.
  Node::setWidth(data_ ? data_->width() * std::abs(scaleX()) : 0);
  Node::setHeight(data_ ? data_->height() * std::abs(scaleY()) : 0);
  pictureChanged();
}

void Bitmap::setFrame(size_t frame) {
  if (frame == frame_) return;
  frame_ = frame;
  pictureChanged();
}

void Bitmap::setSmoothing(bool smooth) {
  assign(smoothing_, smooth, "smoothing"_n, [this] { pictureChanged(); });
}

void Bitmap::setScale9Grid(const QRectF& grid) {
  const QRectF limited = grid.normalized() & (data_ ? QRectF(QPointF(), data_->size()) : grid.normalized());
  if (limited == grid_) return;
  grid_ = limited;
  pictureChanged();
}

void Bitmap::setRoom(const std::optional<QSizeF>& room) {
  if (room == room_) return;
  // The area is marked before and after, since the old room may reach further than the new one.
  // The kept pixels stay valid, as the room only clips them.
  damage();
  room_ = room;
  damage();
}

void Bitmap::setWidth(double width) {
  Node::setWidth(width);
  PictureCache::drop(&data_);
}
void Bitmap::setHeight(double height) {
  Node::setHeight(height);
  PictureCache::drop(&data_);
}

void Bitmap::pictureChanged() {
  PictureCache::drop(&data_);
  damage();
}

bool Bitmap::containsPoint(QPointF local) const {
  const QSizeF area = ownSize();
  if (!drawnBounds().contains(local)) return false;
  // Without a threshold the whole rectangle counts. Under a grid it does too, because the
  // proportional mapping below would not find the right pixel there.
  if (!data_ || !(alphaThreshold_ > 0) || !grid_.isEmpty()) return true;
  // At x = 10 in a node 50 wide, a picture of 100 pixels is asked for its pixel 20. An empty node
  // has already returned above, so nothing is divided by zero.
  const QPoint pixel(int(local.x() / area.width() * data_->width()),
                     int(local.y() / area.height() * data_->height()));
  return data_->alphaAt(frame_, pixel) >= alphaThreshold_;
}

// --- painting ---

void Bitmap::whenPainted(std::function<void()> call) {
  whenPainted_ = std::move(call);
  damage();  // or a kept picture of what holds it would be shown in its place
}

namespace {

// Where the edges of three parts come to lie in a length, when the middle one stretches.
std::array<int, 4> stretchedEdges(double begin, double end, double length, double scale, int target) {
  const double before = begin * scale, after = (length - end) * scale;
  // Outer parts of 10 and 10 keep their size in a target of 200, giving 0, 10, 190, 200. In a
  // target of 16 they shrink by 0.8 to 0, 8, 8, 16, and the middle vanishes. The lower bound of 1
  // prevents a division by zero when there are no outer parts.
  const double fit = std::min(1.0, target / std::max(before + after, 1.0));
  return {0, qRound(before * fit), target - qRound(after * fit), target};
}

}  // namespace

// A slow drawing is asked for again only to grow: what is painted at two sizes in turn would never rest.
const ImageData& Bitmap::sourceFor(QSize size) const {
  if (!data_->isSlowDrawing()) return *data_;
  // Width and height grow separately: after 200 by 100, a wish for 150 by 120 asks for 200 by 120.
  const QSize wanted = size.expandedTo(sharp_ ? sharp_->size() : QSize(1, 1)).boundedTo({4096, 4096});
  if (!sharp_ || sharp_->size() != wanted) {
    sharp_ = data_->drawnFor(wanted);
    // When the new drawing is complete the kept pixels are dropped and the node is painted again;
    // until it has a frame, the original stands in.
    sharp_->addEventListener("complete"_n, {const_cast<Bitmap*>(this), &Bitmap::pictureChanged});
  }
  return sharp_->frameCount() > 0 ? *sharp_ : *data_;
}

// The picture for so many pixels; the scale says how large its corners are there.
QImage Bitmap::stretched(QSize size, double scaleX, double scaleY) const {
  const auto mode = smoothing_ ? Qt::SmoothTransformation : Qt::FastTransformation;
  if (grid_.isEmpty()) return sourceFor(size).scaled(frame_, size, mode);

  // A drawing comes with as many pixels as its corners have on the screen.
  const QSize wanted(toPixel(data_->width() * scaleX), toPixel(data_->height() * scaleY));
  const QImage image = sourceFor(wanted).image(frame_, wanted.boundedTo({4096, 4096}));
  // The image may have more pixels than the picture's nominal size, so the grid is converted. If a
  // picture of 100 arrives with 200 pixels, a grid edge at 10 lies at 20; at a scale of 2 the
  // corner is then copied one to one, as 2 / 2 = 1.
  const double fineX = double(image.width()) / data_->width(),
               fineY = double(image.height()) / data_->height();
  const std::array<int, 4> fromX{0, int(grid_.left() * fineX), int(grid_.right() * fineX), image.width()};
  const std::array<int, 4> fromY{0, int(grid_.top() * fineY), int(grid_.bottom() * fineY), image.height()};
  const auto toX = stretchedEdges(fromX[1], fromX[2], image.width(), scaleX / fineX, size.width());
  const auto toY = stretchedEdges(fromY[1], fromY[2], image.height(), scaleY / fineY, size.height());
  QImage result(size, QImage::Format_ARGB32_Premultiplied);
  result.fill(Qt::transparent);
  QPainter painter(&result);
  for (size_t row = 0; row < 3; ++row)
    for (size_t column = 0; column < 3; ++column) {
      // A QRect made of two points includes both, hence the -1. Parts without width or height come
      // out empty and are skipped.
      const QRect from(QPoint(fromX[column], fromY[row]), QPoint(fromX[column + 1] - 1, fromY[row + 1] - 1));
      const QSize to(toX[column + 1] - toX[column], toY[row + 1] - toY[row]);
      if (!from.isEmpty() && !to.isEmpty())
        painter.drawImage(toX[column], toY[row], image.copy(from).scaled(to, Qt::IgnoreAspectRatio, mode));
    }
  return result;
}

// A picture brings its own pixels, but no more of them than can be seen on paper.
void Bitmap::paintOnPage(QPainter& painter, QSize points) const {
  constexpr QSize largest(4096, 4096);
  const QRectF area(QPointF(), ownSize());
  if (grid_.isEmpty() && data_->isDrawing()) return data_->paintDrawing(painter, area);
  const QSize dots = (points * dotsOfAPoint).boundedTo(largest);
  // The length of the transformed x axis gives the scale even when the page is turned.
  const double scale = dotsOfAPoint * std::hypot(painter.transform().m11(), painter.transform().m12());
  const bool keepsItsPixels = grid_.isEmpty() && smoothing_;
  painter.drawImage(area, stretched(keepsItsPixels ? dots.boundedTo(data_->size()) : dots, scale, scale));
}

void Bitmap::paint(QPainter& painter) const {
  // The call is taken out before it runs, so it happens once and may ask for another without
  // losing it.
  if (whenPainted_) std::exchange(whenPainted_, nullptr)();
  if (!room_ || drawnBounds().size() == ownSize()) return paintWhole(painter);
  painter.save();
  painter.setClipRect(drawnBounds(), Qt::IntersectClip);
  paintWhole(painter);
  painter.restore();
}

void Bitmap::paintWhole(QPainter& painter) const {
  constexpr int longest = 8192, mostPixels = 16 << 20;
  const QRectF area(QPointF(), ownSize());
  const QTransform transform = painter.deviceTransform();
  const bool isStraight = transform.type() <= QTransform::TxScale;
  const QRect place = isStraight ? clipPixels(transform, area) : pixelsAround(transform.mapRect(area));
  if (!data_ || place.isEmpty()) return;
  if (!paintsPixels(painter)) return paintOnPage(painter, place.size());
  // The sides are tested first, which keeps the product within an int. A picture of 4096 by 4096
  // just passes; larger ones are drawn directly and not kept.
  if (place.width() > longest || place.height() > longest || place.width() * place.height() > mostPixels)
    return painter.drawImage(area, sourceFor(place.size()).image(frame_, data_->size()));

  paintKept(painter, &data_, place.topLeft(), [&]() -> QImage {
    // A negative scale counts as straight too: the pixels are made for its absolute value and then
    // mirrored.
    if (isStraight)
      return stretched(place.size(), std::abs(transform.m11()), std::abs(transform.m22()))
          .mirrored(transform.m11() < 0, transform.m22() < 0);
    QImage turned(place.size(), QImage::Format_ARGB32_Premultiplied);
    turned.fill(Qt::transparent);
    QPainter painter(&turned);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform, smoothing_);
    // The shift brings the top left of the covered pixels to the origin of the temporary image.
    painter.setTransform(transform * QTransform::fromTranslate(-place.left(), -place.top()));
    // Twice the longer side on the screen is detail enough: an area of 1000 by 500 that covers 100
    // pixels is prepared at 0.2, as 200 by 100.
    const double detail =
        std::min(1.0, 2.0 * std::max(place.width(), place.height()) / std::max(area.width(), area.height()));
    const QSize size(toPixel(area.width() * detail), toPixel(area.height() * detail));
    painter.drawImage(area, stretched(size.boundedTo({longest, longest}).expandedTo({1, 1}), detail, detail));
    return turned;
  });
}

}  // namespace sarvik
