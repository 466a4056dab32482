#include "toolkit/images/image_data.h"

#include <QPainter>

#include "core/class_info.h"
#include "toolkit/images/svg_files.h"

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
ImageData::~ImageData() = default;

Ref<ImageData> ImageData::decode(const QByteArray& bytes) {
  if (rasterFormat(bytes).isNull()) return decodeDrawing(bytes);
  auto picture = make<ImageData>();
  picture->frames_ = readRaster(bytes, mostPixels);
  if (picture->frames_.empty()) return nullptr;
  picture->size_ = picture->frames_.front().image.size();
  for (const RasterFrame& frame : picture->frames_) picture->byteCount_ += frame.image.sizeInBytes();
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
  drawing_->render(&painter, QRectF(image.rect()));
  return image;
}

}  // namespace sarvik
