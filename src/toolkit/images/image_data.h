#pragma once

#include <QImage>
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

#include "core/object.h"
#include "toolkit/images/raster_files.h"

class QPainter;
class QSvgRenderer;

namespace sarvik {

struct Svg;

// A picture in memory, shared by everybody who shows it: one frame or several, or a drawing that is sharp at
// every size.
class ImageData : public Object {
  KV_OBJECT(ImageData)

 public:
  ImageData() = default;
  explicit ImageData(const QImage& image);
  ~ImageData() override;

  // None for bytes that are no picture, and for one that would take up too much memory.
  static Ref<ImageData> decode(const QByteArray& bytes);
  // The same without holding up the screen: a large one is decoded by another thread, and `done` is called on
  // a later turn; for a small one it is called at once.
  static void decode(const QByteArray& bytes, std::function<void(const Ref<ImageData>&)> done);

  int width() const { return size_.width(); }
  int height() const { return size_.height(); }
  QSize size() const { return size_; }
  qint64 byteCount() const { return byteCount_; }  // about what it takes in memory

  size_t frameCount() const { return frames_.size(); }
  double duration(size_t frame) const { return frames_[frame].duration; }  // milliseconds
  // Premultiplied 32-bit. A drawing is made for that many pixels, which `size` only hints at for others.
  QImage image(size_t frame = 0, QSize size = {}) const;
  // Exactly that large. The latest result is kept for the next who shows the picture at the same size.
  QImage scaled(size_t frame, QSize size, Qt::TransformationMode mode) const;
  bool isDrawing() const { return drawing_ != nullptr; }
  void paintDrawing(QPainter& painter, const QRectF& place) const;
  // A drawing that would hold up a frame answers the above from a copy in pixels, and is sharp only this way:
  // the result gets its frame from another thread, unless it is dropped before, and sends "complete" then.
  bool isSlowDrawing() const { return drawing_ && !frames_.front().image.isNull(); }
  Ref<ImageData> drawnFor(QSize size);
  int alphaAt(size_t frame, QPoint pixel) const;  // 0 outside

 private:
  static Ref<ImageData> ofFrames(std::vector<RasterFrame> frames);
  static Ref<ImageData> ofSvg(Svg svg, RasterFrame copy = {});
  static void decodeDrawing(const QByteArray& bytes, std::function<void(const Ref<ImageData>&)> done);

  QSize size_;
  std::vector<RasterFrame> frames_;
  mutable std::pair<size_t, Qt::TransformationMode> scaledAs_{};  // the picture that is kept
  qint64 byteCount_ = 0;
  std::unique_ptr<QSvgRenderer> drawing_;
  mutable std::mutex painting_;            // of the drawing
  std::vector<WeakRef<ImageData>> drawn_;  // for the sizes that are in use
  std::shared_ptr<QImage> comingFrame_;    // of such a one
};

}  // namespace sarvik
