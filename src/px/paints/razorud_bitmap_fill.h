#pragma once

#include "px/paints/bitmap_paint.h"
#include "toolkit/painting/paints.h"

namespace sarvik {

// Fills with a picture; until that is there, with nothing. Its last arguments are the working bitmap, the
// matrix, whether to repeat and whether to smooth.
class RazorudBitmapFill : public BitmapPaint<IFill> {
  KV_OBJECT(RazorudBitmapFill)
  KV_MEMBER(bool, smooth, setSmooth, false)
  KV_MEMBER(QString, blendMode, setBlendMode, "normal")  // only carried

 public:
  RazorudBitmapFill() = default;
  explicit RazorudBitmapFill(const Value& source, const Value& location = {});

  VectorTransform* transform() const { return transform_; }
  void setTransform(const Value& value);  // its changes are announced as the fill's own
  void setRequester(const GeometryItem* figure) { requester_ = const_cast<GeometryItem*>(figure); }
  Node* lastContext() const { return lastSurface_; }
  void setLastContext(Node* surface) { lastSurface_ = surface; }
  Ref<Function> restartFunction() const;  // begins the last fill again

  void prepare(const GeometryItem& figure, Node* surface) override;
  void begin(Drawing& drawing, const QRectF& rect) const override;

 private:
  QTransform fillMatrix(const QRectF& rect) const;
  void transformChanged(PropertyChangeEvent& change);

  Ref<VectorTransform> transform_;
  mutable WeakRef<GeometryItem> requester_;
};

}  // namespace sarvik
