/*
 * Exposes toolkit filters as objects with registered properties. Reads go straight to the filter
 * inside and writes go through setField, which refreshes the container and announces the change
 * only if the filter's value really became another. The wrapper keeps no copy of these settings,
 * so the two cannot drift apart.
 */
#include "behaviours/filters/filter_wrapper.h"

#include "behaviours/filters/filter_util.h"
#include "core/class_info.h"
#include "runtime/objects/object_copy.h"
#include "toolkit/filters/bevel_filter.h"
#include "toolkit/filters/blur_filter.h"
#include "toolkit/filters/drop_shadow_filter.h"
#include "toolkit/filters/glow_filter.h"

namespace sarvik {

namespace {

// Registers settings of the filter inside as the wrapper's own.
template <class Type>
auto filterFields(std::initializer_list<const char*> names) {
  // The names are copied because an initializer_list does not own its elements. Each must also be
  // a setting of the toolkit's filter, as it is used unchanged for both.
  return [names = std::vector(names)](auto& builder) {
    for (const char* name : names)
      builder.property(
          name,
          [field = Name(name)](const ISarvikFilter& self) {
            return fromValue<Type>(self.filter()->get(field));
          },
          [field = Name(name)](ISarvikFilter& self, const Value& value) { self.setField(field, value); });
  };
}

constexpr std::array<QStringView, 4> qualityNames{u"none", u"low", u"medium", u"high"};  // by count of passes

}  // namespace

KV_REGISTER(ISarvikFilter, Object, "com.tolvane.sarvik.filters")
    .abstract()
    .member("parent")
    .transient()
    .include(filterFields<double>({"blurX", "blurY"}))
    .property("quality", &ISarvikFilter::quality, &ISarvikFilter::setQuality)
    .property("filter", &ISarvikFilter::filter)
    .method("clone", &ISarvikFilter::clone);

KV_REGISTER(KvGlowFilter, ISarvikFilter, "com.tolvane.sarvik.filters")
    .element("filters", "KvGlowFilter")
    .include(filterFields<double>({"alpha", "strength"}))
    .include(filterFields<uint32_t>({"color"}))
    .include(filterFields<bool>({"inner", "knockout"}));

KV_REGISTER(KvBevelFilter, ISarvikFilter, "com.tolvane.sarvik.filters")
    .element("filters", "KvBevelFilter")
    .include(filterFields<double>({"angle", "distance", "highlightAlpha", "shadowAlpha", "strength"}))
    .include(filterFields<uint32_t>({"highlightColor", "shadowColor"}))
    .include(filterFields<bool>({"knockout"}))
    .include(filterFields<QString>({"type"}));

KV_REGISTER(KvDropShadowFilter, ISarvikFilter, "com.tolvane.sarvik.filters")
    .element("filters", "KvDropShadowFilter")
    .include(filterFields<double>({"alpha", "angle", "distance", "strength"}))
    .include(filterFields<uint32_t>({"color"}))
    .include(filterFields<bool>({"hideObject", "inner", "knockout"}));

KV_REGISTER(KvBlurFilter, ISarvikFilter, "com.tolvane.sarvik.filters").element("filters", "KvBlurFilter");

// Each wrapper makes a toolkit filter of its own.
KvGlowFilter::KvGlowFilter() : ISarvikFilter(make<GlowFilter>()) {}
KvBevelFilter::KvBevelFilter() : ISarvikFilter(make<BevelFilter>()) {}
KvDropShadowFilter::KvDropShadowFilter() : ISarvikFilter(make<DropShadowFilter>()) {}
KvBlurFilter::KvBlurFilter() : ISarvikFilter(make<BlurFilter>()) {}

void ISarvikFilter::applyAgain() {
  SarvikFilterUtil::updateFilter(this);
}

void ISarvikFilter::setField(Name field, const Value& value) {
  // Two views of the old value are needed: the filter's, to detect a change, and the wrapper's, to
  // announce it. Going from quality 1 to 3 compares numbers but announces "low" and "high".
  const Value before = filter_->get(field), shownBefore = get(field);
  filter_->set(field, value);
  if (same(before, filter_->get(field))) return;
  applyAgain();
  announce(field, shownBefore, get(field));
}

QString ISarvikFilter::quality() const {
  // Counts beyond the table are clamped, so 15 reads as "high".
  return qualityNames[size_t(std::clamp(filter_->get("quality"_n).toInt(), 0, 3))].toString();
}

void ISarvikFilter::setQuality(const QString& quality) {
  // Text other than "high" and "medium" is written as 1.
  setField("quality"_n, quality == qualityNames[3] ? 3 : quality == qualityNames[2] ? 2 : 1);
}

Ref<ISarvikFilter> ISarvikFilter::clone() const {
  const Ref<ISarvikFilter> copy = static_cast<ISarvikFilter*>(createNewInstance(this).get());
  copy->setParent(parent_);
  // `filter` is registered without a setter and is therefore passed over; the copy keeps the one
  // from its constructor, and changing its settings leaves the source alone.
  for (const Property* property : classInfo().properties())
    if (property->write && property->storage == Storage::Value)
      SarvikFilterUtil::copyProperty(*this, *copy, property->name);
  return copy;
}

}  // namespace sarvik
