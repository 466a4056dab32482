#pragma once

#include <QImage>
#include <memory>
#include <vector>

#include "core/object.h"

class QSvgRenderer;

namespace sarvik {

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

  int width() const { return size_.width(); }
  int height() const { return size_.height(); }
  QSize size() const { return size_; }

  size_t frameCount() const { return frames_.size(); }
  double duration(size_t frame) const { return frames_[frame].duration; }  // milliseconds
  // Premultiplied 32-bit. A drawing is made for that many pixels, which `size` only hints at for others.
  QImage image(size_t frame = 0, QSize size = {}) const;

 private:
  struct Frame {
    QImage image;
    double duration = 0;
  };
  static Ref<ImageData> decodeDrawing(const QByteArray& bytes);

  QSize size_;
  std::vector<Frame> frames_;
  std::unique_ptr<QSvgRenderer> drawing_;
};

}  // namespace sarvik
