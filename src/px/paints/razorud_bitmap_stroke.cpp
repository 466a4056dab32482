/*
 * Draws lines in the usual stroke style and, once there is a bitmap, lays it over them as a brush.
 * Each apply packs the style and the picture into argument lists, draws from these and then notes
 * them, so that the function for applying again can unpack the same lists. The line properties are
 * registered anew here, because writing them has to be announced even without a change.
 */
#include "px/paints/razorud_bitmap_stroke.h"

#include "core/numbers.h"
#include "runtime/objects/call_arguments.h"
#include "toolkit/painting/drawing.h"

namespace sarvik {

// Each write is announced, also one of the value that is there.
void RazorudBitmapStroke::addLineMembers(ClassBuilder<RazorudBitmapStroke, Stroke>& builder) {
  // One lambda serves numbers, texts and booleans, as the types are deduced from each getter and
  // setter.
  const auto add = [&]<class Result, class Parameter>(const char* name, Result (Stroke::*get)() const,
                                                      void (Stroke::*set)(Parameter)) {
    const auto write = [=, member = Name(name)](RazorudBitmapStroke& stroke, const Value& given) {
      // The setter's parameter type decides the conversion; without its reference and const, the
      // value is held here and not merely referred to.
      const auto value = fromValue<std::remove_cvref_t<Parameter>>(given);
      // An equal value goes past the setter: writing 3 over a weight of 3 announces a change from
      // 3 to 3.
      if (value == (stroke.*get)()) return stroke.announce(member, value, value);
      (stroke.*set)(value);
    };
    builder.property(name, get, write).everyWrite();
  };
  add("weight", &Stroke::weight, &Stroke::setWeight);
  add("caps", &Stroke::caps, &Stroke::setCaps);
  add("joints", &Stroke::joints, &Stroke::setJoints);
  add("miterLimit", &Stroke::miterLimit, &Stroke::setMiterLimit);
  add("pixelHinting", &Stroke::pixelHinting, &Stroke::setPixelHinting);
  add("scaleMode", &Stroke::scaleMode, &Stroke::setScaleMode);
}

KV_REGISTER(RazorudBitmapStroke, Stroke, "com.pelmet.paint")
    .element("pelmetPaint", "RazorudBitmapStroke")
    .include([](auto& builder) { RazorudBitmapStroke::addMembers(builder); })
    .include(RazorudBitmapStroke::addLineMembers)
    .property("forceCenterAlign", &RazorudBitmapStroke::forceCenterAlign,
              &RazorudBitmapStroke::setForceCenterAlign)
    .silent()
    .property("reApplyFunction", &RazorudBitmapStroke::reApplyFunction)
    .silent()
    .transient();

static void applyBitmapLine(Drawing& drawing, const List& arguments) {
  const auto* line = argumentAt(arguments.items(), 0).as<List>();
  // The first five values are required, and without them the drawing is left as it was.
  if (!line || line->size() < 5) return;
  const List& part = *line;
  LineStyle style{part[0].toNumber(), toUInt32(part[1].toNumber()), part[2].toNumber(), part[3].toBoolean(),
                  part[4].toText()};
  // Caps, joints and miter limit come together or not at all; with six or seven values LineStyle's
  // defaults stay.
  if (part.size() >= 8) {
    style.caps = part[5].toText();
    style.joints = part[6].toText();
    style.miterLimit = part[7].toNumber();
  }
  drawing.lineStyle(style);
  const auto* picture = argumentAt(arguments.items(), 1).as<List>();
  if (const auto* bitmap = picture ? argumentAt(picture->items(), 0).as<ImageData>() : nullptr)
    drawing.lineBrush(bitmap->image());
}

void RazorudBitmapStroke::setForceCenterAlign(bool force) {
  // The layout is written directly, so the bitmap that was laid out with the old alignment has to
  // go as well.
  layout_.forceCenterAlign = force;
  dropBitmap();
}

Ref<Function> RazorudBitmapStroke::reApplyFunction() const {
  return repeater(applyBitmapLine, true);
}

// The picture starts at the origin of the drawing, wherever the rectangle lies.
void RazorudBitmapStroke::apply(Drawing& drawing, const QRectF& rect) const {
  // Colour 0 with alpha 1 is the opaque black that shows while there is no bitmap.
  Arguments line{weight(), 0, 1, pixelHinting(), scaleMode()};
  // The last three values are added when at least one differs from LineStyle's default, so the
  // list has either five or eight.
  if (const LineStyle usual;
      caps() != usual.caps || joints() != usual.joints || miterLimit() != usual.miterLimit)
    line.insert(line.end(), {caps(), joints(), miterLimit()});
  Arguments arguments{make<List>(line)};
  // The line reaches beyond the rectangle, so the bitmap gets one weight more on each side: 100 by
  // 50 with a weight of 4 asks for 108 by 58.
  if (ImageData* bitmap = createBitmap(rect.size() + QSizeF(2 * weight(), 2 * weight())))
    arguments.emplace_back(make<List>(Arguments{bitmap, nullptr, false, true}));
  applyBitmapLine(drawing, *make<List>(arguments));
  // With no bitmap this time, the picture list of the previous draw is carried over into the noted
  // arguments. It must be read before noteDraw replaces them.
  if (arguments.size() == 1 && lastArgs()->size() > 1) arguments.push_back((*lastArgs())[1]);
  noteDraw(rect, arguments);
}

}  // namespace sarvik
