/*
 * A filter that recolours each pixel by itself, from a ColorMatrix or a list of numbers; scale
 * plays no part in it, and reach is left to the base class.
 */
#pragma once

#include "toolkit/filters/color_matrix.h"
#include "toolkit/painting/compositing.h"

namespace sarvik {

class ColorMatrixFilter : public Filter {
  KV_OBJECT(ColorMatrixFilter)

 public:
  ColorMatrixFilter() = default;
  explicit ColorMatrixFilter(const ColorMatrix& matrix) : matrix_(matrix.values()) {}

  const ColorMatrix::Values& values() const { return matrix_; }
  Ref<List> matrix() const;  // the 20 values, row by row
  void setMatrix(const Ref<List>& values);
  void apply(QImage& image, double scale) const override;

 private:
  ColorMatrix::Values matrix_ = ColorMatrix().values();
};

}  // namespace sarvik
