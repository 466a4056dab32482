#pragma once

#include "toolkit/painting/paints.h"

namespace sarvik {

// The paints of shapes. They are the toolkit's own under the names that documents give them; their colours
// may also be written as "#RRGGBB" or by name, and their entries are called `gradientStops`.

class SolidFill : public SolidColor {
  KV_OBJECT(SolidFill)
 public:
  using SolidColor::SolidColor;
};

class GradientStop : public GradientEntry {
  KV_OBJECT(GradientStop)
 public:
  using GradientEntry::GradientEntry;
};

class GradientFillBase : public GradientBase {
  KV_OBJECT(GradientFillBase)
 public:
  QBrush brush(const QRectF& rect) const override { return linearBrush(entries(), angle(), rect); }
};

class LinearGradientFill : public GradientFillBase {
  KV_OBJECT(LinearGradientFill)
};

class RadialGradientFill : public GradientFillBase {
  KV_OBJECT(RadialGradientFill)
 public:
  QBrush brush(const QRectF& rect) const override { return radialBrush(entries(), rect); }
};

class SolidStroke : public Stroke {
  KV_OBJECT(SolidStroke)
 public:
  using Stroke::Stroke;
};

class LinearGradientStroke : public GradientStrokeBase {
  KV_OBJECT(LinearGradientStroke)
};

class RadialGradientStroke : public GradientStrokeBase {
  KV_OBJECT(RadialGradientStroke)
 public:
  QBrush brush(const QRectF& rect) const override { return radialBrush(entries(), rect); }
};

}  // namespace sarvik
