#pragma once

#include "px/paints/bitmap_paint.h"
#include "toolkit/painting/paints.h"

namespace sarvik {

// Draws lines with a picture; until that is there, in black. Its last arguments are two lists: that of the
// line, and the working bitmap, no matrix, whether to repeat and whether to smooth.
class RazorudBitmapStroke : public BitmapPaint<Stroke> {
  KV_OBJECT(RazorudBitmapStroke)

 public:
  static void addLineMembers(ClassBuilder<RazorudBitmapStroke, Stroke>& builder);

  RazorudBitmapStroke() { layout_.forceCenterAlign = true; }

  bool forceCenterAlign() const { return layout_.forceCenterAlign; }
  void setForceCenterAlign(bool force);
  Ref<Function> reApplyFunction() const;  // sets the last line style again
  void apply(Drawing& drawing, const QRectF& rect) const override;
};

}  // namespace sarvik
