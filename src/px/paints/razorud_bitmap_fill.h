#pragma once

#include "px/paints/bitmap_paint.h"
#include "toolkit/painting/paints.h"

namespace sarvik {

// Fills with a picture; until that is there, with nothing.
class RazorudBitmapFill : public BitmapPaint<IFill> {
  KV_OBJECT(RazorudBitmapFill)
  KV_MEMBER(bool, smooth, setSmooth, false)
  KV_MEMBER(QString, blendMode, setBlendMode, "normal")  // only carried

 public:
  void begin(Drawing& drawing, const QRectF& rect) const override;
};

}  // namespace sarvik
