#pragma once

#include <QBrush>
#include <QRectF>

#include "core/observable_list.h"

namespace sarvik {

class Drawing;

// What areas and lines are drawn with. Paints are shared and announce their changes.
class Paint : public Object {
  KV_OBJECT(Paint)
  KV_MEMBER_THEN(WeakRef<Object>, parent, setParent, parentChanged)
 public:
  Ref<Paint> copy() const;  // with entries of its own, and without parent

 protected:
  virtual void parentChanged() {}
};

// How an area is filled. A gradient spans the given rectangle, which may be larger than the shape.
class IFill : public Paint {
  KV_OBJECT(IFill)
 public:
  virtual void begin(Drawing& drawing, const QRectF& rect) const = 0;
  virtual void end(Drawing& drawing) const;
};

// How a line is drawn.
class IStroke : public Paint {
  KV_OBJECT(IStroke)
 public:
  virtual void apply(Drawing& drawing, const QRectF& rect) const = 0;
  virtual double weight() const = 0;
};

class SolidColor : public IFill {
  KV_OBJECT(SolidColor)
  KV_MEMBER(uint32_t, color, setColor, 0)
  KV_MEMBER(double, alpha, setAlpha, 1)
 public:
  SolidColor() = default;
  explicit SolidColor(uint32_t color, double alpha = 1) : color_(color), alpha_(alpha) {}
  void begin(Drawing& drawing, const QRectF& rect) const override;
};

class GradientEntry : public Object {
  KV_OBJECT(GradientEntry)
  KV_MEMBER(uint32_t, color, setColor, 0)
  KV_MEMBER(double, ratio, setRatio, std::numeric_limits<double>::quiet_NaN())
  KV_MEMBER(double, alpha, setAlpha, 1)
 public:
  GradientEntry() = default;
  explicit GradientEntry(uint32_t color, double ratio = std::numeric_limits<double>::quiet_NaN(),
                         double alpha = 1)
      : color_(color), ratio_(ratio), alpha_(alpha) {}
};

// Entries may be unsorted or without ratio: those are spread evenly between their neighbours when painting. A
// changed entry counts as a change of the list.
class GradientBase : public IFill {
  KV_OBJECT(GradientBase)
  KV_MEMBER(double, angle, setAngle, 0)  // 0: left to right
 public:
  const Ref<List>& entries() const { return entries_; }
  void setEntries(const Ref<List>& entries);
  void begin(Drawing& drawing, const QRectF& rect) const override;
  virtual QBrush brush(const QRectF& rect) const = 0;

 private:
  void entryChanged() { announce("entries"_n, entries_, entries_); }

  Ref<List> entries_;
};

class LinearGradient : public GradientBase {
  KV_OBJECT(LinearGradient)
 public:
  QBrush brush(const QRectF& rect) const override;
};

class RadialGradient : public GradientBase {
  KV_OBJECT(RadialGradient)
 public:
  QBrush brush(const QRectF& rect) const override;
};

class Stroke : public IStroke {
  KV_OBJECT(Stroke)
  KV_MEMBER(uint32_t, color, setColor, 0)
  KV_MEMBER(double, alpha, setAlpha, 1)
  KV_MEMBER(bool, pixelHinting, setPixelHinting, false)
  KV_MEMBER(QString, scaleMode, setScaleMode, "normal")
  KV_MEMBER(QString, caps, setCaps, "round")
  KV_MEMBER(QString, joints, setJoints, "round")
  KV_MEMBER(double, miterLimit, setMiterLimit, 3)
 public:
  Stroke() = default;
  explicit Stroke(uint32_t color, double weight = 1, double alpha = 1)
      : color_(color), alpha_(alpha), weight_(weight) {}
  double weight() const override { return weight_; }
  void setWeight(double weight) { assign(weight_, weight, "weight"_n); }
  void apply(Drawing& drawing, const QRectF& rect) const override;

 private:
  double weight_ = 1;
};

// A line painted with a gradient, by default a linear one; without entries it has its plain colour.
class GradientStrokeBase : public Stroke {
  KV_OBJECT(GradientStrokeBase)
  KV_MEMBER(double, angle, setAngle, 0)
 public:
  const Ref<List>& entries() const { return entries_; }
  void setEntries(const Ref<List>& entries);
  void apply(Drawing& drawing, const QRectF& rect) const override;
  virtual QBrush brush(const QRectF& rect) const;

 private:
  void entryChanged() { announce("entries"_n, entries_, entries_); }

  Ref<List> entries_;
};

// Of a list of GradientEntry, spanning the rectangle; no brush without entries.
QBrush linearBrush(const List* entries, double angle, const QRectF& rect);
QBrush radialBrush(const List* entries, const QRectF& rect);

// p > 0 moves each channel p percent towards 255, p < 0 multiplies it by (100 + p) / 100; fractions are
// dropped.
uint32_t brightness(uint32_t color, double percent);

}  // namespace sarvik
