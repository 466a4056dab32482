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

  void setWidth(double width) override;
  void setHeight(double height) override;
  QRectF drawnBounds() const override { return QRectF(QPointF(), ownSize()); }
  bool containsPoint(QPointF local) const override { return drawnBounds().contains(local); }
  void paint(QPainter& painter) const override;

 private:
  void pictureChanged();
  QImage stretched(QSize size, double scaleX, double scaleY) const;

  Ref<ImageData> data_;
  size_t frame_ = 0;
  QRectF grid_;
  bool smoothing_ = true;
};

}  // namespace sarvik
