/*
 * Fills figures with a bitmap made for the size of their rectangle. For each figure prepare comes
 * first and keeps it as the requester; begin then gets the bitmap, works out the matrix with that
 * figure, notes both as the last arguments and starts the fill from them. The restart function
 * uses the same static function, so a repeated fill reads its arguments in the same way.
 */
#include "px/paints/razorud_bitmap_fill.h"

#include "core/listening.h"
#include "toolkit/painting/drawing.h"
#include "toolkit/space/node_transform.h"

namespace sarvik {

KV_REGISTER(RazorudBitmapFill, IFill, "com.pelmet.paint")
    .element("pelmetPaint", "RazorudBitmapFill")
    .include([](auto& builder) { RazorudBitmapFill::addMembers(builder); })
    .property("bitmapData", &RazorudBitmapFill::source, &RazorudBitmapFill::setSource)
    .silent()
    .transient()
    .property("transform", &RazorudBitmapFill::transform, &RazorudBitmapFill::setTransform)
    .bindingOnly()
    .writeOnly("requester", &RazorudBitmapFill::setRequester)
    .transient()
    .property("lastContext", &RazorudBitmapFill::lastContext, &RazorudBitmapFill::setLastContext)
    .silent()
    .transient()
    .property("restartFunction", &RazorudBitmapFill::restartFunction)
    .silent()
    .transient();

static void beginBitmapFill(Drawing& drawing, const List& arguments) {
  // Exactly four arguments with a bitmap in front are needed, else no fill is begun. A matrix that
  // cannot be converted counts as the identity.
  const auto* bitmap = arguments.size() == 4 ? arguments[0].as<ImageData>() : nullptr;
  if (!bitmap) return;
  drawing.beginImageFill(bitmap->image(), toFlatMatrix(arguments[1].object()).value_or(QTransform()),
                         arguments[2].toBoolean(), arguments[3].toBoolean());
}

RazorudBitmapFill::RazorudBitmapFill(const Value& source, const Value& location) {
  // The location comes first, so that it is in place when the source is set.
  setLoadingLocation(location);
  setSource(source);
}

void RazorudBitmapFill::setTransform(const Value& value) {
  const Ref<VectorTransform> transform = VectorTransform::of(value);
  // This has to come before the assignment, while transform_ still holds the old transform whose
  // listener is to be taken off.
  moveListeners(transform_, transform, {{"propertyChange"_n, {this, &RazorudBitmapFill::transformChanged}}});
  assign(transform_, transform, "transform"_n);
}

void RazorudBitmapFill::transformChanged(PropertyChangeEvent& change) {
  announceChange(change.property(), change.oldValue(), change.newValue());
}

Ref<Function> RazorudBitmapFill::restartFunction() const {
  return repeater(beginBitmapFill, false);
}

void RazorudBitmapFill::prepare(const GeometryItem& figure, Node* surface) {
  setRequester(&figure);
  if (source()) BitmapPaint::prepare(figure, surface);
}

QTransform RazorudBitmapFill::fillMatrix(const QRectF& rect) const {
  // The figure serves for one fill only: a begin without a new prepare must not use the matrices
  // of an earlier figure.
  const GeometryItem* figure = std::exchange(requester_, nullptr);
  // The leftmost matrix acts first: the bitmap moves to the rectangle, then come the figure's
  // layout, the fill's own transform and the figure's transform. With neither figure nor
  // transform, a rectangle at (10, 20) puts the bitmap's corner there.
  QTransform matrix = QTransform::fromTranslate(rect.x(), rect.y());
  if (figure) matrix *= figure->layoutMatrix();
  if (transform_) matrix *= transform_->matrixFor(rect);
  if (figure) matrix *= figure->transformMatrix();
  return matrix;
}

void RazorudBitmapFill::begin(Drawing& drawing, const QRectF& rect) const {
  ImageData* bitmap = createBitmap(rect.size());
  if (!bitmap) return;
  // The arguments are noted first because the next line reads them back.
  noteDraw(rect, {bitmap, toRecord(fillMatrix(rect)), false, smooth_});
  beginBitmapFill(drawing, *lastArgs());
}

}  // namespace sarvik
