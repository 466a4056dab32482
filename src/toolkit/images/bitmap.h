#pragma once

#include "toolkit/images/image_data.h"
#include "toolkit/node.h"

namespace sarvik {

// Shows a picture, stretched to the node's size, which starts as the picture's own.
class Bitmap : public Node {
  KV_OBJECT(Bitmap)

 public:
  explicit Bitmap(Ref<ImageData> data = {});
  ~Bitmap() override;

  ImageData* data() const { return data_; }
  void setData(Ref<ImageData> data);  // the node takes its size
  size_t frame() const { return frame_; }
  void setFrame(size_t frame);
  bool smoothing() const { return smoothing_; }
  void setSmoothing(bool smooth);

  // The part that stretches, in the picture's pixels; the corners around it keep their size and the edges
  // stretch one way. Swapped when negative and limited to the picture. None: everything stretches.
  const QRectF& scale9Grid() const { return grid_; }
  void setScale9Grid(const QRectF& grid);
  // Pixels that are more transparent than this, of 255, let the pointer pass; not so under a grid.
  void setAlphaThreshold(double threshold) { alphaThreshold_ = threshold; }
  void setRoom(const std::optional<QSizeF>& room);  // what lies beyond it is cut off
  void whenPainted(std::function<void()> call);     // once; the call must change nothing on the screen

  void setWidth(double width) override;
  void setHeight(double height) override;
  QRectF drawnBounds() const override {
    return QRectF(QPointF(), ownSize().boundedTo(room_.value_or(ownSize())));
  }
  bool containsPoint(QPointF local) const override;
  void paint(QPainter& painter) const override;

 private:
  void pictureChanged();
  void paintWhole(QPainter& painter) const;
  void paintOnPage(QPainter& painter, QSize points) const;
  const ImageData& sourceFor(QSize size) const;
  QImage stretched(QSize size, double scaleX, double scaleY) const;

  Ref<ImageData> data_;
  mutable Ref<ImageData> sharp_;  // of a slow drawing
  size_t frame_ = 0;
  QRectF grid_;
  std::optional<QSizeF> room_;
  double alphaThreshold_ = 0;
  mutable std::function<void()> whenPainted_;
  bool smoothing_ = true;
};

}  // namespace sarvik
