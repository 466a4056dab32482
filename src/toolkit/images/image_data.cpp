#include "toolkit/images/image_data.h"

#include <QBuffer>
#include <QImageReader>
#include <QPainter>
#include <QRegularExpression>
#include <QSvgRenderer>

#include "core/class_info.h"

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

ImageData::ImageData(const QImage& image) : size_(image.size()), frames_{{premultiplied(image)}} {}
ImageData::~ImageData() = default;

Ref<ImageData> ImageData::decode(const QByteArray& bytes) {
  if (bytes.left(4096).contains("<svg")) return decodeDrawing(bytes);
  QBuffer buffer;
  buffer.setData(bytes);
  QImageReader reader(&buffer);
  reader.setAutoTransform(true);
  auto picture = make<ImageData>();
  qint64 room = mostPixels - pixels(reader.size());
  QImage image;
  while (room >= 0 && reader.read(&image)) {
    picture->frames_.push_back({premultiplied(image), double(std::max(reader.nextImageDelay(), 20))});
    if (!reader.supportsAnimation()) break;
    room -= pixels(image.size());
  }
  if (picture->frames_.empty()) return nullptr;
  picture->size_ = picture->frames_.front().image.size();
  return picture;
}

// Drawings may hold pictures, but not fetch any: neither from the device nor from elsewhere.
Ref<ImageData> ImageData::decodeDrawing(const QByteArray& bytes) {
  static const QRegularExpression outside(QStringLiteral(R"(href\s*=\s*(["'])(?!\s*(data:|#)).*?\1)"),
                                          QRegularExpression::DotMatchesEverythingOption);
  QString markup = QString::fromUtf8(bytes);
  markup.replace(outside, QStringLiteral("href=\"#\""));
  auto picture = make<ImageData>();
  picture->drawing_ = std::make_unique<QSvgRenderer>();
  if (!picture->drawing_->load(markup.toUtf8())) return nullptr;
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
