/*
 * Registers the paints of shapes under the names that documents use, on top of the toolkit's own
 * paint classes. Drawing stays with those classes and the overrides in the header; what is added
 * here is how properties are read.
 */
#include "toolkit/vector/vector_paints.h"

#include "core/class_info.h"
#include "toolkit/styles/styles.h"

namespace sarvik {

// A generic lambda, since the three paints that include it have different bases. Reading gives the
// class's own colour; writing passes through toColorNumber() first, so the setter gets a number
// whatever the notation was.
constexpr auto colorInAnyNotation = []<class Class, class Base>(ClassBuilder<Class, Base>& builder) {
  builder
      .property("color", &Class::color,
                [](Class& paint, const Value& color) { paint.setColor(toColorNumber(color)); })
      .type("Object");
};

KV_REGISTER(SolidFill, SolidColor, "com.pelmet.paint")
    .element("pelmetPaint", "SolidFill")
    .include(colorInAnyNotation);
KV_REGISTER(GradientStop, GradientEntry, "com.pelmet.paint")
    .element("pelmetPaint", "GradientStop")
    .include(colorInAnyNotation);
KV_REGISTER(SolidStroke, Stroke, "com.pelmet.paint")
    .element("pelmetPaint", "SolidStroke")
    .include(colorInAnyNotation);

// Both names reach the same list, so setting one replaces what the other shows.
KV_REGISTER(GradientFillBase, GradientBase, "com.pelmet.paint")
    .element("pelmetPaint", "GradientFillBase")
    .property("entries", &GradientBase::entries, &GradientBase::setEntries)
    .transient()
    .property("gradientStops", &GradientBase::entries, &GradientBase::setEntries)
    .silent();
KV_REGISTER(LinearGradientFill, GradientFillBase, "com.pelmet.paint")
    .element("pelmetPaint", "LinearGradientFill");
KV_REGISTER(RadialGradientFill, GradientFillBase, "com.pelmet.paint")
    .element("pelmetPaint", "RadialGradientFill");

KV_REGISTER(LinearGradientStroke, GradientStrokeBase, "com.pelmet.paint")
    .element("pelmetPaint", "LinearGradientStroke");
KV_REGISTER(RadialGradientStroke, GradientStrokeBase, "com.pelmet.paint")
    .element("pelmetPaint", "RadialGradientStroke");

}  // namespace sarvik
