/*
 * Holds the axes that a series is drawn against and enters itself in the transforms_ of each, so
 * that the axis knows it.
 */
#include "toolkit/charts/data/data_transform.h"

#include "core/class_info.h"
#include "toolkit/charts/base/times_in.h"
#include "toolkit/charts/series/cartesian_series.h"

namespace sarvik {

KV_REGISTER(DataTransform, Object, "mx.charts.chartClasses")
    .property("element", &DataTransform::element)
    .method("getAxis", &DataTransform::getAxis)
    .method("setAxis", &DataTransform::setAxis);

DataTransform::DataTransform(CartesianSeries* element) : element_(element) {}

CartesianSeries* DataTransform::element() const {
  return static_cast<CartesianSeries*>(element_.get());
}

void DataTransform::setAxis(Dimension dimension, Axis* axis) {
  const Ref<Axis> old = std::exchange(axes_[size_t(dimension)], axis);
  if (old == axis) return;
  // Counted after the exchange: an axis used in two dimensions is entered once and stays until the
  // last of them lets go. Entries of vanished transforms are dropped along with it.
  if (old && timesIn(axes_, old.get()) == 0)
    std::erase_if(old->transforms_, [this](DataTransform* other) { return !other || other == this; });
  if (old) old->invalidateLabels();
  if (axis && timesIn(axes_, axis) == 1) axis->transforms_.emplace_back(this);
  if (CartesianSeries* series = element()) series->invalidateData();
}

}  // namespace sarvik
