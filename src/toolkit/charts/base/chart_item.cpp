/*
 * Holds one drawn data item with a weak link to its series, so a kept item does not keep the
 * series alive.
 */
#include "toolkit/charts/base/chart_item.h"

#include "core/class_info.h"
#include "toolkit/charts/base/series.h"

namespace sarvik {

KV_REGISTER(ChartItem, Object, "mx.charts")
    .property("element", &ChartItem::element)
    .method("clone", &ChartItem::clone);

Series* ChartItem::element() const {
  return static_cast<Series*>(element_.get());
}

void ChartItem::setElement(Series* series) {
  element_ = series;
}

bool ChartItem::isSameAs(const ChartItem& other) const {
  return element() == other.element() && index_ == other.index_;
}

Ref<ChartItem> ChartItem::clone() const {
  // Created through classInfo() so that a derived item is copied as its own class. The loop skips
  // "element", which is registered without a setter, so it is copied by hand like the bounds.
  const Ref<ChartItem> copy = static_cast<ChartItem*>(classInfo().create().get());
  for (const Property* property : classInfo().properties())
    if (property->read && property->write) property->write(*copy, property->read(*this));
  copy->element_ = element_;
  copy->bounds_ = bounds_;
  return copy;
}

}  // namespace sarvik
