/*
 * Lets a colour matrix be read and set as a list, and paints with it through ColorMatrix::apply.
 */
#include "toolkit/filters/color_matrix_filter.h"

#include "core/class_info.h"
#include "core/list.h"
#include "core/list_of.h"

namespace sarvik {

KV_REGISTER(ColorMatrixFilter, Filter, "")
    .property("matrix", &ColorMatrixFilter::matrix, &ColorMatrixFilter::setMatrix);

Ref<List> ColorMatrixFilter::matrix() const {
  return listOf(matrix_);
}

void ColorMatrixFilter::setMatrix(const Ref<List>& values) {
  const Ref<List> old = matrix();
  // Starting from the identity, entries that are left out or not finite keep its values, and a
  // null list resets the filter. Entries after the twentieth are ignored.
  matrix_ = ColorMatrix().values();
  for (size_t i = 0; values && i < std::min(values->size(), matrix_.size()); ++i)
    if (const double value = (*values)[i].toNumber(); std::isfinite(value)) matrix_[i] = value;
  announce("matrix"_n, old, matrix());
}

void ColorMatrixFilter::apply(QImage& image, double) const {
  ColorMatrix::apply(matrix_, image);
}

}  // namespace sarvik
