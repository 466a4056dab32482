#include "px/attributes/pelmet_setters.h"

#include "core/class_info.h"
#include "kvml/markup/text_values.h"
#include "px/brushes/px_brush.h"
#include "px/paints/razorud_bitmap_fill.h"
#include "px/paints/razorud_bitmap_stroke.h"
#include "toolkit/vector/vector_paints.h"

namespace sarvik {

namespace {

template <class BitmapPaint>
Ref<BitmapPaint> withImage(const QString& text, Object* component) {
  static const QStringList settings = {"source", "url",    "tile", "halign", "valign",
                                       "smooth", "weight", "caps", "joints"};
  auto paint = make<BitmapPaint>();
  paint->setComponent(component);
  const ClassInfo& type = BitmapPaint::staticClass();
  for (const auto& [name, value] : PxBrush::parseImage(text))
    if (const Property* property = settings.contains(name) ? type.property(Name(name)) : nullptr)
      paint->set(property->name, propertyFromText(type, *property, value));
  return paint;
}

template <class Result, class Solid, class Linear, class Radial, class BitmapPaint>
Ref<Result> decodePaint(const QString& text, Object* component) {
  switch (PxBrush::kindOf(text)) {
    case PxBrush::Kind::Color: {
      const ColorValue color = parseColor(text);
      auto paint = make<Solid>(color.rgb);
      paint->setAlpha(color.alpha);
      return paint;
    }
    case PxBrush::Kind::LinearGradient:
      return PxBrush::withGradient<GradientStop>(make<Linear>(), text);
    case PxBrush::Kind::RadialGradient:
      return PxBrush::withGradient<GradientStop>(make<Radial>(), text);
    case PxBrush::Kind::Image:
      return withImage<BitmapPaint>(text, component);
    default:
      return nullptr;
  }
}

}  // namespace

void BrushTextSetter::setPxAttributeForDescriptor(KVMLComponentDescriptor& descriptor, Name attribute,
                                                  const QString& text) const {
  if (!text.isEmpty()) descriptor.propertyDescriptors[attribute] = text;
}

Ref<IFill> PelmetFillSetter::decodeFromString(const QString& text, Object* component) {
  return decodePaint<IFill, SolidFill, LinearGradientFill, RadialGradientFill, RazorudBitmapFill>(text,
                                                                                                  component);
}

Ref<IStroke> PelmetStrokeSetter::decodeFromString(const QString& text, Object* component) {
  return decodePaint<IStroke, SolidStroke, LinearGradientStroke, RadialGradientStroke, RazorudBitmapStroke>(
      text, component);
}

}  // namespace sarvik
