/*
 * Holds the stops of a gradient in three lists that belong together by index. Reading and adding
 * stops convert between ratios up to 255 in the lists and up to 1 in a stop. The colours decide
 * how many stops there are, and the other lists are read leniently where they are shorter.
 */
#include "runtime/pictures/gradient_info.h"

#include "core/class_info.h"

namespace sarvik {

KV_REGISTER(GradientInfo, Object, "com.tolvane.sarvik.propertyInspector.editors.gradients")
    .element("gradientInfo", "GradientInfo");

namespace {

constexpr double lastRatio = 255;

// Gives the copy a list of its own, so that adding stops to one gradient leaves the other alone. A
// null list becomes an empty one.
Ref<List> copyOfStops(const List* list) {
  return list ? make<List>(list->items()) : make<List>();
}

// Documents may leave a list out, or short.
Value ofStop(const List* list, size_t index) {
  return list && index < list->size() ? (*list)[index] : Value();
}

size_t stopCount(const GradientInfo& gradient) {
  return gradient.colors() ? gradient.colors()->size() : 0;
}

}  // namespace

GradientInfo::GradientInfo(const List* colors, const List* alphas, const List* ratios) {
  if (!colors || !alphas || !ratios) return;
  colors_ = copyOfStops(colors);
  alphas_ = copyOfStops(alphas);
  ratios_ = copyOfStops(ratios);
}

std::vector<GradientInfo::Stop> GradientInfo::stops() const {
  std::vector<Stop> stops;
  for (size_t i = 0; i < stopCount(*this); ++i) {
    const Value alpha = ofStop(alphas_, i);
    // A stop without an alpha is opaque.
    stops.push_back({.color = ofStop(colors_, i).toUInt(),
                     .alpha = alpha.isNone() ? 1 : alpha.toNumber(),
                     .ratio = ofStop(ratios_, i).toNumber() / lastRatio});
  }
  return stops;
}

// Needs all three lists, and equally long ones, for the new items to share an index. Whoever
// shares these lists sees the new stop too.
void GradientInfo::addStop(const Stop& stop) {
  colors_->add(stop.color);
  alphas_->add(stop.alpha);
  ratios_->add(stop.ratio * lastRatio);
}

bool GradientInfo::equals(const Object& object) const {
  const auto* other = dynamic_cast<const GradientInfo*>(&object);
  if (!other || stopCount(*this) != stopCount(*other)) return false;
  // Compares the items as they are stored, not with the defaults that stops() fills in.
  for (size_t i = 0; i < stopCount(*this); ++i)
    for (const auto list : {&GradientInfo::colors_, &GradientInfo::alphas_, &GradientInfo::ratios_})
      if (!looselyEqual(ofStop(this->*list, i), ofStop(other->*list, i))) return false;
  return true;
}

void GradientInfo::copyFrom(const GradientInfo& other) {
  setColors(copyOfStops(other.colors_));
  setAlphas(copyOfStops(other.alphas_));
  setRatios(copyOfStops(other.ratios_));
}

}  // namespace sarvik
