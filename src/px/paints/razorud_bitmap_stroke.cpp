#include "px/paints/razorud_bitmap_stroke.h"

#include "toolkit/painting/drawing.h"

namespace sarvik {

KV_REGISTER(RazorudBitmapStroke, Stroke, "com.pelmet.paint")
    .element("pelmetPaint", "RazorudBitmapStroke")
    .include([](auto& builder) { RazorudBitmapStroke::addMembers(builder); })
    .property("forceCenterAlign", &RazorudBitmapStroke::forceCenterAlign,
              &RazorudBitmapStroke::setForceCenterAlign);

// The picture starts at the origin of the drawing, wherever the rectangle lies.
void RazorudBitmapStroke::apply(Drawing& drawing, const QRectF& rect) const {
  Stroke::apply(drawing, rect);
  const QImage& bitmap = createBitmap(rect.size() + QSizeF(2 * weight(), 2 * weight()));
  if (!bitmap.isNull()) drawing.lineBrush(bitmap);
}

}  // namespace sarvik
