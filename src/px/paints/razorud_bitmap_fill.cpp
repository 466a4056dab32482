#include "px/paints/razorud_bitmap_fill.h"

#include "toolkit/painting/drawing.h"

namespace sarvik {

KV_REGISTER(RazorudBitmapFill, IFill, "com.pelmet.paint")
    .element("pelmetPaint", "RazorudBitmapFill")
    .include([](auto& builder) { RazorudBitmapFill::addMembers(builder); })
    .property("bitmapData", &RazorudBitmapFill::source, &RazorudBitmapFill::setSource)
    .silent()
    .transient();

void RazorudBitmapFill::begin(Drawing& drawing, const QRectF& rect) const {
  const QImage& bitmap = createBitmap(rect.size());
  if (!bitmap.isNull())
    drawing.beginImageFill(bitmap, QTransform::fromTranslate(rect.x(), rect.y()), false, smooth_);
}

}  // namespace sarvik
