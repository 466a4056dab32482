#include "toolkit/images/image_data.h"

#include <QPainter>

#include "core/class_info.h"
#include "platform/background.h"
#include "toolkit/images/svg_files.h"
#include "toolkit/painting/picture_cache.h"

namespace sarvik {

KV_REGISTER(ImageData, Object, "")
    .property("width", &ImageData::width)
    .property("height", &ImageData::height);

namespace {

constexpr qint64 mostPixels = 50'000'000;  // of all frames together

qint64 pixels(QSize size) {
  return qint64(size.width()) * size.height();
}

QImage premultiplied(const QImage& image) {
  return image.convertToFormat(QImage::Format_ARGB32_Premultiplied);
}

}  // namespace

ImageData::ImageData(const QImage& image)
    : size_(image.size()), frames_{{premultiplied(image)}}, byteCount_(frames_[0].image.sizeInBytes()) {}

ImageData::~ImageData() {
  PictureCache::drop(&scaledAs_);
}

Ref<ImageData> ImageData::decode(const QByteArray& bytes) {
  if (rasterFormat(bytes).isNull()) return decodeDrawing(bytes);
  return ofFrames(readRaster(bytes, mostPixels));
}

void ImageData::decode(const QByteArray& bytes, std::function<void(const Ref<ImageData>&)> done) {
  constexpr qint64 quickPixels = 1 << 20;
  if (rasterPixels(bytes) <= quickPixels) return done(decode(bytes));
  const auto frames = std::make_shared<std::vector<RasterFrame>>();
  inBackground(
      [=] {
        *frames = readRaster(bytes, mostPixels);
        if (frames->size() == 1) addReductions(frames->front());
      },
      [=] { done(ofFrames(std::move(*frames))); });
}

Ref<ImageData> ImageData::ofFrames(std::vector<RasterFrame> frames) {
  auto picture = make<ImageData>();
  picture->frames_ = std::move(frames);
  if (picture->frames_.empty()) return nullptr;
  picture->size_ = picture->frames_.front().image.size();
  for (const RasterFrame& frame : picture->frames_) {
    picture->byteCount_ += frame.image.sizeInBytes();
    for (const QImage& reduction : frame.reductions) picture->byteCount_ += reduction.sizeInBytes();
  }
  return picture;
}

Ref<ImageData> ImageData::decodeDrawing(const QByteArray& bytes) {
  auto picture = make<ImageData>();
  Svg svg = readSvg(bytes, mostPixels);
  if (!svg.renderer) return nullptr;
  picture->drawing_ = std::move(svg.renderer);
  picture->byteCount_ = svg.byteCount;
  picture->size_ = picture->drawing_->defaultSize();
  if (picture->size_.isEmpty() || pixels(picture->size_) > mostPixels) return nullptr;
  picture->frames_.emplace_back();
  return picture;
}

QImage ImageData::image(size_t frame, QSize size) const {
  if (frame >= frames_.size()) return {};
  if (!drawing_) return frames_[frame].image;
  if (size.isEmpty()) size = size_;
  QImage image(size, QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::transparent);
  QPainter painter(&image);
  paintDrawing(painter, image.rect());
  return image;
}

void ImageData::paintDrawing(QPainter& painter, const QRectF& place) const {
  if (drawing_) drawing_->render(&painter, place);
}

QImage ImageData::scaled(size_t frame, QSize size, Qt::TransformationMode mode) const {
  constexpr qint64 mostKept = 1 << 16;  // those that are placed by the hundred are small
  if (frame >= frames_.size()) return {};
  const Picture* kept = PictureCache::find(&scaledAs_);
  if (kept && kept->image.size() == size && scaledAs_ == std::pair(frame, mode)) return kept->image;
  QImage nearest = image(frame, size);
  for (const QImage& reduction : frames_[frame].reductions)
    if (reduction.width() >= size.width() && reduction.height() >= size.height()) nearest = reduction;
  const QImage result = nearest.scaled(size, Qt::IgnoreAspectRatio, mode);
  if (pixels(size) > mostKept) return result;
  scaledAs_ = {frame, mode};
  PictureCache::keep(&scaledAs_, {result, {}, {}});
  return result;
}

int ImageData::alphaAt(size_t frame, QPoint pixel) const {
  if (frame >= frames_.size() || !QRect({}, size_).contains(pixel)) return 0;
  if (!drawing_) return frames_[frame].image.valid(pixel) ? qAlpha(frames_[frame].image.pixel(pixel)) : 0;
  QImage dot(1, 1, QImage::Format_ARGB32_Premultiplied);
  dot.fill(Qt::transparent);
  QPainter painter(&dot);
  drawing_->render(&painter, QRectF(-pixel, size_));
  return qAlpha(dot.pixel(0, 0));
}

}  // namespace sarvik
