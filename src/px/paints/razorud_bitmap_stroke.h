#pragma once

#include "px/paints/bitmap_paint.h"
#include "toolkit/painting/paints.h"

namespace sarvik {

// Draws lines with a picture; until that is there, in black.
class RazorudBitmapStroke : public BitmapPaint<Stroke> {
  KV_OBJECT(RazorudBitmapStroke)

 public:
  RazorudBitmapStroke() { layout_.forceCenterAlign = true; }

  bool forceCenterAlign() const { return layout_.forceCenterAlign; }
  void setForceCenterAlign(bool force) { setLayout(layout_.forceCenterAlign, force, "forceCenterAlign"_n); }
  void apply(Drawing& drawing, const QRectF& rect) const override;
};

}  // namespace sarvik
