/*
 * Holds decoded pictures, either pixel frames or an SVG renderer with one frame beside it, and
 * answers for them at a wanted size. The decode functions tell the two apart by rasterFormat;
 * ofFrames and ofSvg then build the object, with large work done by another thread. For a quick
 * drawing the one frame is null, for a slow one it is a copy in pixels, and isSlowDrawing rests on
 * that. drawnFor paints a drawing sharply in the background, sharing its renderer with
 * paintDrawing under painting_.
 */
#include "toolkit/images/image_data.h"

#include <QPainter>

#include "core/class_info.h"
#include "platform/background.h"
#include "toolkit/images/svg_files.h"
#include "toolkit/painting/picture_cache.h"

namespace sarvik {

KV_REGISTER(ImageData, Object, "")
    .property("width", &ImageData::width)
    .property("height", &ImageData::height)
    .event("complete");

namespace {

constexpr qint64 mostPixels = 50'000'000;  // of all frames together

qint64 pixels(QSize size) {
  return qint64(size.width()) * size.height();
}

QImage premultiplied(const QImage& image) {
  return image.convertToFormat(QImage::Format_ARGB32_Premultiplied);
}

bool hasUsableSize(const Svg& svg) {
  const QSize size = svg.renderer ? svg.renderer->defaultSize() : QSize();
  return !size.isEmpty() && pixels(size) <= mostPixels;
}

QImage inPixels(QSvgRenderer& drawing, QSize size) {
  QImage image(size, QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::transparent);
  QPainter painter(&image);
  drawing.render(&painter, image.rect());
  return image;
}

RasterFrame copyInPixels(QSvgRenderer& drawing) {
  const QSize own = drawing.defaultSize();
  // The longer side gets 1024 to 2048 pixels: a drawing of 300 by 150 is copied at 1024 by 512.
  // One of 5000 by 1 would come to 2048 by 0, which expandedTo makes 1 high.
  const int side = std::clamp(std::max(own.width(), own.height()), 1024, 2048);
  RasterFrame copy{inPixels(drawing, own.scaled(side, side, Qt::KeepAspectRatio).expandedTo({1, 1}))};
  addReductions(copy);
  return copy;
}

}  // namespace

ImageData::ImageData(const QImage& image)
    : size_(image.size()), frames_{{premultiplied(image)}}, byteCount_(frames_[0].image.sizeInBytes()) {}

ImageData::~ImageData() {
  // The cache knows the result by the address of scaledAs_, which a later object could have again.
  PictureCache::drop(&scaledAs_);
}

Ref<ImageData> ImageData::decode(const QByteArray& bytes) {
  if (rasterFormat(bytes).isNull()) return ofSvg(readSvg(bytes, mostPixels));
  return ofFrames(readRaster(bytes, mostPixels));
}

void ImageData::decode(const QByteArray& bytes, std::function<void(const Ref<ImageData>&)> done) {
  constexpr qint64 quickPixels = 1 << 20;
  if (rasterFormat(bytes).isNull()) return decodeDrawing(bytes, std::move(done));
  // The pixels of all frames count: 1024 by 1024 is decoded here, 1920 by 1080 (2,073,600) by
  // another thread.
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

Ref<ImageData> ImageData::ofSvg(Svg svg, RasterFrame copy) {
  if (!hasUsableSize(svg)) return nullptr;
  // The copy may be a null image, but one frame must exist, as isSlowDrawing looks at the front
  // one.
  const Ref<ImageData> picture = ofFrames({std::move(copy)});
  picture->drawing_ = std::move(svg.renderer);
  picture->byteCount_ += svg.byteCount;
  picture->size_ = picture->drawing_->defaultSize();
  return picture;
}

void ImageData::decodeDrawing(const QByteArray& bytes, std::function<void(const Ref<ImageData>&)> done) {
  const auto svg = std::make_shared<Svg>();
  if (isQuicklyReadAsSvg(bytes)) {
    *svg = readSvg(bytes, mostPixels);
    if (!svg->isSlow) return done(ofSvg(std::move(*svg)));
  }
  const auto copy = std::make_shared<RasterFrame>();
  inBackground(
      [=] {
        // A drawing found slow above is already read and is not read twice.
        if (!svg->renderer) *svg = readSvg(bytes, mostPixels);
        if (svg->isSlow && hasUsableSize(*svg)) *copy = copyInPixels(*svg->renderer);
      },
      [=] { done(ofSvg(std::move(*svg), std::move(*copy))); });
}

QImage ImageData::image(size_t frame, QSize size) const {
  if (frame >= frames_.size()) return {};
  const QImage& ready = frames_[frame].image;
  if (!drawing_) return ready;
  if (!isSlowDrawing()) return inPixels(*drawing_, size.isEmpty() ? size_ : size);
  return size.isEmpty() ? ready.scaled(size_, Qt::IgnoreAspectRatio, Qt::SmoothTransformation) : ready;
}

void ImageData::paintDrawing(QPainter& painter, const QRectF& place) const {
  // drawnFor may be painting with the same renderer in another thread, so the two take turns.
  const std::lock_guard lock(painting_);
  if (drawing_) drawing_->render(&painter, place);
}

Ref<ImageData> ImageData::drawnFor(QSize size) {
  std::erase_if(drawn_, [](const WeakRef<ImageData>& drawn) { return !drawn; });
  for (const WeakRef<ImageData>& drawn : drawn_)
    if (drawn->size_ == size) return drawn.get();
  const auto drawn = make<ImageData>();
  drawn->size_ = size;
  drawn->comingFrame_ = std::make_shared<QImage>();
  drawn_.emplace_back(drawn.get());
  // kept holds this picture, whose renderer the other thread uses, until the frame is delivered;
  // the result itself is held only weakly.
  inBackground(
      [this, size, wanted = std::weak_ptr(drawn->comingFrame_)] {
        const std::lock_guard lock(painting_);
        // Only the result owns the frame, so once it is dropped the painting is skipped.
        if (const std::shared_ptr<QImage> frame = wanted.lock()) *frame = inPixels(*drawing_, size);
      },
      [kept = Ref<ImageData>(this), wanted = drawn_.back()] {
        const Ref<ImageData> drawn = wanted.get();
        if (!drawn) return;
        drawn->frames_.push_back({std::move(*drawn->comingFrame_)});
        drawn->dispatch("complete"_n);
      });
  return drawn;
}

QImage ImageData::scaled(size_t frame, QSize size, Qt::TransformationMode mode) const {
  constexpr qint64 mostKept = 1 << 16;  // those that are placed by the hundred are small
  if (frame >= frames_.size()) return {};
  const Picture* kept = PictureCache::find(&scaledAs_);
  // One result is kept for each picture, so size, frame and mode must all match.
  if (kept && kept->image.size() == size && scaledAs_ == std::pair(frame, mode)) return kept->image;
  QImage nearest = image(frame, size);
  // Reductions run from large to small, so the last one that still covers the size wins: 4000 by
  // 3000 has 2000 by 1500 and 1000 by 750, and for 900 by 675 the latter is scaled.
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
  const QImage& ready = frames_[frame].image;
  // Maps the middle of the pixel onto the copy: for a drawing 100 wide with a copy of 1024, pixel
  // 10 gives 10.5 * 1024 / 100, cut to 107.
  if (isSlowDrawing())
    pixel = {int((pixel.x() + 0.5) * ready.width() / width()),
             int((pixel.y() + 0.5) * ready.height() / height())};
  if (!ready.isNull()) return ready.valid(pixel) ? qAlpha(ready.pixel(pixel)) : 0;
  QImage dot(1, 1, QImage::Format_ARGB32_Premultiplied);
  dot.fill(Qt::transparent);
  QPainter painter(&dot);
  // Shifts the whole drawing so that the wanted pixel falls on the single one of dot.
  drawing_->render(&painter, QRectF(-pixel, size_));
  return qAlpha(dot.pixel(0, 0));
}

}  // namespace sarvik
